/*
 * Carries the values of a playing clip onto the nodes of a tree. The constructor merges the
 * targets of all clips into one list of names, and a name's index there also picks its row in the
 * pose and its entry in the node array. Show fills the pose through the clip's own table of such
 * indices, then lets each node take its row.
 */
namespace Wardens.Engine;

/// <summary>Moves the nodes that the clips of a screen name. What no clip changes is left for other code to set.</summary>
/// <remarks>Angles and moves add to where a node stands, so code and layouts may place it meanwhile; sizes and opacity multiply those it had at first.</remarks>
sealed class NodePose
{
    /// <summary>The animator's own node, under any name.</summary>
    const string Self = ".";

    readonly AnimatedNode[] _nodes;
    readonly Dictionary<Clip, int[]> _bindings = [];
    readonly Pose _pose;

    public NodePose(Node root, ClipSet clips)
    {
        Clips = clips;
        var names = clips.All.SelectMany(clip => clip.Targets).Distinct().ToList();
        _pose = new Pose(names.Count);
        _nodes = new AnimatedNode[names.Count];
        for (var i = 0; i < _nodes.Length; i++)
        {
            var node = names[i] == Self ? root : root.Find(names[i]);
            if (node is null) Log.ErrorOnce($"{root.Path}: a motion moves '{names[i]}', which is not there");
            // Channels are joined over all clips, so a node is still written while a clip plays
            // that leaves it alone. A missing node keeps its entry, so the indices stay aligned.
            _nodes[i] = new AnimatedNode(node, clips.All.SelectMany(clip => clip.Channels(names[i])).ToHashSet());
        }
        // If one clip targets a and b and another b and c, the second is bound to 1 and 2.
        foreach (var clip in clips.All) _bindings[clip] = [.. clip.Targets.Select(name => names.IndexOf(name))];
    }

    public ClipSet Clips { get; }

    public void Show(ClipPlayer player)
    {
        _pose.Take(player, _bindings.GetValueOrDefault(player.Clip, []));
        for (var i = 0; i < _nodes.Length; i++) _nodes[i].Take(_pose, i);
    }

    sealed class AnimatedNode
    {
        readonly Node? _node;
        readonly Veil? _veil;
        readonly bool _moves, _turns, _grows;
        readonly Vector3 _scale;
        readonly float _opacity;
        Vector2 _shift;
        float _angle;

        public AnimatedNode(Node? node, HashSet<Channel> channels)
        {
            _node = node;
            if (node is null) return;
            _moves = channels.Contains(Channel.X) || channels.Contains(Channel.Y);
            _turns = channels.Contains(Channel.Angle);
            _grows = channels.Contains(Channel.ScaleX) || channels.Contains(Channel.ScaleY);
            _scale = node.Scale;
            // Relies on the enum's order: Opacity and what follows it need a veil. Without one,
            // Take stops before opacity and colour.
            if (!channels.Any(channel => channel >= Channel.Opacity)) return;
            _veil = node.GetOrAdd<Veil>();
            _opacity = _veil.Opacity;
        }

        public void Take(Pose pose, int i)
        {
            if (_node == null) return;
            if (_moves)
            {
                // Only the change since the last call is added: from 5 to 8 adds 3, which keeps
                // what other code has moved.
                var shift = new Vector2(pose[i, Channel.X], pose[i, Channel.Y]);
                if (_node.Rect is { } rect) rect.Place += shift - _shift;
                else _node.Position += new Vector3(shift - _shift, 0);
                _shift = shift;
            }
            if (_turns)
            {
                var angle = -pose[i, Channel.Angle];
                _node.Angle += angle - _angle;
                _angle = angle;
            }
            // Starts from the first scale each time, so repeated calls don't compound.
            if (_grows) _node.Scale = _scale * new Vector3(pose[i, Channel.ScaleX], pose[i, Channel.ScaleY], 1);
            if (_veil == null) return;
            _veil.Opacity = _opacity * pose[i, Channel.Opacity];
            _veil.Color = new Color(pose[i, Channel.Red], pose[i, Channel.Green], pose[i, Channel.Blue]);
        }
    }
}
