namespace Wardens.Game;

/// <summary>Tells what the guide has just opened, and leads there unless a tutorial will.</summary>
public sealed class znUIContentsOpenPopup : znUIPopup
{
    [Child] Text DescText;
    [Child] Node BtnMove;

    znE_CONTENTS_OPEN_TYPE _opened;
    znShortcutInfo? _info;

    public override void SetSubject(object subject) => _opened = subject is znE_CONTENTS_OPEN_TYPE opened ? opened : default;

    public override void SetData()
    {
        _info = otherDataList.GetContnetsOpenShortCutInfo(_opened);
        DescText.Value = znGameText.GetText($"GT_Contents_Open_{_opened}");
        BtnMove.Active = _info is not null && znGameInfo.Instance.guideQuestInfo.data is not { tutorial.Length: > 0 };
    }

    [Button("BtnExit")]
    void Exit() => Close();

    [Button("BtnMove")]
    void Move()
    {
        Close();
        znGameUtil.MoveShortCut(_info!.type, _info.param1, _info.param2);
    }
}
