namespace Wardens.Game;

/// <summary>The operators' pages outside the game, each in the player's language. If a page is missing, the game shows a text of its own.</summary>
static class WebPages
{
    static znGlobalConstData Data => otherData;

    public static void Terms() => Open(ByLanguage(Data.userUseURL, Data.userUseURLJA, Data.userUseURLEN), "GT_Terms_Text");

    public static void Privacy() => Open(ByLanguage(Data.privacyURL, Data.privacyURLJA, Data.privacyURLEN), "GT_Privacy_Text");

    public static void CustomerService() => Open(ByLanguage(Data.koreaNoticeURL, Data.globalDiscordURL, Data.globalDiscordURL), "GT_CustomerService_Text");

    public static void Survey() => Open(znRegionConfig.LANGUAGE_TYPE is znE_LANGUAGE_TYPE.CHN or znE_LANGUAGE_TYPE.TWN
        ? Data.surveyURLASIA : ByLanguage(Data.surveyURLKR, Data.surveyURLJP, Data.surveyURLEN), "GT_Survey_Text");

    static string ByLanguage(string korean, string japanese, string others) => znRegionConfig.LANGUAGE_TYPE switch
    {
        znE_LANGUAGE_TYPE.KOR => korean,
        znE_LANGUAGE_TYPE.JPN => japanese,
        _ => others,
    };

    static void Open(string address, string text) => GameHost.Services.Links.Open(address, answer =>
    {
        if (answer.Failed) Ui.MessageBoxGameText(text);
    });
}
