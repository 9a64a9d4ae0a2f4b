/*
 * Looks up a shortcut for the subject as the popup is filled, and lets the move button follow it
 * after closing.
 */
namespace Wardens.Game;

/// <summary>Tells what the guide has just opened, and leads there unless a tutorial will.</summary>
public sealed class znUIContentsOpenPopup : znUIPopup<znE_CONTENTS_OPEN_TYPE>
{
    [Child] Text DescText;
    [Child] Node BtnMove;

    znShortcutInfo? _info;

    public override void SetData()
    {
        _info = otherDataList.GetContnetsOpenShortCutInfo(Subject);
        DescText.Value = znGameText.GetText($"GT_Contents_Open_{Subject}");
        BtnMove.Active = _info is not null && Player.guideQuestInfo.data is not { tutorial.Length: > 0 };
    }

    [Button("BtnExit")]
    void Exit() => Close();

    [Button("BtnMove")]
    void Move()
    {
        Close();
        // The button shows only when SetData has found a shortcut, so _info is set here.
        znGameUtil.MoveShortCut(_info!.type, _info.param1, _info.param2);
    }
}
