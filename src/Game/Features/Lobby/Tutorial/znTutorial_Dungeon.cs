/*
 * Leads from the lobby button through the contents panel to the enter button of one dungeon; a
 * subclass changes the destination by overriding _type alone.
 */
namespace Wardens.Game;

/// <summary>From the lobby into the dungeon that the guide quest asks for.</summary>
public class znTutorial_Dungeon : znTutorial
{
    /// <summary>
    /// Worked out anew at each access; without a quest, or when TryEnum rejects subType2, the
    /// choice falls to Gold.
    /// </summary>
    protected virtual znE_CONTENTS_TYPE _type => Cells.TryEnum<znE_CONTENTS_TYPE>(Player.guideQuestInfo.data?.subType2 ?? "", out var type) ? type : znE_CONTENTS_TYPE.Gold;

    protected override void AddSteps()
    {
        Press("TutoMove", "BtnDungeon");
        Press("OnClickDungeonContents", () => Ui.CurPanel<znUIL_ContentsPanel>()?.listView.GetItem(_type)?.Node.Find("BtnEnter"));
        Press("OnClickStart", static () => Ui.CurPanel<znUIContentsInfoPanel>()?.Node.Find("BtnEnter"));
        Finish("TutoEnd");
    }
}
