namespace Wardens.Game;

/// <summary>A lesson about a warden, on a page of his own.</summary>
public abstract class WardenTutorial : znTutorial
{
    /// <summary>The player opens the list of wardens, and there one of them.</summary>
    /// <param name="key">Returns the key of the warden; 0 ends the lesson.</param>
    protected void PressWarden(string list, string cell, Func<int>? key = null)
    {
        key ??= FirstWarden;
        Press(list, "BtnWarden", needs: () => key() != 0);
        Press(cell, () => Ui.CurPanel<znUIWardensListPanel>()?.listPanel?.GetCell(key()));
    }

    /// <summary>The page of the warden that is shown.</summary>
    protected static T? Page<T>() where T : znUITapPanel => Ui.CurPanel<znUIWardenPanel>() is { } panel ? panel.GetPanel(panel.tapIndex) as T : null;

    /// <summary>Key of the first warden with a drill place; 0 if there is none.</summary>
    protected static int FirstWarden() => Player.levelSyncInfo.itemList.Find(place => place.leaderKey != 0)?.leaderKey ?? 0;
}

/// <summary>Shows how to level up wardens, always the lowest one, until the quest is complete or the drill books are used up.</summary>
public sealed class Tutorial_LeaderLevelup : WardenTutorial
{
    /// <summary>Real seconds without a new level until the next warden comes. A player who goes on pressing keeps the one he is levelling up.</summary>
    const double Rest = 2;

    int _level;
    double _since;

    /// <summary>The warden with the lowest level in the drill places.</summary>
    static znCharacterInfo? Last => Player.levelSyncInfo.itemList.Select(place => Player.GetCharacterInfo(place.leaderKey)).OfType<znCharacterInfo>().MinBy(leader => leader.level);

    protected override void AddSteps()
    {
        PressWarden("WardenButton", "LeaderItem", static () => Last?.key ?? 0);
        PressUntil("Levelup", "BtnLevelup", TakeTurns);
        // Saved as played, so that a player without drill books is not led here again.
        Finish("End");
    }

    /// <summary>Goes on to the lowest warden when the player rests, or cannot pay for the one that he sees. True when the quest is complete or no level can be paid.</summary>
    bool TakeTurns()
    {
        if (Player.guideQuestInfo.IsComplete()) return true;
        var (level, now) = (znUIWardenPanel.current?.level ?? 0, App.Current.Clock.RealNow);
        if (level != _level) (_level, _since) = (level, now);
        if (Ui.CurPanel<znUIWardenPanel>() is { } panel && Last is { } last && last.level < level)
        {
            if (CanPay() && now < _since + Rest) return false;
            panel.SetCurrent(last);
        }
        return !CanPay();

        static bool CanPay() => Page<znUIWardenLeaderStatInfoView>()?.CheckLevel(false) != false;
    }
}

/// <summary>Shows how to raise a warden's rank with his stones.</summary>
public class znTutorial_LeaderGradeUp : WardenTutorial
{
    protected override void AddSteps()
    {
        PressWarden("WardenButton", "LeaderItem", static () => znGameUtil.GetAvailableReinforceLeaderList(Player.leaderInfolist).FirstOrDefault());
        Press("BtnGradeupTap", "BtnGradeUpTap");
        Press("BtnGradeUp", "BtnGradeUp");
        AwaitScreens("BtnClose");
        Leave("End");
    }
}

/// <inheritdoc/>
public sealed class znTutorial_Gradeup : znTutorial_LeaderGradeUp;

/// <summary>Leads to a warden's potential.</summary>
public sealed class znTutorial_LeaderPotential : WardenTutorial
{
    protected override void AddSteps()
    {
        PressWarden("MoveLeader", "LeaderItem");
        Press("MoveTap", "BtnPotential");
        Leave("End");
    }
}

/// <summary>Shows how to give a warden a rune.</summary>
public class znTutorial_LeaderEquipRune : WardenTutorial
{
    protected override void AddSteps()
    {
        PressWarden("MoveLeader", "LeaderItem");
        EquipRune(() => EndDoneSave(true));
    }

    /// <summary>The steps from a warden's page to the rune that he is to wear.</summary>
    protected void EquipRune(Action done)
    {
        Press("MoveTap", "BtnRune", needs: static () => Player.runeInfoList.Exists(rune => rune.param.ownerKey == 0));
        Press("RuneItem", static () => Page<znUIWardenLeaderRuneListView>()?.list.GetEmptyRune());
        Press("BtnEquip", "BtnEquip", done);
    }
}

/// <summary>Gives the first rune to a warden of the line, and shows where more of them come from.</summary>
public sealed class znTutorial_RuneEquip : znTutorial_LeaderEquipRune
{
    protected override void AddSteps()
    {
        PressWarden("MoveLeader", "LeaderItem", static () => Fighter() is > 0 and var key ? key : FirstWarden());
        EquipRune(() => EndDoneSave(false));
        GoHome("Exit");
        PressInMenu("MoveTable", "BtnRune");
        Explain("Table", "BtnSummon");
        Finish("End");
    }

    /// <summary>Key of the first warden in the line; 0 if there is none.</summary>
    static int Fighter() =>
        Player.GetBattleDeckInfo()?.deckList.Where(static place => place.key > 0 && place.key != Player.pcInfo.key).MinBy(static place => place.index)?.key ?? 0;
}

/// <summary>Shows how to give a warden a special weapon.</summary>
public sealed class znTutorial_LeaderEquipSpecialWeapon : WardenTutorial
{
    protected override void AddSteps()
    {
        PressWarden("MoveLeader", "LeaderItem");
        Press("MoveTap", "BtnSpecialWeapon", needs: static () => Player.specialWeaponInfoList.Exists(weapon => weapon is { isActive: true, count: > 0 }));
        Press("WeaponItem", static () => Page<znUIWardenLeaderSpecialWeaponListView>()?.GetSpecialWeaponItem());
        Press("BtnEquip", "BtnEquip", () => EndDoneSave(true));
    }
}

/// <summary>Shows how to change the wardens in the drill places.</summary>
public sealed class znTutorial_LeaderLevelSync : znTutorial
{
    protected override void AddSteps()
    {
        Press("WardenButton", "BtnWarden");
        Press("BtnEdit", "BtnEditLevelSync");
        Press("BtnLeaderListItem", "UILeaderGridItem0");
        Press("BtnEditEnd", "BtnEditLevelSyncDone");
        GoHome("BtnHome");
        Press("BtnReward", "BtnGet", End, needs: Player.guideQuestInfo.IsComplete);
    }
}
