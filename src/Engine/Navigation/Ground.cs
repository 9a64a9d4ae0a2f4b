namespace Wardens.Engine;

/// <summary>An area where walkers may go; areas that touch or overlap form one ground.</summary>
public sealed class Ground : Area
{
    protected override void Activated() => App.Current.Navigation.Grounds.Add(this);

    protected override void Deactivated() => App.Current.Navigation.Grounds.Remove(this);
}

/// <summary>Blocks the ground below it; walkers notice when it comes, moves or goes.</summary>
public sealed class Obstacle : Area
{
    protected override void Activated() => App.Current.Navigation.Obstacles.Add(this);

    protected override void Deactivated() => App.Current.Navigation.Obstacles.Remove(this);
}
