/*
 * Follows a hit from the attacker's stats to the target's health. GetDamage fills a znDamageInfo
 * from an attacker, and SetDamage applies one to a target and writes the result back into it, so
 * tests read both the fighter and the hit. Hit builds such an info by hand, with negative damage
 * for healing. World sets the stats and must be loaded before Make, and Dice fixes the random
 * draw. Fighters have 1000 health unless a row changes it.
 */
namespace Wardens.Game.Tests;

public sealed class DamageTests : PlayerTest
{
    /// <summary>
    /// Gives a hit of fire with a critical factor of 2, a boss factor of 1.5 and a bastion share of
    /// 0.25. The callback runs last, so it can add to these values or replace them.
    /// </summary>
    static znDamageInfo Hit(float damage, Action<znDamageInfo>? with = null)
    {
        var info = new znDamageInfo { damage = damage, attribute = znAttributeType.Fire };
        info.SetFloat(znDamageValueType.CriticalDamage, 2);
        info.SetFloat(znDamageValueType.BossAddDamage, 1.5f);
        info.SetFloat(znDamageValueType.BastionDamage, 0.25f);
        with?.Invoke(info);
        return info;
    }

    [Fact]
    public void A_hit_carries_the_stats_of_its_attacker()
    {
        World(("AtkIncRate", 0.5f), ("BossDamage", 0.1f), ("CriticalDamage", 0.6f), ("Critical", 100), ("Bastion", 0.3f)).Load();
        var (info, attacker) = (new znDamageInfo(), Make(Warden));
        // This flag and the hit count of 4 are leftovers that GetDamage has to clear, as checked
        // after the loop.
        info.attr.SetAttr(znDamageAttr.Critical);
        attacker.hitCount = 4;
        // Attack is 100 × 1.5 = 150, and the draw spreads it by a tenth either way: 0 gives 135,
        // 0.5 gives 150 and 1 gives 165.
        foreach (var (dice, damage) in new[] { (0d, 135f), (0.5, 150), (1, 165) })
        {
            (Dice, info.damage) = (dice, 0);
            attacker.GetDamage(info, true);
            Assert.Equal(damage, info.damage, 0.01f);
        }
        Assert.Equal((Warden, 2ul, znCharacterType.WardenLeader, znTribeType.Human, znAttributeType.Water),
            (info.ownerKey, info.ownerUID, info.attackerType, info.tribe, info.attribute));
        // The critical rating of 100 arrives as a chance of 0.5. Critical and boss damage are
        // carried as factors, 1 + 0.6 and 1 + 0.1, but the bastion value stays a plain share of
        // 0.3.
        Assert.Equal([0.5f, 1.6f, 1.1f, 0.3f], new[] { znDamageValueType.Critical, znDamageValueType.CriticalDamage, znDamageValueType.BossAddDamage,
            znDamageValueType.BastionDamage }.Select(info.GetFloat));
        Assert.Equal(((ulong)znDamageAttr.EnemyHitDamage, 0), (info.attr.attr, attacker.hitCount));

        info.Clear();
        // Clear resets damage, flags and values, but the owner stays.
        Assert.Equal((0f, 0ul, 0f, Warden), (info.damage, info.attr.attr, info.GetFloat(znDamageValueType.Critical), info.ownerKey));
    }

    // All hits are of fire.
    [Theory]
    [InlineData(Boss, 100, 0.25f, 112.5f, "armour takes a part away, and a boss takes more")]
    [InlineData(Monster, 100, 0.25f, 97.5f, "fire is strong against nature")]
    [InlineData(Warden, 100, 0.25f, 60, "and weak against water")]
    [InlineData(Wall, 100, 0.25f, 93.75f, "buildings take the share for bastions")]
    [InlineData(Captain, 100, 0.95f, 20, "armour has its bounds")]
    [InlineData(Captain, 0.4f, 0, 1, "every hit takes something")]
    [InlineData(Captain, 5000, 0, 1000, "nobody loses more than he has")]
    public void The_target_changes_the_damage_of_a_hit(int target, float damage, float reduction, float taken, string why)
    {
        // Armour of 0.25 leaves 75 of 100. A boss then takes 75 × 1.5 = 112.5, a nature monster 75
        // × 1.3 = 97.5, a water warden 75 × 0.8 = 60 and a wall 75 × 1.25 = 93.75. Armour of 0.95
        // counts as 0.8 and leaves 20.
        World(("DamageReduction", reduction)).Load();
        var (info, hit) = (Make(target), Hit(damage));
        info.SetDamage(hit, null);
        // The hit must carry the damage really taken, so 5000 against 1000 health is written back
        // as 1000.
        Assert.True(MathF.Abs(1000 - info.curHP - taken) < 0.01f && MathF.Abs(hit.damage - taken) < 0.01f, $"{why}: {hit.damage}");
        Assert.Equal(1, info.hitCount);
    }

    [Theory]
    [InlineData(0.5f, 200, znDamageAttr.AllyHitCritical)]
    [InlineData(0.49f, 100, znDamageAttr.None)]
    public void A_critical_hit_needs_a_draw_below_its_chance(float chance, float taken, znDamageAttr flag)
    {
        World().Load();
        // The draw lies between the two chances: 0.495 is below 0.5 and doubles the 100, but not
        // below 0.49.
        Dice = 0.495;
        var (info, hit) = (Make(Captain), Hit(100, hit => hit.SetFloat(znDamageValueType.Critical, chance)));
        info.SetDamage(hit, null);
        Assert.Equal((1000 - taken, (ulong)flag), (info.curHP, hit.attr.attr));
    }

    [Fact]
    public void Blinded_fighters_deal_1_damage_but_heal_fully()
    {
        World().Load();
        var (info, hit) = (Make(Captain), Hit(500, hit => hit.SetBool(znDamageBoolType.Blindness, true)));
        info.SetDamage(hit, null);
        // A blinded hit of 500 counts as evaded and still costs 1 health.
        Assert.Equal((true, 999f), (hit.attr.IsAttr(znDamageAttr.AllyEvade), info.curHP));
        // Healing is exempt both from blindness and from the minimum of 1, so 999 rises by just
        // 0.5.
        info.SetDamage(Hit(-0.5f, hit => hit.SetBool(znDamageBoolType.Blindness, true)), null);
        Assert.Equal(999.5f, info.curHP);
    }

    [Theory]
    [InlineData(500, -100, 0, 600, 0)]
    [InlineData(500, -100, 0.25f, 575, 0)]
    [InlineData(500, -100, 1.5f, 500, 0)]
    [InlineData(500, -0.5f, 0, 500.5f, 0)]
    [InlineData(900, -150, 0, 1000, 50)]
    [InlineData(1000, -900, 0, 1000, 200)]
    public void Healing_never_hurts_and_its_surplus_is_stored(float health, float damage, float decrease, float after, float stored)
    {
        World().Load();
        // The decrease takes its share from the healing, 100 × 0.75 = 75. A decrease of 1.5 ends
        // at no healing, not at a loss of 50.
        var (info, healer, heal) = (Make(Captain), Make(Warden), Hit(damage, heal => heal.SetFloat(znDamageValueType.HealDecrease, decrease)));
        info.Resurrect(health / 1000);
        // The healer's 0.2 limits the store to a fifth of the target's maximum: of the 900 left
        // over at full health, 200 are kept. He must therefore be passed to SetDamage.
        healer.InitOverHeal(0.2f);
        info.SetDamage(heal, healer);
        Assert.True(heal.attr.IsAttr(znDamageAttr.Heal));
        Assert.Equal((after, stored, stored / 1000), (info.curHP, info.overHp, info.overHpRate));
    }

    // A shield of 20 came first and one of 30 later; 30 more of health are stored.
    [Theory]
    [InlineData(30, 20, 30, 1000, 30)]
    [InlineData(20, 30, 30, 1000, 20)]
    [InlineData(50, 0, 0, 1000, 0)]
    [InlineData(60, 0, 0, 1000, 10)]
    [InlineData(100, 0, 0, 980, 50)]
    public void Damage_uses_up_shields_in_order_then_stored_health(float damage, float shield, float total, float health, float shown)
    {
        World().Load();
        var (info, hit) = (Make(Captain), Hit(damage));
        info.SetShield(7, 5);
        info.SetShield(8, 30);
        // Setting shield 7 again replaces its 5 by 20 and keeps its place before shield 8.
        info.SetShield(7, 20);
        info.AddOverHeal(30, 1);
        info.SetDamage(hit, null);
        // A hit of 30 empties shield 7 and takes 10 from shield 8, which leaves 20 of its 30. Of
        // 100, the shields take 50, the stored health 30 and health 20. The shown number is the
        // whole hit if the shields absorb it, otherwise only the part beyond them, here 50.
        Assert.Equal((shield, total, health, shown), (info.curShield, info.totalShield, info.curHP, hit.GetFloat(znDamageValueType.DamageText)));
        // The flag tells whether a shield is left, so a hit of exactly 50 is absorbed without it.
        Assert.Equal((shield > 0, shield > 0), (info.isShield, hit.attr.IsAttr(znDamageAttr.Shield)));
    }

    [Fact]
    public void An_expired_shield_leaves_the_others()
    {
        World().Load();
        var info = Make(Captain);
        info.SetShield(7, 20);
        info.SetShield(8, 30);
        info.ClearShield(7);
        // The cleared shield leaves both the current sum and the total, which fall from 50 to 30.
        Assert.Equal((30, 30), (info.curShield, info.totalShield));
        info.SetDamage(Hit(10), null);
        Assert.Equal((20, 1000), (info.curShield, info.curHP));
    }

    [Fact]
    public void Fallen_fighters_take_no_damage_and_lose_their_buffs()
    {
        World().With(znDataInfoType.Buff, TestBuff.Row(1)).Load();
        var info = Make(Captain);
        var actor = Actor.Of(info);
        var buff = TestBuff.On(info, 1);
        // Adding the buff was told too, so the list is emptied to hold only what the hits cause.
        actor.Told.Clear();
        info.SetDamage(Hit(1000), null);
        info.SetDamage(Hit(1000), null);
        // Each event appears once, because the second hit on the fallen fighter stops before it
        // reaches the buffs or the actor.
        Assert.Equal(["damage 1000", "dead", "-[1]"], actor.Told);
        Assert.Equal(["pre", "dead", "clear"], buff.Calls);
        Assert.True(info.isDead);
    }

    [Fact]
    public void Invincible_fighters_still_reflect_the_unchanged_damage()
    {
        World().With(znDataInfoType.Buff, TestBuff.Row(1)).With(znDataInfoType.Buff, TestBuff.Row(2, "Reflect")).Load();
        var info = Make(Captain);
        var actor = Actor.Of(info, znCharacterState.Invincible);
        var (other, reflect) = (TestBuff.On(info, 1), TestBuff.On(info, 2));
        actor.Told.Clear();
        info.SetDamage(Hit(100), null);
        Assert.Equal((1000f, 0), (info.curHP, info.hitCount));
        // While the fighter is invincible, only the buff of type Reflect gets to see the hit.
        // Health, hit count and actor remain untouched.
        Assert.Equal(["pre"], reflect.Calls);
        Assert.Empty(actor.Told);

        actor.State = znCharacterState.None;
        // A hit that is itself a reflection does its damage without calling the other buff's hook,
        // although that buff sees ordinary hits.
        info.SetDamage(Hit(100, hit => hit.attr.SetAttr(znDamageAttr.Reflect)), null);
        Assert.Equal(900, info.curHP);
        Assert.Empty(other.Calls);
    }

    [Theory]
    [InlineData(5, 998, 1003)]
    [InlineData(5, 1000, 1000)]
    [InlineData(-5, 1000, 995)]
    [InlineData(-5, 4, 0)]
    public void Health_regenerates_or_drains_once_a_second(float recovery, float health, float after)
    {
        World(("HPRecovery", recovery)).Load();
        var info = Make(Captain);
        var actor = Actor.Of(info);
        info.Resurrect(health / 1000);
        // Fifteen steps of 0.1 make 1.5 seconds, enough for one tick but not for two.
        for (var frame = 0; frame < 15; frame++)
        {
            App.Step(0.1);
            info.Update();
        }
        // A tick is added in full below the maximum, so 998 becomes 1003, while a fighter at 1000
        // gains nothing. A drain stops at 0, so 4 - 5 gives 0, and that counts as a death by his
        // own hand.
        Assert.Equal(after, info.curHP, 0.01f);
        Assert.Equal(after == 0, actor.IsState(znCharacterState.SelfDead) && actor.Told.Contains("dead"));
    }

    [Fact]
    public void A_damage_buff_can_deal_a_fixed_amount()
    {
        World(("DamageReduction", 0.2f)).With(znDataInfoType.Buff, TestBuff.Row(9, "Damage", "Debuff", time: 0, param1: "500")).Load();
        var target = Make(Boss);
        Assert.NotNull(znBuffEffect.Create(Make(Captain), target, Row<znDataInfoBuff>(9), 1));
        // The fixed 500 still passes through armour: 500 × 0.8 = 400, which leaves 600.
        Assert.Equal(600, target.curHP);
        // With a time of 0 the buff does its damage during Create and is not kept.
        Assert.Empty(target.buffList);
    }
}
