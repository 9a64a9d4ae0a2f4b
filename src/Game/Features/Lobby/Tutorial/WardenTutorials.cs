namespace Wardens.Game;

/// <summary>A lesson about a warden, on a page of his own.</summary>
public abstract class WardenTutorial : znTutorial
{
    /// <summary>The list of the wardens, and there the cell of one of them.</summary>
    /// <param name="key">Who it is; 0 for nobody, and then there is no lesson.</param>
    protected void PressWarden(string list, string cell, Func<int>? key = null)
    {
        key ??= FirstWarden;
        Press(list, "BtnWarden", needs: () => key() != 0);
        Press(cell, () => Ui.CurPanel<znUIWardensListPanel>()?.listPanel?.GetCell(key()));
    }

    /// <summary>The page of the warden that is shown.</summary>
    protected static T? Page<T>() where T : znUITapPanel => Ui.CurPanel<znUIWardenPanel>() is { } panel ? panel.GetPanel(panel.tapIndex) as T : null;

    /// <summary>The first of those who drill for all.</summary>
    protected static int FirstWarden() => Player.levelSyncInfo.itemList.Find(place => place.leaderKey != 0)?.leaderKey ?? 0;
}

/// <summary>Boots for everyone: the wardens drill in turns until the quest is done, or the books are read.</summary>
public sealed class Tutorial_LeaderLevelup : WardenTutorial
{
    /// <summary>For so many real seconds somebody who has risen shines, and keeps the screen. Who presses on meanwhile has seen enough.</summary>
    const double Light = 1.2;

    int _level;
    double _since;

    /// <summary>Whoever is behind the others.</summary>
    static znCharacterInfo? Last => Player.levelSyncInfo.itemList.Select(place => Player.GetCharacterInfo(place.leaderKey)).OfType<znCharacterInfo>().MinBy(leader => leader.level);

    protected override void AddSteps()
    {
        PressWarden("WardenButton", "LeaderItem", static () => Last?.key ?? 0);
        PressUntil("Levelup", "BtnLevelup", TakeTurns);
        // Who has no books left is not led here again and again.
        Finish("End");
    }

    /// <summary>True when nobody can go on.</summary>
    bool TakeTurns()
    {
        if (Player.guideQuestInfo.IsComplete()) return true;
        var (level, now) = (znUIWardenPanel.current?.level ?? 0, App.Current.Clock.RealNow);
        if (level != _level) (_level, _since) = (level, now);
        if (Ui.CurPanel<znUIWardenPanel>() is { } panel && Last is { } last && last.level < level)
        {
            if (last.level == level - 1 && now < _since + Light) return false;
            panel.SetCurrent(last);
        }
        return Page<znUIWardenLeaderStatInfoView>()?.CheckLevel(false) == false;
    }
}

/// <summary>A warden rises, for the stones that he has left by coming again.</summary>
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

/// <summary>What else is in somebody.</summary>
public sealed class znTutorial_LeaderPotential : WardenTutorial
{
    protected override void AddSteps()
    {
        PressWarden("MoveLeader", "LeaderItem");
        Press("MoveTap", "BtnPotential");
        Leave("End");
    }
}

/// <summary>A stone that hums goes along with somebody.</summary>
public class znTutorial_LeaderEquipRune : WardenTutorial
{
    protected override void AddSteps()
    {
        PressWarden("MoveLeader", "LeaderItem");
        EquipRune(() => EndDoneSave(true));
    }

    /// <summary>From his page to the rune that he wears.</summary>
    protected void EquipRune(Action done)
    {
        Press("MoveTap", "BtnRune", needs: static () => Player.runeInfoList.Exists(rune => rune.param.ownerKey == 0));
        Press("RuneItem", static () => Page<znUIWardenLeaderRuneListView>()?.list.GetEmptyRune());
        Press("BtnEquip", "BtnEquip", done);
    }
}

/// <summary>The first rune goes along with somebody who fights; and the player sees where more of them come from.</summary>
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

    /// <summary>The first of the line.</summary>
    static int Fighter() =>
        Player.GetBattleDeckInfo()?.deckList.Where(static place => place.key > 0 && place.key != Player.pcInfo.key).MinBy(static place => place.index)?.key ?? 0;
}

/// <summary>Something made for one hand.</summary>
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

/// <summary>Those who drill for all.</summary>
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
