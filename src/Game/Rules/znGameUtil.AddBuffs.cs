namespace Wardens.Game;

public static partial class znGameUtil
{
    static readonly Color Green = new(0, 255, 0);

    /// <summary>True when the player wants to see the number of a hit or heal.</summary>
    public static bool CheckDamageDisplay(znCharacterInfo info, znDamageInfo damage)
    {
        if (damage.attr.IsAttr(znDamageAttr.Heal))
            return !Chose(znDamageDisplayType.HealDisable) && (info.hpRate < 1 || !Chose(znDamageDisplayType.EffectiveHeal));
        if (!damage.attr.IsAttr(znDamageAttr.Damage)) return true;
        return !Chose(znDamageDisplayType.DamageDisable)
            && (damage.attr.IsAttr(znDamageAttr.Critical) || !Chose(znDamageDisplayType.Critical));

        static bool Chose(znDamageDisplayType option) => (znDamageDisplayManager.type & option) == option;
    }

    /// <summary>The score that the damage of a battle counts as.</summary>
    public static long GetRankingContentsDamageScore(long damage) => damage;

    public static string GetAddBuffPercent(double value) =>
        znGameText.GetColorString(Green, znGameText.GetPercentString((float)Math.Abs(value)));

    public static string GetAddBuffValue(double value) => znGameText.GetColorString(Green, znGameText.GetCommaString(Math.Truncate(value)));

    public static string GetIncOrDec(double value) => znGameText.GetText(value < 0 ? "GT_Desc_Dec" : "GT_Desc_Inc");

    /// <summary>The tribe or the attribute that a buff of the account is for; false when it is for all characters.</summary>
    public static bool ConvertAddBuffApplyType(znE_ADD_BUFF_APPLY_TYPE type, out znTribeType tribe, out znAttributeType attribute)
    {
        (tribe, attribute) = (znTribeType.None, znAttributeType.None);
        return type is > znE_ADD_BUFF_APPLY_TYPE.None and < znE_ADD_BUFF_APPLY_TYPE.Count
            && (Cells.TryEnum(type.ToString(), out tribe) || Cells.TryEnum(type.ToString(), out attribute));
    }

    /// <summary>The same in words, with the ending of the text key that takes them.</summary>
    public static bool GetAddBuffApplyTypeString(znE_ADD_BUFF_APPLY_TYPE type, out string suffix, out string text)
    {
        var isSome = ConvertAddBuffApplyType(type, out var tribe, out var attribute);
        (suffix, text) = !isSome ? ("", "") : ("_Type", tribe != znTribeType.None ? GetTribeString(tribe) : GetAttributeString(attribute));
        return isSome;
    }
}
