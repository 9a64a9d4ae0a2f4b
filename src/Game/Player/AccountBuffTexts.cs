namespace Wardens.Game;

/// <summary>Describes the blessings of the camp fire at the player's levels.</summary>
public static class AccountBuffTexts
{
    /// <summary>Describes what a blessing gives now and at its highest level, with the bought bonus if the player has it.</summary>
    public static string GetDesc(this znAccountBuffText buff, int index)
    {
        if (Player.GetAccountBuff(index) is not { } own) return "";
        var text = Describe(buff, buff.key, level => buff.GetValue(level, false), own.level);
        if (!own.isBuyPlus) return text;
        var more = znGameText.GetColorString(Color.White, znGameText.GetText("GT_Account_Buff_Plus_Desc"));
        return $"{text}\n\n{more}\n{Describe(buff, buff.keyPlus, buff.GetPlusValue, own.level)}";
    }

    /// <summary>What a blessing gives now, line by line.</summary>
    public static List<string> GetDescList(this znAccountBuffText buff)
    {
        var lines = new List<string>();
        if (Player.GetAccountBuff(buff.index) is not { } own) return lines;
        if (buff.type == znE_ACCOUNT_BUFF_TYPE.Stat) Need<znDataInfoAddBuff>(buff.key)?.buffText?.GetText(own.level, lines);
        else lines.Add(Toll(buff.GetValue(own.level, false)));
        return lines;
    }

    static string Describe(znAccountBuffText buff, int key, Func<int, float> getRate, int level)
    {
        var most = otherData.accountBuffMaxLevel;
        if (buff.type != znE_ACCOUNT_BUFF_TYPE.Stat) return $"{Toll(level > 0 ? getRate(level) : 0)}\n{AtMost(BuffSentence.Percent(getRate(most)))}";
        var (now, then) = (new List<string>(), new List<string>());
        var text = Need<znDataInfoAddBuff>(key)?.buffText;
        // At level 0 a blessing gives nothing, but its row would state the values of level 1.
        text?.GetText(level, level > 0 ? 1 : 0, now);
        text?.GetValueText(most, then);
        return string.Join('\n', now.Zip(then, (line, value) => $"{line}\n{AtMost(value)}"));
    }

    static string Toll(float rate) => znGameText.GetText("GT_AccountBuff_Desc4", BuffSentence.Percent(rate));

    static string AtMost(string value) => znGameText.GetText("GT_AccountBuff_Max", value);
}
