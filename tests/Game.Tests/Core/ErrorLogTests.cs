/*
 * Checks that an error code is written to the log with its details and that a box appears if the
 * code is known; one code is neither logged nor shown.
 */
namespace Wardens.Game.Tests;

[Collection(nameof(GameData))]
public sealed class ErrorLogTests
{
    [Theory]
    [InlineData(904005, "Error : 904005\n Desc : Error Param is null\n shop", "Error : 904005\n Desc : Error Param is null")]
    [InlineData(503011, "해당 에러코드 없음! 503011\n shop", null)]
    [InlineData(999901, null, null)]
    public void Error_codes_are_logged_with_details_and_shown_only_if_known(int code, string? logged, string? shown)
    {
        string? box = null;
        znErrorLog.ShowBox = text => box = text;
        // SingleOrDefault gives null for no line and throws for two.
        try { Assert.Equal(logged, GameData.Lines(() => znErrorLog.Print(false, code, "shop")).SingleOrDefault()); }
        finally { znErrorLog.ShowBox = null; }
        Assert.Equal(shown, box);
    }
}
