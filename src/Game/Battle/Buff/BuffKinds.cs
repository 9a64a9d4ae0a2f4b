namespace Wardens.Game;

/// <summary>The buffs and conditions that need a battle around them.</summary>
public static class BuffKinds
{
    /// <summary>Adds them to those that every character knows.</summary>
    public static void Join()
    {
    }
}
