namespace Wardens.Game;

public sealed partial class znBattleScene
{
    /// <summary>The dialog before a battle: the table of its lines, whether it is due, and what to do once it has been heard.</summary>
    readonly record struct Opening(znDataInfoType Kind, bool IsDue, Action? Done = null);

    /// <summary>Lets people speak before the fight; its time stands still meanwhile.</summary>
    IEnumerator<Wait> C_OpeningDialog(List<int> lines)
    {
        var opening = GetOpening(Player.battleInfo);
        if (lines.Count == 0 || !opening.IsDue) yield break;
        var isHeard = false;
        ShowDialog(lines, opening.Kind, () =>
        {
            opening.Done?.Invoke();
            isHeard = true;
        });
        yield return Wait.Until(() => isHeard);
    }

    /// <summary>Lets people speak after a victory, unless they have before; false when there is nothing to say.</summary>
    bool CheckBattleEndDialogPlay(znBattleEndReason reason, Action finished)
    {
        var battle = Player.battleInfo;
        if (reason != znBattleEndReason.Clear || battle.GetStage() is not { } stage || stage.GetSector(battle.sector) is not { endDialogList: { Count: > 0 } lines }) return false;
        if (stage.IsMissionStage && !Player.stageClearInfo.isShowDialogEnd) ShowDialog(lines, znDataInfoType.Dialog, () =>
        {
            znBattleEndDialogueDonePacket.Request();
            finished();
        });
        else if (stage.IsStoryStage) ShowDialog(lines, znDataInfoType.DialogStory, finished);
        else return false;
        return true;
    }

    static Opening GetOpening(znBattleInfoParam battle)
    {
        switch (battle.GetStage())
        {
            case { IsMissionStage: true }:
                return new(znDataInfoType.Dialog, !Player.stageClearInfo.isShowDialog, znBattleFirstDialogueDonePacket.Request);
            case { IsContentsStage: true } when battle.GetContents() is { } contents && Player.GetContentsInfo(contents.type)?.GetContentsInfo(contents._key) is { } info:
                return new(znDataInfoType.DialogContents, !info.isDialogueDone, () => znContentsFirstDialogueDonePacket.Request(contents.type, contents._key));
            case { IsSubQuestStage: true }: return new(znDataInfoType.DialogSubQuest, true);
            case { IsTrialStage: true }: return new(znDataInfoType.DialogTrial, true);
            case { IsStoryStage: true }: return new(znDataInfoType.DialogStory, true);
            case { IsRankingStage: true } stage:
                // A contest is explained once on each device.
                var key = $"RankingDialog_{stage._key}";
                return new(znDataInfoType.DialogRanking, !znSecurePrefs.Get(key, false), () => znSecurePrefs.Set(key, true));
            default: return default;
        }
    }

    void ShowDialog(List<int> lines, znDataInfoType kind, Action finished)
    {
        SetState(znBattleState.Dialog);
        uiDialog = !isUnseen ? znAddressables.LoadPrefab("UIBattleDialog", Ui.GetNode(znUINode.Tutorial))?.GetOrAdd<znUIBattleDialog>() : null;
        if (uiDialog) uiDialog.SetData(lines, Heard, kind);
        else Heard();

        void Heard()
        {
            finished();
            ChangeCameraTarget(null);
        }
    }
}
