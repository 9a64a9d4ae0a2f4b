namespace Wardens.Game;

public sealed partial class znBattleScene
{
    /// <summary>The dialog before a battle: the table of its lines, whether it is due, and what to do once it has been heard.</summary>
    readonly record struct Opening(znDataInfoType Kind, bool IsDue, Action? Done = null);

    /// <summary>The most seconds that the last foe takes to fall.</summary>
    const float FallTime = 3;

    bool _isEndDialogHeard;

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

    /// <summary>Whether people will still speak after the victory. Until then the fallen lie where they fell.</summary>
    internal bool IsEndDialogDue => !isUnseen && !_isEndDialogHeard && Player.battleInfo.reason == znBattleEndReason.Clear && EndLines is not null;

    /// <summary>What is said after this battle is won; none when there is nothing to say, or when it has been said before.</summary>
    static List<int>? EndLines => Player.battleInfo.GetStage() is { } stage && stage.GetSector(Player.battleInfo.sector) is { endDialogList: { Count: > 0 } lines }
        && (stage.IsStoryStage || stage.IsMissionStage && !Player.stageClearInfo.isShowDialogEnd) ? lines : null;

    /// <summary>Lets people speak after a victory, unless they have before; false when there is nothing to say.</summary>
    bool CheckBattleEndDialogPlay(znBattleEndReason reason, Action finished)
    {
        if (reason != znBattleEndReason.Clear || EndLines is not { } lines) return false;
        var isRoad = Player.battleInfo.GetStage()!.IsMissionStage;
        if (isUnseen) Speak();
        else Run(C_Settle(Speak));
        return true;

        void Speak() => ShowDialog(lines, isRoad ? znDataInfoType.Dialog : znDataInfoType.DialogStory, () =>
        {
            _isEndDialogHeard = true;
            if (isRoad) znBattleEndDialogueDonePacket.Request();
            finished();
        });
    }

    /// <summary>Waits until all fallen lie on the ground, because time stands still while people speak.</summary>
    static IEnumerator<Wait> C_Settle(Action settled)
    {
        for (var left = FallTime; left > 0 && znCharacterManager.Instance.characterList.Exists(static actor => actor && actor.isDead && !actor.IsLying); left -= App.Current.Clock.Delta)
            yield return Wait.NextFrame;
        settled();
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
