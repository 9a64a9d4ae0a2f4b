using System.Collections;

namespace Wardens.Engine;

/// <summary>The children of a node as they stood when asked: a loop over it may destroy or move what it visits.</summary>
public readonly struct NodeList : IReadOnlyList<Node>
{
    readonly Node[] _nodes;

    internal NodeList(Node[] nodes) => _nodes = nodes;

    public int Count => _nodes.Length;

    public Node this[int index] => _nodes[index];

    public Enumerator GetEnumerator() => new(_nodes);

    IEnumerator<Node> IEnumerable<Node>.GetEnumerator() => ((IEnumerable<Node>)_nodes).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => _nodes.GetEnumerator();

    /// <summary>Walks the list without garbage.</summary>
    public struct Enumerator(Node[] nodes)
    {
        int _next;

        public Node Current { get; private set; } = null!;

        public bool MoveNext()
        {
            if (_next >= nodes.Length) return false;
            Current = nodes[_next++];
            return true;
        }
    }
}
