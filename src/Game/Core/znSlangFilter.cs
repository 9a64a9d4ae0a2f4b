/*
 * Keeps the forbidden words as a tree of letters, in which a path from the root spells a word in
 * upper case. AddSlang grows the tree, Match walks it from one position, and Filter calls Match
 * along the whole text.
 */
namespace Wardens.Game;

/// <summary>Finds forbidden words and covers them with asterisks.</summary>
public sealed class znSlangFilter
{
    readonly Node _root = new();

    public void AddSlang(string word)
    {
        if (word.Length == 0) return;
        var node = _root;
        foreach (var letter in word.ToUpperInvariant())
        {
            if (!node.Next.TryGetValue(letter, out var next)) node.Next[letter] = next = new();
            node = next;
        }
        node.IsWord = true;
    }

    /// <summary>Length of the longest forbidden word at the start of the text; 0 without one.</summary>
    public int Match(ReadOnlySpan<char> text)
    {
        var (node, longest) = (_root, 0);
        for (var i = 0; i < text.Length && node.Next.TryGetValue(char.ToUpperInvariant(text[i]), out var next); i++)
        {
            node = next;
            // Walks on after a hit, since a longer word may follow: with "ab" and "abcd" stored,
            // "abcx" gives 2.
            if (node.IsWord) longest = i + 1;
        }
        return longest;
    }

    /// <summary>True when something was covered.</summary>
    public bool Filter(string text, out string filtered)
    {
        char[]? covered = null;
        for (var start = 0; start < text.Length;)
        {
            var length = Match(text.AsSpan(start));
            if (length > 0) (covered ??= text.ToCharArray()).AsSpan(start, length).Fill('*');
            // Goes on behind the covered word; without a match the step is 1, or the loop would
            // never end.
            start += Math.Max(length, 1);
        }
        filtered = covered is null ? text : new string(covered);
        return covered is not null;
    }

    sealed class Node
    {
        public readonly Dictionary<char, Node> Next = [];
        public bool IsWord;
    }
}
