namespace Wardens.Engine;

/// <summary>
/// Where a line may end: at spaces and between Chinese or Japanese characters, but never so that punctuation stands alone, or a particle without
/// its word.
/// </summary>
static class LineBreaks
{
    const string NeverFirst = "、。，．・：；？！ー々〻ゝゞヽヾ）］｝〕〉》」』】〙〗〟’”»›)]}.,:;?!%％‰°℃…‥～〜ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶ";
    const string Particles = "的了著着嗎吗呢吧們们";
    const string NeverLast = "（［｛〔〈《「『【〘〖〝‘“«‹([{$＄￥¥£￡€₩#＃";

    public static bool Allowed(ReadOnlySpan<char> text, int at)
    {
        if (at <= 0 || at >= text.Length || char.IsLowSurrogate(text[at])) return false;
        char before = text[at - 1], after = text[at];
        if (IsSpace(after)) return false;
        if (IsSpace(before)) return true;
        if (NeverFirst.Contains(after) || Particles.Contains(after) || NeverLast.Contains(before)) return false;
        if (before == '-') return at > 1 && char.IsLetter(text[at - 2]) && char.IsLetter(after);
        return IsIdeograph(before) || IsIdeograph(after);
    }

    /// <summary>True where a new clause of Chinese or Japanese begins, or a new sentence of another language.</summary>
    public static bool IsClause(ReadOnlySpan<char> text, int at) => at > 0 && text[at - 1] is '，' or '。' or '；' or '：' or '！' or '？'
        || at > 1 && text[at - 1] == ' ' && text[at - 2] is '.' or '!' or '?' && char.IsUpper(text[at]);

    public static bool IsSpace(char c) => c is ' ' or '\t' or '\u200b' or '\u3000';

    // Korean syllables are left out: they form words.
    static bool IsIdeograph(char c) => c is >= '\u2e80' and <= '\u312f' or >= '\u3190' and <= '\u9fff' or >= '\uf900' and <= '\ufaff'
        or >= '\uff01' and <= '\uff9f' || char.IsHighSurrogate(c) && c is >= '\ud840' and <= '\ud8bf' || char.IsLowSurrogate(c);
}
