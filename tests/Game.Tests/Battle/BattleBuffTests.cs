/*
 * Puts buffs on two actors and checks what follows for their health, shields, states, targets and
 * buff lists. The constructor loads the buffs of the Rows table and spawns a captain and a foe
 * whose AI is switched off, so that little happens but what a test sets off. Most tests then apply
 * buffs by key through AddBuff, deal blows through Hit, or hand a blow straight to the buffs, and
 * let game time pass with Game.Wait. Tests that need a buff condition call Load again with rows of
 * their own; some use buffs of the real game data, named by local constants.
 */
using static Wardens.Game.znE_BUFF_TYPE;

namespace Wardens.Game.Tests;

/// <summary>What buffs and conditions do to real actors.</summary>
public sealed class BattleBuffTests : FieldTest
{
    const int LanternCut = 2100001;

    /// <summary>
    /// The captain stands at x = 0 and the foe at x = 4. Hit and AddBuff rely on these two: a blow
    /// at the captain comes from the foe, a blow at anyone else from the captain.
    /// </summary>
    readonly znCharacter _captain, _foe;

    /// <summary>Test buffs that belong to no skill: key, seconds, type, target (+ friends, - foes) and parameters.</summary>
    static readonly (int Key, double Time, znE_BUFF_TYPE Type, char On, string[] Params)[] Rows =
    [
        (1, 1, Shield, '+', ["100"]), (2, 1, Invincible, '+', []), (3, 1, Invincible, '+', []), (4, 9, Vampire, '+', ["0.5"]), (5, 9, Reflect, '+', ["0.5"]),
        (6, 9, AttrImmune, '+', ["Fire", "Except"]), (7, 1, DamageRange, '+', ["1", "", $"Self,{LanternCut}"]), (8, 9, Summon, '+', ["10510001", "0.5", "12"]),
        (9, 9, DeadBuff, '-', ["", "10", "Enemy_5"]), (10, 0, Damage, '-', ["1000000"]), (11, 1, CC, '-', ["Stun", "AIS_Stun"]), (12, 2, CC, '-', ["Freeze"]),
        (13, 3, Dot, '-', ["10", "", "1"]), (14, 9, Registance, '+', ["Stun", "0", "1"]), (15, 1, Aggro, '-', []), (16, 0, Push, '-', ["-9", "false", "12"]),
        (17, 9, AttackCount, '+', ["1000", "", "2"]), (18, 0, Dispel, '-', ["1", "", "1"]), (19, 9, HealDecrease, '-', ["0.5"]),
        (20, 1, DotTime, '+', ["0.5", "", $"Self,{LanternCut}"]),
        (21, 9, OverHeal, '+', ["", "", "0.5"]), (22, -1, AttackCount, '+', ["1000", "", "1"]), (23, 9, Reflect, '+', ["2"]), (24, 10, Dot, '-', ["10", "", "2"]),
        (25, 0, Damage, '-', ["1"]), (26, 9, ShieldCharge, '+', ["0.5"]),
    ];

    /// <summary>
    /// The rows are loaded first, because AddBuff looks its buff up by key. xUnit creates a new
    /// instance for each test case, so each starts with fresh actors and without buffs from
    /// another.
    /// </summary>
    public BattleBuffTests()
    {
        Load();
        // The with expression exchanges only the random source and keeps the other parts of
        // DataHost.Now. It comes before the actors are spawned, so they already live with it.
        DataHost.Now = DataHost.Now with { Random = new Loaded(0.5) };
        (_captain, _foe) = (SpawnIdle(Captain, 0), SpawnIdle(Marauder, 4));
    }

    /// <summary>
    /// Buff 1 is a shield of 100 for 1 second. It is renewed at 0.8 s, must still be there at 1.6 s
    /// and must be gone at 2.0 s, which is 1.2 s after the renewal.
    /// </summary>
    [Fact]
    public void Renewing_a_buff_restarts_its_time_without_stacking()
    {
        AddBuff(_captain, 1);
        Game.Wait(0.8);
        Hit(_captain, 40);
        // The shield may lose less than the 40 of the blow, because the damage can be reduced on
        // its way; hence a range and not exactly 60.
        Assert.InRange(_captain.info.curShield, 60, 70);
        AddBuff(_captain, 1);
        // The worn shield is back at 100, not at 160 or more, and the list still holds one entry.
        // Stacking would show in either number.
        Assert.Equal((100, 1), (_captain.info.curShield, _captain.info.buffList.Count));
        Game.Wait(0.8);
        // 1.6 s have passed since the first application, so a shield that kept its old end would
        // be missing here.
        Assert.Equal(100, _captain.info.curShield);
        Game.Wait(0.4);
        Assert.Equal((0, 0), (_captain.info.curShield, _captain.info.buffList.Count));

        // The same timing for a taunt of 1 second: the check comes 1.2 s after the first
        // application but only 0.4 s after the second.
        AddBuff(_foe, 15);
        Game.Wait(0.8);
        AddBuff(_foe, 15);
        Game.Wait(0.4);
        Assert.Equal(_captain, _foe.comTarget.GetTarget(znFindTargetTable.Instance.GetData("Enemy_5")!));

        // The shield took the earlier blow, so the captain lacks no health, and the healing
        // (damage below zero) has to go into the overheal store. Applying the buff twice must not
        // spoil that store.
        AddBuff(_captain, 21);
        AddBuff(_captain, 21);
        _captain.info.SetDamage(new() { damage = -100 }, _captain.info);
        Assert.True(_captain.info.overHp > 0);
    }

    /// <summary>
    /// Uses the real skill data, so a new skill whose buff pushes out another one fails here
    /// without any change to the test.
    /// </summary>
    [Fact]
    public void Buffs_of_different_skills_do_not_replace_one_another()
    {
        // The skills that characters of the enemy team own. They decide below who gives a debuff,
        // and which debuffs are not tested on the foe.
        var foeSkills = All<znDataInfoCharacter>().Where(row => row.teamType == znTeamType.Enemy).SelectMany(row => row.skillKeyList).ToHashSet();
        // Pairs each buff row with its skill. Rows with time 0 act at once and would never be
        // found in a buff list; a negative time counts as lasting.
        var lasting = (from skill in All<znDataInfoSkill>() from row in skill.buffList where row.time != 0 select (Skill: skill, Row: row)).ToList();
        var boosts = lasting.FindAll(one => one.Row is { type: Stat or Invincible or Registance, applyType: znE_BUFF_APPLY_TYPE.Buff });
        // Boosts of skills that do not look for their target with "Self" can come from others, so
        // several of them may meet on one actor.
        var given = boosts.FindAll(one => one.Skill.findTarget != "Self");
        var ofBosses = lasting.FindAll(one => one is { Skill.findTarget: "Foe_All", Row.type: Stat });
        // Boosts for the caster alone are tested one at a time, each together with all boosts from
        // others and the Stat rows of "Foe_All" skills. Two self boosts are therefore never
        // required to fit together.
        foreach (var own in boosts.Except(given)) AssertCoexist(_captain, [own, .. given, .. ofBosses]);
        // Attribute debuffs are left out, because a second one only renews the first.
        AssertCoexist(_foe, lasting.FindAll(one => one.Row is { applyType: znE_BUFF_APPLY_TYPE.Debuff, type: not znE_BUFF_TYPE.Attribute } && !foeSkills.Contains(one.Skill._key)));

        void AssertCoexist(znCharacter actor, List<(znDataInfoSkill Skill, znDataInfoBuff Row)> all)
        {
            // A debuff from a skill of the enemy team is given by the foe, all else by the
            // captain, so that each buff comes from a plausible side.
            foreach (var (skill, row) in all) AddBuff(actor, row._key, foeSkills.Contains(skill._key) && row.applyType == znE_BUFF_APPLY_TYPE.Debuff ? _foe : _captain);
            // Compares keys in the order of application. A buff that replaced or merely renewed an
            // earlier one would leave a shorter list.
            Assert.Equal(all.Select(one => one.Row._key), actor.info.buffList.Select(buff => buff.key));
            // The captain is used again for the next combination, which has to start with an empty
            // list.
            actor.info.RemoveBuffAll();
        }
    }

    /// <summary>
    /// The captain taunts with thornWall and the other with bellBadge. The order of the taunts
    /// decides, and the earlier one takes effect again when the later one runs out or its giver
    /// dies.
    /// </summary>
    [Fact]
    public void A_foe_attacks_its_last_taunter_and_then_the_one_before()
    {
        const int ida = 10310002, thornWall = 22001511, bellBadge = 23000211;
        var other = SpawnIdle(ida, 1);
        AddBuff(_foe, thornWall);
        AddBuff(_foe, bellBadge, other);
        Assert.Equal(other, Target());
        // Long enough for bellBadge to end, while thornWall goes on.
        Game.Wait(2.2);
        Assert.Equal(_captain, Target());
        // Now the other way round: the captain's taunt is the last one, and a renewed taunt counts
        // as new. The target must then stay the captain before and after bellBadge has ended.
        AddBuff(_foe, bellBadge, other);
        AddBuff(_foe, thornWall);
        Assert.Equal(_captain, Target());
        Game.Wait(2.2);
        Assert.Equal(_captain, Target());
        // The other is the last taunter again but dies. One step later the foe must have turned to
        // the captain, although the taunt itself has had no time to run out.
        AddBuff(_foe, bellBadge, other);
        Hit(other, 1_000_000);
        Game.App.Step();
        Assert.Equal(_captain, Target());

        // The foe's AI is off, so the test asks for the target itself, with the search row
        // "Enemy_5".
        znCharacter? Target() => _foe.comTarget.GetTarget(znFindTargetTable.Instance.GetData("Enemy_5")!);
    }

    /// <summary>
    /// Buff 23 reflects at a rate of 2. If a reflected blow could be reflected again, each answer
    /// would set off another and the call would not come to an end.
    /// </summary>
    [Fact]
    public void Two_reflecting_actors_do_not_reflect_damage_forever()
    {
        AddBuff(_captain, 23);
        // The foe is named as the giver of its own buff, because AddBuff would otherwise take the
        // captain.
        AddBuff(_foe, 23, _foe);
        // The blow at the foe comes from the captain, so what the foe reflects shows up as health
        // lost by the captain.
        Assert.True(HealthLost(_captain, () => Hit(_foe, 100)) > 0);
        AddBuff(_captain, 2);
        // Invincibility also stops reflected damage. The inner assertion makes sure that the foe
        // really was hit, since without a blow the captain would lose nothing either.
        Assert.Equal(0, HealthLost(_captain, () => Assert.True(Hit(_foe, 100) > 0)));
    }

    /// <summary>Each hit on the foe applies a deadly buff, whose damage is a hit itself.</summary>
    [Fact]
    public void An_actor_killed_by_a_triggered_buff_dies_only_once()
    {
        // Buff 30 does nothing by itself; its condition 1 answers damage with buff 10, named in
        // Param4, which deals 1,000,000. That damage meets the same condition again while the foe
        // is dying.
        Load((znDataInfoType.BuffCondition, new
        {
            Key = 1, ConditionType = "ApplyBuff", FromTarget = "All", CheckType = "OnDamage",
            Param1 = "Self", Param3 = "99", Param4 = "10",
        }),
            (znDataInfoType.Buff, new { Key = 30, Time = 5, BuffType = "Empty", ApplyType = "Debuff", DataType = "Data", ValueType = "Const", ConditionKey = 1 }));
        var deaths = new List<znCharacter>();
        // The assignment replaces any earlier handler. Each report of a death adds an entry, so a
        // second one would make the list longer than expected.
        _foe.cbDead = deaths.Add;
        AddBuff(_foe, 30);
        Hit(_foe, 1);
        Assert.Equal([_foe], deaths);
    }

    /// <summary>
    /// Checks both ways in which invincibility can end, and after each of them that a blow hurts
    /// again.
    /// </summary>
    [Fact]
    public void Invincibility_ends_with_its_time_or_when_dispelled()
    {
        AddBuff(_captain, 2);
        Game.Wait(1.2);
        Assert.InRange(Hit(_captain, 50), 40, 50);

        // Two invincibility buffs with different keys stand side by side. If only one were
        // dispelled, or its effect outlived it, the last blow would still do nothing.
        AddBuff(_captain, 2);
        AddBuff(_captain, 3);
        Assert.Equal(0, Hit(_captain, 50));
        // The dispel comes from the foe. It has time 0 and leaves no entry of its own, so the list
        // must be quite empty.
        AddBuff(_captain, 18, _foe);
        Assert.Empty(_captain.info.buffList);
        Assert.InRange(Hit(_captain, 50), 40, 50);
    }

    [Fact]
    public void Damage_is_drained_and_reflected_but_healing_is_not()
    {
        // With only a tenth of his health left, the captain has room for what he drains and for
        // the healing below.
        _captain.info.Resurrect(0.1f);
        AddBuff(_captain, 4);
        // Vampire rows are loaded with Overlap, so the second one adds to the first: 0.5 + 0.5 of
        // a blow of 100 gives back 100 health.
        AddBuff(_captain, 4);
        var blow = new znDamageInfo { damage = 100 };
        var before = _captain.info.curHP;
        // The buffs get the blow directly, without a target, so no defence changes the amount. The
        // blow itself must still be 100 afterwards.
        foreach (var buff in _captain.info.buffList) buff.OnPostAttack(blow);
        Assert.Equal((100, 100), (blow.damage, MathF.Round(_captain.info.curHP - before)));

        AddBuff(_captain, 5);
        AddBuff(_captain, 6);
        // Half of the 100 comes back, although buff 6 lets only 1 of it through to the captain, as
        // the last assertion shows. Reflection is thus reckoned from the blow before that
        // immunity.
        Assert.Equal(50, HealthLost(_foe, () => Hit(_captain, 100)), 1f);
        // Healing is damage below zero. Reflected, it would change the health of the foe, which
        // gave it.
        Assert.Equal(0, HealthLost(_foe, () => Hit(_captain, -100)));
        // Hit returns a loss, so a result below zero means that the healing arrived in spite of
        // the immunity.
        Assert.True(Hit(_captain, -100) < 0);
        // Reflected damage is limited, however hard the blow.
        Assert.Equal(otherData.reflectMaxRate * _captain.info.GetStat(znE_STAT.Attack), HealthLost(_foe, () => Hit(_captain, 1_000_000)), 1f);
        // The foe deals fire damage.
        Assert.Equal(1, Hit(_captain, 100));
    }

    /// <summary>
    /// Buff 26 turns half of the dealt damage into shield, so 100 gives 50. Buff 19 takes half of
    /// the healing.
    /// </summary>
    [Fact]
    public void Dealt_damage_charges_a_shield_and_a_debuff_halves_healing()
    {
        AddBuff(_captain, 26);
        foreach (var buff in _captain.info.buffList) buff.OnPostAttack(new() { damage = 100 });
        Assert.Equal(50, _captain.info.curShield);

        // The foe must have room for both healings; near full health the second could be cut short
        // for another reason than the debuff.
        _foe.info.Resurrect(0.1f);
        // Measured without the debuff and then compared, so the test does not depend on what else
        // changes healing.
        var healed = Hit(_foe, -100);
        AddBuff(_foe, 19);
        Assert.Equal(healed / 2, Hit(_foe, -100), 0.1f);
    }

    /// <summary>
    /// Fire comes first, because a foe that water had already frozen could no longer show that fire
    /// does nothing.
    /// </summary>
    [Fact]
    public void A_wet_foe_is_frozen_by_water_skills_but_not_by_fire_skills()
    {
        const int shakeDry = 22000512;
        AddBuff(_foe, shakeDry);
        Strike(znAttributeType.Fire);
        Assert.False(_foe.IsState(znCharacterState.Freezing));
        Strike(znAttributeType.Water);
        Assert.True(_foe.IsState(znCharacterState.Freezing));

        void Strike(znAttributeType attribute)
        {
            for (var i = 0; i < 3; i++)
            {
                var blow = new znDamageInfo { damage = 1, attribute = attribute };
                // The blow does not come from a real skill, so it is marked as a skill attack by
                // hand.
                blow.attr.SetAttr(znDamageAttr.SkillAttack);
                _foe.info.SetDamage(blow, _captain.info);
            }
        }
    }

    [Fact]
    public void A_skill_regains_its_range_and_bleeding_when_its_buffs_end()
    {
        // LanternCut becomes the only skill, in slot 1. Init has to follow, because comSkill
        // builds its skills from the info; buffs 7 and 20 name this skill in their third
        // parameter.
        _captain.info.skillInfoList.ReplaceWith([znSkillSlot.Create(znSkillInfo.Create(LanternCut, 1)!, 1, false)]);
        _captain.comSkill.Init(_captain.info);
        var skill = _captain.comSkill.GetSkill(1)!;
        // Read before any buff is applied, as the measure for all that follows.
        var reach = skill.findData!.distance;
        AddBuff(_captain, 7);
        AddBuff(_captain, 20);
        Assert.Equal((reach * 2, 0.5f), (skill.findData.distance, skill.dotReduceRate));
        // Renewing the buff must not widen the range again: it stays at twice the reach and does
        // not become three or four times.
        AddBuff(_captain, 7);
        Assert.Equal(reach * 2, skill.findData.distance, 0.01f);
        Game.Wait(1.2);
        Assert.Equal((reach, 0), (skill.findData.distance, skill.dotReduceRate));
        // The skill and the table row have the same distance. The buff must change only what the
        // skill holds, because the row is shared by all who search with "Enemy_5".
        Assert.Equal(reach, znFindTargetTable.Instance.GetData("Enemy_5")!.distance);
    }

    [Theory]
    [InlineData(false, 5, 12)]
    [InlineData(true, 5, 0)]
    public void Summons_arrive_in_batches_and_vanish_if_their_summoner_falls(bool isSummonerFallen, int first, int all)
    {
        // Counts the living only, so summoned characters who have fallen with their summoner drop
        // out at once.
        int Summoned() => znCharacterManager.Instance.characterList.Count(actor => actor.info.key == 10510001 && !actor.isDead);
        // He is turned before the buff, because the summoned characters take their direction from
        // him on arrival.
        _captain.RotationToTarget(-Vector3.UnitX, true);
        AddBuff(_captain, 8);
        Assert.Equal(first, Summoned());
        // Summoned characters who cannot turn face the same way as their summoner.
        Assert.All(znCharacterManager.Instance.characterList.Where(actor => actor.info.key == 10510001), actor => Assert.Equal(-Vector3.UnitX, actor.GetForward()));
        // He falls after the first five have come. They must vanish, and the other seven must not
        // arrive any more, so the count goes from 5 to 0 and not to 7.
        if (isSummonerFallen) _captain.info.SelfDead();
        Game.Wait(0.2);
        Assert.Equal(all, Summoned());
    }

    /// <summary>
    /// Buff 9 applies buff 10, which deals 1,000,000, when its bearer dies. The two foes stand at x
    /// = 4 and x = 5, near enough to reach each other.
    /// </summary>
    [Fact]
    public void Two_foes_whose_deaths_damage_each_other_die_only_once()
    {
        var other = SpawnIdle(Marauder, 5);
        var deaths = new List<znCharacter>();
        // The death of each damages the other.
        _foe.cbDead = other.cbDead = deaths.Add;
        foreach (var actor in new[] { _foe, other })
        {
            // The buff is given twice, so a renewed death buff is covered as well.
            AddBuff(actor, 9);
            AddBuff(actor, 9);
        }
        Hit(_foe, 1_000_000);
        // The other comes first: he is killed while the death of the first foe is still being
        // handled, and reports before it. He then strikes back at a foe that is already dying.
        Assert.Equal([other, _foe], deaths);
        // The buffs come from the captain, so their damage seeks his enemies and spares him.
        Assert.True(_foe.isDead && other.isDead && !_captain.isDead);
    }

    /// <summary>
    /// The stun lasts 1 second and the freeze 2, and both set CantFindEnemy. This state may only go
    /// when the last buff that needs it has ended.
    /// </summary>
    [Fact]
    public void A_stunned_and_frozen_foe_acts_again_only_after_both_have_ended()
    {
        AddBuff(_foe, 11);
        AddBuff(_foe, 12);
        Assert.Equal((true, true, true), States());
        Game.Wait(1.2);
        // The stun ended at 1 s. Had it simply cleared CantFindEnemy, the frozen foe could search
        // for enemies again.
        Assert.Equal((false, true, true), States());
        Game.Wait(1);
        Assert.Equal((false, false, false), States());

        // If the buff is removed early, he moves at normal speed again.
        AddBuff(_foe, 12);
        Game.Wait(0.5);
        // Hands over a copy, because buffList itself changes while the buffs are removed.
        _foe.info.RemoveBuffList([.. _foe.info.buffList]);
        Game.App.Step();
        Assert.True(_foe.Node.Get<Animator>()!.Speed >= 1);

        // Buff 14 resists "Stun", so the same stun that held the foe must leave no state on the
        // captain.
        AddBuff(_captain, 14);
        AddBuff(_captain, 11, _foe);
        Assert.False(_captain.IsState(znCharacterState.Stun));

        (bool, bool, bool) States() => (_foe.IsState(znCharacterState.Stun), _foe.IsState(znCharacterState.Freezing), _foe.IsState(znCharacterState.CantFindEnemy));
    }

    /// <summary>
    /// The buff given last is the first to end. Its end must not wake a foe that an older stun
    /// still holds.
    /// </summary>
    [Fact]
    public void A_foe_stunned_twice_stays_stunned_when_the_shorter_stun_ends()
    {
        const int flare = 21000042, lullaby = 22002011, anvilOfTheSky = 22002112;
        foreach (var key in new[] { flare, lullaby, anvilOfTheSky }) AddBuff(_foe, key);
        Game.Wait(1.2);
        // After 1.2 s only anvilOfTheSky is missing; the other two keep their order.
        Assert.Equal([flare, lullaby], _foe.info.buffList.Select(buff => buff.key));
        Assert.Equal("AIS_Stun", _foe.comAI.getCurrentState());
    }

    [Fact]
    public void A_foe_that_was_hit_and_frozen_attacks_once_it_has_thawed()
    {
        // Out of reach of the captain at x = 0, so the foe has to walk before it can attack.
        _foe.position = new(7, 0, 0);
        _foe.comAI.Enabled = true;
        Hit(_foe, 1);
        AddBuff(_foe, 12);
        // Just short of the 2 seconds of buff 12. Until then the foe must not have moved at all,
        // although the hit gave it a reason to.
        Game.Wait(1.9);
        Assert.Equal(7, _foe.position.X);
        Game.App.Run(() => _foe.position.X < 6, 2);
    }

    /// <summary>
    /// Follows several buffs in a row on the same two actors, so each part waits until the buffs of
    /// the part before have run out or been used up.
    /// </summary>
    [Fact]
    public void Dots_tick_attack_buffs_count_attacks_and_pulls_stop_at_the_caster()
    {
        var ticks = 0;
        // Counts only damage above zero, so that a report without damage is not taken for a tick.
        _foe.cbDamage = (_, hit) => ticks += hit.damage > 0 ? 1 : 0;
        AddBuff(_foe, 13);
        // Half a second longer than the buff, so that the last tick is included. Buff 13 ticks
        // each second for 3 s, which makes 3; buff 24 each 2 s for 10 s, which makes 5.
        Game.Wait(3.5);
        Assert.Equal(3, ticks);
        AddBuff(_foe, 24);
        Game.Wait(10.5);
        Assert.Equal(3 + 5, ticks);

        AddBuff(_captain, 17);
        // Damage dealt by a buff is no attack and must not use up one of the two strengthened
        // blows.
        AddBuff(_foe, 25);
        var blows = Enumerable.Range(0, 4).Select(_ =>
        {
            var blow = new znDamageInfo();
            _captain.info.GetDamage(blow, true);
            return blow.damage;
        }).ToList();
        // Buff 17 adds 1000 to two attacks: the first two blows are equal and high, the next two
        // equal and lower.
        Assert.True(blows[0] == blows[1] && blows[1] > 500 && blows[2] == blows[3] && blows[2] < blows[1]);

        // Its time is -1, so it is not a clock that ends it but its single attack. The list is
        // empty only if buff 17 is used up too.
        AddBuff(_captain, 22);
        for (var i = 0; i < 2; i++) _captain.info.GetDamage(new(), true);
        Game.App.Step();
        Assert.Empty(_captain.info.buffList);

        // The foe at x = 4 is pulled by 9, which would carry it to x = -5, past the captain. It
        // has to stop just in front of him.
        AddBuff(_foe, 16);
        Game.Wait(1);
        Assert.InRange(_foe.position.X, 0.1f, 1.5f);
    }

    /// <summary>The foe has buff 13 and buff 30, which has the condition. Expects the factor that applies to the second of two skill hits, and the buffs that are left.</summary>
    [Theory]
    [InlineData("DamageBuffCount", "OnDamage", "Dot", "40", "100", "", 1.4, "30 13")]
    [InlineData("DamageBuffCount", "OnDamage", "Debuff", "10", "100", "", 1.2, "30 13")]
    [InlineData("DamageCharacterCount", "OnDamage", "Ally", "Archer", "20", "", 1, "30 13")]
    [InlineData("DamageCharacterCount", "OnDamage", "Ally", "Player", "20", "", 1.2, "30 13")]
    [InlineData("DamageRatio", "OnDamage", "", "", "50", "", 1.5, "30 13")]
    [InlineData("DamageRatio", "OnDamage", "", "", "49", "", 1, "30 13")]
    [InlineData("DamageRatio", "Prev", "", "", "100", "", 1, "30 13")]
    [InlineData("DamageCharacterType", "OnDamage", "Self", "Human", "50", "", 1.5, "30 13")]
    [InlineData("DamageCharacterType", "OnDamage", "Self", "Elf", "50", "", 1, "30 13")]
    [InlineData("DamageCount", "OnDamage", "Self", "11", "2", "", 1, "13 11")]
    [InlineData("DamageCount", "OnDamage", "Self", "11", "3", "", 1, "30 13 11")]
    [InlineData("ApplyBuff", "OnDamage", "Self", "", "100", "19", 1, "30 13 19")]
    [InlineData("ApplyBuff", "OnDamage", "Self", "13", "50", "19", 1, "30 13 19")]
    [InlineData("ApplyBuff", "OnDamage", "Self", "12", "50", "19", 1, "30 13")]
    [InlineData("ApplyBuff", "OnDamage", "Self", "", "100", "30", 1, "13 30")]
    [InlineData("Cancel", "OnDamage", "Self", "StaticObject", "", "", 1, "13")]
    [InlineData("BuffTime", "OnDamage", "1", "", "", "", 1, "13")]
    [InlineData("BuffTime", "OnDamage", "-1", "", "", "", 1, "30 13")]
    public void Each_buff_condition_reacts_to_its_trigger(string type, string check, string param1, string param2, string param3, string param4, double factor, string buffsLeft)
    {
        // Condition 1 belongs to buff 30. An example: "DamageBuffCount" with "Debuff" and "10"
        // finds two debuffs, 30 and 13, and so raises 100 by 2 × 10 % to 120; with "Dot" and "40"
        // only buff 13 counts, which gives 140.
        Load((znDataInfoType.BuffCondition, new
        {
            Key = 1, ConditionType = type, FromTarget = "All", CheckType = check,
            Param1 = param1, Param2 = param2, Param3 = param3, Param4 = param4,
        }),
            (znDataInfoType.Buff, new { Key = 30, Time = 5, BuffType = "Empty", ApplyType = "Debuff", DataType = "Data", ValueType = "Const", ConditionKey = 1, Dispel = true }));
        // The "Cancel" row waits for this state; the others do not ask for it.
        _foe.AddState(znCharacterState.StaticObject, true);
        // Buff 30 goes first, so that "30 13" is the untouched order and a changed one can be
        // seen.
        AddBuff(_foe, 30);
        AddBuff(_foe, 13);
        Game.App.Step();
        // Declared outside the loop, because only the second blow is examined. The first one is
        // needed for conditions that count hits.
        var blow = new znDamageInfo();
        for (var i = 0; i < 2; i++)
        {
            blow = new() { damage = 100 };
            blow.attr.SetAttr(znDamageAttr.SkillAttack);
            // Runs over a copy, since a condition may add buffs to the list or remove them while
            // it reacts.
            foreach (var buff in _foe.info.buffList.ToArray()) buff.OnDamagePreProcess(blow);
        }
        Game.App.Step();
        // The order tells what happened: "13 30" means that buff 30 was applied again and moved to
        // the end. "DamageCount" with 2 has used buff 30 up after two hits, while with 3 it is
        // still there.
        Assert.Equal((100 * factor, buffsLeft), (Math.Round(blow.damage), string.Join(' ', _foe.info.buffList.Select(buff => buff.key))));

        // Healing has to pass the same conditions unchanged, whichever of them is loaded.
        var heal = new znDamageInfo { damage = -100 };
        foreach (var buff in _foe.info.buffList.ToArray()) buff.OnDamagePreProcess(heal);
        Assert.Equal(-100, heal.damage);
    }

    /// <summary>Skills of five special weapons, which depend on the allies nearby, on debuffs and on deaths.</summary>
    [Fact]
    public void Weapon_skills_count_allies_debuffs_and_deaths()
    {
        const int odda = 10210001, bertil = 10210010, orla = 10210004, bleeding = 13;
        const int shoulderToShoulder = 22000191, everybodyKnowsThisOne = 22000492, withInterest = 22000792, nothingGoesToWaste = 22000692, keepItLit = 22001192;
        AddBuff(_captain, shoulderToShoulder);
        AddBuff(_foe, everybodyKnowsThisOne);
        // Without allies neither skill changes the blow. The same call after three arrivals gives
        // 84 for the captain, who is protected, and 120 for the foe, who is exposed.
        Assert.Equal((100, 100), (DamageTaken(_captain), DamageTaken(_foe)));
        var first = SpawnIdle(odda, -1);
        SpawnIdle(bertil, -2);
        SpawnIdle(orla, -3);
        Assert.Equal((84, 120), (DamageTaken(_captain), DamageTaken(_foe)));

        // The skill that counts allies has to go first, or its 20 % would be mixed into the next
        // number.
        _foe.info.RemoveBuffAll();
        AddBuff(_foe, withInterest);
        AddBuff(_foe, bleeding);
        Assert.Equal(116, DamageTaken(_foe));

        // Read before the ally falls, because his death raises the captain's attack to 115 %.
        var attack = _captain.info.GetStat(znE_STAT.Attack);
        AddBuff(first, keepItLit);
        Hit(first, 1_000_000);
        Assert.Equal(attack * 1.15f, _captain.info.GetStat(znE_STAT.Attack), 1f);

        // Half health leaves room to see that the death of the foe heals the captain.
        _captain.info.Resurrect(0.5f);
        AddBuff(_foe, nothingGoesToWaste);
        Hit(_foe, 1_000_000);
        Assert.True(_captain.info.hpRate > 0.5f);

        // What the buffs of the target make of a hit of 100.
        static double DamageTaken(znCharacter actor)
        {
            // Asks the buffs alone, without dealing the blow. No health is lost, so the question
            // can be repeated as often as needed.
            var blow = new znDamageInfo { damage = 100 };
            foreach (var buff in actor.info.buffList.ToArray()) buff.OnDamagePreProcess(blow);
            return Math.Round(blow.damage);
        }
    }

    /// <summary>
    /// The condition of buff 31 names buff 31 itself, so applying it could go round in a circle.
    /// </summary>
    [Fact]
    public void A_buff_that_applies_itself_is_logged_once_and_still_works()
    {
        Load((znDataInfoType.BuffCondition, new
        {
            Key = 1, ConditionType = "ApplyBuff", FromTarget = "All", CheckType = "OnDamage",
            Param1 = "Self", Param3 = "100", Param4 = "31",
        }),
            (znDataInfoType.Buff, new { Key = 31, Time = 5, BuffType = "Empty", ApplyType = "Buff", DataType = "Data", ValueType = "Const", ConditionKey = 1 }));
        // Collects what is logged while the buff is applied twice. The first time has to report
        // the circle, the second must stay silent.
        var lines = GameData.Lines(() =>
        {
            AddBuff(_captain, 31);
            AddBuff(_captain, 31);
        });
        Assert.StartsWith("Buff 31 ", Assert.Single(lines));
        Assert.Single(_captain.info.buffList, buff => buff.key == 31);
    }

    /// <summary>
    /// Passes the test buffs and a test's own rows on in one call, so a test that loads more still
    /// has buffs 1 to 26. Row 4, for example, becomes BuffType "Vampire", ApplyType "Buff",
    /// ValueType "Percent" and Param1 "0.5"; missing parameters become empty strings. Percent
    /// belongs to the types whose parameter is a share of the damage.
    /// </summary>
    void Load(params (znDataInfoType, object)[] more) => Game.With(
    [
        .. Rows.Select(row => (znDataInfoType.Buff, (object)new
        {
            row.Key, row.Time, BuffType = $"{row.Type}", ApplyType = row.On == '+' ? "Buff" : "Debuff", DataType = "Data",
            ValueType = row.Type is Vampire or Reflect or ShieldCharge ? "Percent" : "Const",
            Param1 = row.Params.ElementAtOrDefault(0) ?? "", Param2 = row.Params.ElementAtOrDefault(1) ?? "", Param3 = row.Params.ElementAtOrDefault(2) ?? "", Dispel = true,
            Overlap = row.Type == Vampire,
        })),
        .. more,
    ]);

    /// <summary>
    /// Without its AI an actor does not walk or attack by itself while a test waits, so positions
    /// and health stay comparable. A test about behaviour has to switch it on again.
    /// </summary>
    znCharacter SpawnIdle(int key, float x)
    {
        var actor = Spawn(key, x, 50);
        actor.comAI.Enabled = false;
        actor.AddState(znCharacterState.CantFindEnemy, false);
        return actor;
    }

    /// <summary>Puts a buff on an actor. Unless told otherwise, it comes from the captain.</summary>
    void AddBuff(znCharacter actor, int key, znCharacter? from = null) =>
        znBuffEffect.Create((from ?? _captain).info, actor.info, Find<znDataInfoBuff>(key), 1);

    /// <summary>Hits an actor from the other side, and returns the health and shield that he lost.</summary>
    float Hit(znCharacter actor, float amount)
    {
        // Both values are fixed before the blow. Shield counts like health: a blow of 40 that only
        // wears the shield still returns 40, and healing returns a number below zero.
        var (from, before) = (actor == _captain ? _foe : _captain, actor.info.curHP + actor.info.curShield);
        // The blow carries the attribute of its sender, so immunities to an attribute apply as
        // they would in a fight.
        actor.info.SetDamage(new() { damage = amount, ownerUID = from.info.uid, attribute = from.info.attribute }, from.info);
        return before - actor.info.curHP - actor.info.curShield;
    }

    /// <summary>The health that an actor loses during an action.</summary>
    static float HealthLost(znCharacter actor, Action act)
    {
        // Leaves the shield out, unlike Hit, and serves for the actor who is not struck directly,
        // such as one who suffers reflected damage.
        var before = actor.info.curHP;
        act();
        return before - actor.info.curHP;
    }
}
