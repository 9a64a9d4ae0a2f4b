namespace Wardens.Game;

/// <summary>Which attribute is strong against which, and what that does to a blow.</summary>
public sealed class znUIAttributeInfoPopup : znUIPopup
{
    [Child] Text txtDesc, txtDescWeek;

    protected override void Created()
    {
        txtDesc.Value = Line("GT_Attribute_Info_Desc", otherData.attributeDamageRatio, "gain");
        txtDescWeek.Value = Line("GT_Attribute_Info_Desc_Week", otherData.attributeWeekDamageRatio, "short");
    }

    static string Line(string text, float ratio, string color) =>
        znGameText.GetText(text, znGameText.GetColorString(Theme.ColorOf(color), znGameText.GetPercentString(ratio)));
}
