namespace Wardens.Game;

/// <summary>The first battle, with the whole watch at full strength. Shows how to move, to cast, and to use the automatic battle.</summary>
/// <remarks>His whole side is invincible meanwhile. The battle may still be won by kills before the last step.</remarks>
public sealed class znTutorial_Battle : znTutorial
{
    /// <summary>How strong captain and wardens are for this one night.</summary>
    const int Level = 100;

    /// <summary>Seconds of the game until the first lesson.</summary>
    const float LookAround = 3;

    /// <summary>Part of a foe's health below which a lesson on it ends.</summary>
    const float Wounded = 0.8f;

    /// <summary>How many radii the captain may stay behind, and the least seconds that he is then led, unless he has caught up.</summary>
    const float Reach = 6, LedTime = 2;

    readonly List<int> _leaderKeyList = [];
    Node? _goAutoBtn, _skip;
    znCharacter? _moveTarget, _monsterCharacter;
    znUIBattleLeaderInfoItem? _starterSkillItem;
    float _battleUpdateTime, _forceMoveTime;
    bool _isForceMove, _knowsAuto;

    static znBattleScene? Battle => znBattleScene.battle;

    static znSkill? FirstSkill => Battle?.pc?.character.comSkill.GetActiveSkillByUISlotIdx(0);

    static znUIBattle? Screen => Battle?.uiBattle;

    public override void Event_Click(string name)
    {
        if (name == "SkillButton1")
        {
            Battle?.RunSkill(Battle.pc?.character, FirstSkill, false);
            StopBattle(false);
        }
        else if (name == "BtnAuto")
        {
            _knowsAuto = true;
            Screen?.AutoBattle(true);
        }
        else if (_starterSkillItem && name == _starterSkillItem.Node.Name)
        {
            StopBattle(false);
            _starterSkillItem.TutorialEvent();
        }
        else return;
        Next();
    }

    /// <summary>Ends the night, as a victory.</summary>
    public void EndTuto()
    {
        // A player who skips the lesson on the automatic battle would lose his next fight without it.
        if (!_knowsAuto) Screen?.AutoBattle(true);
        End();
        if (Battle is { } battle) battle.BattleEnd(znBattleEndReason.Clear);
    }

    public override void Cancel() => EndTuto();

    public override void SetActive(bool isActive)
    {
        base.SetActive(isActive);
        _skip?.Active = isActive;
    }

    protected override void Started()
    {
        if (Battle is not { pc.character: { } captain } battle || Screen is not { } screen) return;
        foreach (var part in (string[])["BtnExit", "BtnSpeedX2"]) FindAndActive(part, false);
        screen.playTime.Node.GetOrAdd<Veil>().Opacity = 0;
        _goAutoBtn = FindAndActive("BtnAuto", false);
        // The skip button moves above the cover, so that it always works. It does not keep its place, because the screen may still be sliding in.
        _skip = screen.Node.Find("BtnTutoSkip");
        _skip?.MoveTo(Node.Parent, keepPlace: false);

        captain.AddState(znCharacterState.Invincible | znCharacterState.DisableControl, true);
        captain.info.SetLevel(Level);
        screen.StopTime(true);
        screen.AutoBattle(false);
        screen.SetActiveMainSkillButtons(false);
        HideLeaderSkillBtn();
        for (var slot = 0; slot < 5; slot++) Charge(captain.comSkill.GetActiveSkillByUISlotIdx(slot));
        foreach (var (leader, members) in battle.deckInfo)
        {
            foreach (var member in members ?? []) member.AddState(znCharacterState.Invincible, true);
            if (leader == captain) continue;
            leader.info.SetLevel(Level);
            leader.AddState(znCharacterState.Invincible, true);
            Charge(leader.comSkill.GetActiveSkill());
        }
        Run(C_Begin());

        static void Charge(znSkill? skill) => skill?.Update(skill.remainCoolTime);
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        _skip?.Destroy();
    }

    protected override void AddSteps()
    {
        AddInit("Move", () =>
        {
            StopBattle(true);
            EventBlock(false);
            Battle?.pc?.character.AddState(znCharacterState.DisableControl, false);
            _moveTarget = Battle?.GetDeckLeader(otherData.battleTutorialLeaderKey);
        }, () => NextIf(znGamePad.instance is { isDrag: true }, false));
        AddInit("Battle_1", () => ResumeAndWatch(otherData.battleTutorialMonsterKey_1), () => NextIf(!_monsterCharacter || _monsterCharacter.info.hpRate < Wounded));
        AddInit("StarterSkill", InitStarterSkill);
        AddInit("Battle_2", () => ResumeAndWatch(null), () => NextIf(IsFoeDeadFor(2)));
        AddInit("Battle_3", () => ResumeAndWatch(otherData.battleTutorialMonsterKey_4), () => FollowAndNextIf(IsFoeDeadFor(1)));
        AddInit("Battle_4", () =>
        {
            ResumeAndWatch(otherData.battleTutorialMonsterKey_2);
            if (_monsterCharacter) UpdateForceMove();
        }, () => FollowAndNextIf(!_monsterCharacter || _monsterCharacter.info.hpRate < Wounded, _monsterCharacter));
        AddInit("SkillButton", () =>
        {
            Screen?.SetActiveMainSkillButtons(true);
            BindNextFrame("SkillButton1");
        });
        AddInit("Battle_5", () => ResumeAndWatch(null), () => FollowAndNextIf(IsFoeDeadFor(3), !_monsterCharacter));
        AddInit("Battle_6", () => ResumeAndWatch(otherData.battleTutorialMonsterKey_3), () =>
        {
            if (_monsterCharacter && _monsterCharacter.info.hitCount > 0) Count();
            FollowAndNextIf(!_monsterCharacter || _battleUpdateTime > 1, _monsterCharacter);
        });
        AddInit("AutoButton", () =>
        {
            StopBattle(true);
            _goAutoBtn?.Active = true;
            _leaderKeyList.AddRange(Screen?.leaderInfos.itemList.Where(item => item.character).Select(item => item.character!.info.key) ?? []);
            HideLeaderSkillBtn();
            BindNextFrame("BtnAuto");
        });
        AddInit("Battle_7", () => ResumeAndWatch(null), () =>
        {
            Count();
            FollowAndNextIf(_battleUpdateTime > 8);
        });
        // The lantern goes out, and stays dark until the camp appears.
        Act("LanternOut", () => Node.Find("Dark")!.MoveTo(Screen!.Node, keepPlace: true));
        AddInit("End", EndTuto);
    }

    IEnumerator<Wait> C_Begin()
    {
        yield return Wait.Seconds(LookAround);
        StopBattle(true);
        NextInit();
    }

    /// <summary>Lets the battle go on, and watches a foe; without a key, the one that was watched before.</summary>
    void ResumeAndWatch(int? monsterKey)
    {
        _battleUpdateTime = 0;
        if (monsterKey is { } key)
            _monsterCharacter = Player.stageMobInfo.mobList.Find(mob => mob.data?._key == key) is { } mob ? znCharacterManager.Instance.GetCharacter(mob.uid) : null;
        StopBattle(false);
        // The captain may still be led from the lesson before. UpdateForceMove gives the control back.
        EventBlock(_isForceMove);
    }

    void Count() => _battleUpdateTime += App.Current.Clock.Delta;

    /// <summary>True when the watched foe has been dead for that many seconds, or when there is none.</summary>
    bool IsFoeDeadFor(float seconds)
    {
        if (_monsterCharacter && _monsterCharacter.isDead) Count();
        return !_monsterCharacter || _battleUpdateTime > seconds;
    }

    /// <param name="isStopped">The battle stands still during the next step.</param>
    void NextIf(bool isDone, bool isStopped = true)
    {
        if (!isDone) return;
        if (isStopped) StopBattle(true);
        Next();
    }

    void FollowAndNextIf(bool isDone, bool isStopped = true)
    {
        UpdateForceMove();
        NextIf(isDone, isStopped);
    }

    static void StopBattle(bool stop)
    {
        Battle?.BattleStop(stop);
        Screen?.StopTime(true);
    }

    static Node? FindAndActive(string name, bool active)
    {
        var found = Screen?.Node.Find(name);
        found?.Active = active;
        return found;
    }

    void HideLeaderSkillBtn()
    {
        foreach (var item in Screen?.leaderInfos.itemList ?? []) item.Node.Active = item.character && _leaderKeyList.Contains(item.character.info.key);
    }

    void InitStarterSkill()
    {
        var key = otherData.battleTutorialSkillLeaderKey_1;
        if (Battle?.GetDeckLeader(key) is null)
        {
            znErrorLog.Print(false, znErrorLog.ERROR_OTHER_DATA_ONE, $"OtherData battleTutorialSkillLeaderKey_1 의 단장을 찾을 수 없음!! key {key}");
            Next();
            return;
        }
        _leaderKeyList.Add(key);
        HideLeaderSkillBtn();
        _starterSkillItem = Screen!.leaderInfos.itemList.FirstOrDefault(item => item.character && item.character.info.key == key);
        if (_starterSkillItem) BindNextFrame(_starterSkillItem.Node.Name);
        else RetryStep();
    }

    /// <summary>Waits a frame, so that a button that has just appeared is in its place.</summary>
    void BindNextFrame(string name) => NextFrame(() => EventBind(Find(name)));

    /// <summary>Leads the captain forward when he is too far behind the warden that he follows.</summary>
    void UpdateForceMove()
    {
        if (!_moveTarget || Battle?.pc is not { } captain) return;
        var (place, radius) = (captain.character.center, captain.character.radius);
        var isBehind = _moveTarget.center.X - Reach * _moveTarget.radius > place.X + radius + _moveTarget.radius;
        if (!_isForceMove)
        {
            if (!isBehind) return;
            znGamePad.instance?.OnEndDrag();
            (_isForceMove, _forceMoveTime) = (true, 0);
            EventBlock(true);
            return;
        }
        _forceMoveTime += App.Current.Clock.Delta;
        var way = _moveTarget.center - place;
        if (isBehind || _forceMoveTime < LedTime && way.Length() > radius + _moveTarget.radius)
        {
            captain.ControlMove(way.X, way.Y, 1);
            return;
        }
        _isForceMove = false;
        EventBlock(false);
        captain.ControlMove(0, 0, 0);
    }
}
