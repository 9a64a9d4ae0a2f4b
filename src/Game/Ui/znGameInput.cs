namespace Wardens.Game;

/// <summary>Lets a few sparks fly wherever the player touches the screen.</summary>
public sealed class znGameInput : Component
{
    const string Touch = "fx-touch";

    // The sparks of the last touches may still be in the air.
    readonly Particles[] _sparks = new Particles[4];
    int _next;

    public void TouchEffect(Vector2 position)
    {
        var sparks = _sparks[_next++ % _sparks.Length];
        sparks.Node.Index = int.MaxValue;
        sparks.Node.WorldPosition = new Vector3(position, 0);
        sparks.Play();
    }

    protected override void Created()
    {
        for (var i = 0; i < _sparks.Length; i++)
        {
            var node = new Node(Touch, Node);
            node.Add<Rect>();
            _sparks[i] = node.Add<Particles>();
            _sparks[i].Auto = false;
            _sparks[i].Effect = App.Current.Assets.LoadNow<ParticleEffect>(Touch);
        }
    }

    protected override void Update()
    {
        if (App.Current.Input.WasPressed) TouchEffect(App.Current.Input.Position);
    }
}
