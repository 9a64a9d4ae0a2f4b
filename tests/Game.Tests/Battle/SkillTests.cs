/*
 * Casts skills on a small field and reads their effect from hit points, buffs, positions and
 * cooldowns. Learn fills an actor's skill slots, RunSkill starts one by its slot number, and
 * stepping the game lets it play out. Where a test needs quiet, it turns off the AI of the
 * bystanders, so that nothing but the skill changes what is measured. Cast does all this for one
 * skill in a fresh group of fighters and names the buffs that did nothing.
 */
namespace Wardens.Game.Tests;

public sealed class SkillTests : FieldTest
{
    const int Odda = 10210001, Tansy = 10210003;

    /// <summary>The seconds in which a skill must show its effect.</summary>
    const double Time = 3;

    /// <summary>A buff and a debuff that outlast this time and can be dispelled.</summary>
    const int Boon = 900, Bane = 901;

    [Fact]
    public void Every_buff_of_every_skill_has_an_effect()
    {
        Game.With((znDataInfoType.Buff, Lasting(Boon, "Buff")), (znDataInfoType.Buff, Lasting(Bane, "Debuff")));
        // Faults are gathered over all skills and checked once at the end, so one run shows every
        // skill that fails.
        var faults = new List<string>();
        var skills = All<znDataInfoSkill>().ToList();
        Assert.NotEmpty(skills);
        foreach (var skill in skills)
        {
            var owner = Owner(skill);
            faults.AddRange(Cast(owner, skill).Select(fault => $"{owner._name} casts {skill._key} {skill._name}: {fault}"));
            faults.AddRange(Game.Lines.Where(line => !line.Contains("GT_")).Select(line => $"{skill._key}: {line}"));
            // Without clearing, the lines of one skill would be charged to the next ones too.
            Game.Lines.Clear();
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        static object Lasting(int key, string apply) =>
            new { Key = key, BuffType = "Empty", ApplyType = apply, DataType = "Data", ValueType = "Const", Time = 9, Dispel = true };
    }

    /// <summary>Foes take no orders: a skill that their AI never chooses is never cast.</summary>
    [Fact]
    public void The_AI_of_each_foe_casts_all_of_its_skills()
    {
        var never = new List<string>();
        foreach (var row in All<znDataInfoCharacter>().Where(row => row.teamType == znTeamType.Enemy))
        {
            znCharacterManager.Instance.Clear();
            var (foe, target) = (Spawn(row._key, 0), Spawn(Odda, 1.5f, 100));
            target.comAI.Enabled = false;
            // FindAll makes a new list, so crossing off skills below does not take them from the
            // foe.
            var left = foe.comSkill.skillList.FindAll(skill => skill.info.isActive);
            for (var end = Game.App.Clock.Now + 40; left.Count > 0 && Game.App.Clock.Now < end; Game.App.Step())
            {
                // Between casts there is no current skill, and removing null from the list does
                // nothing.
                left.Remove(foe.comSkill.GetCurrentSkill()!);
                // Puts the target back, in case it was pushed away.
                target.position = new(1.5f, 0, 0);
            }
            never.AddRange(left.Select(skill => $"{row._name}: {skill.info.data._name}"));
        }
        Assert.Equal([], never);
    }

    [Fact]
    public void A_stun_during_a_cast_restarts_the_cooldown_of_all_skills()
    {
        var (captain, foe) = (Spawn(Captain, 0, 20), Spawn(Marauder, 2, 100));
        foreach (var actor in new[] { captain, foe }) actor.AddState(znCharacterState.CantFindEnemy, false);
        foe.comAI.Enabled = false;
        // The first skill starts with a cooldown, the second is ready.
        Learn(captain, 2100001, 2100002);
        var (slash, shield) = (captain.comSkill.GetSkill(1)!, captain.comSkill.GetSkill(2)!);
        Assert.Equal((false, true), (slash.isReady, shield.isReady));
        // The first cooldown of the slash must run out within this limit, or the wait fails.
        Game.App.Run(() => slash.isReady, 7.1);

        captain.comSkill.RunSkill(1);
        Game.App.Run(() => slash.coolRate < 1, 1);
        // The shield was ready a moment ago and has not been cast: a running skill blocks the
        // others.
        Assert.True(captain.comSkill.isRunnigSkill && !shield.isReady);
        znBuffEffect.Create(foe.info, captain.info, Find<znDataInfoBuff>(24000812), 1);
        Game.App.Step();
        Assert.Equal((false, false), (shield.isReady, captain.comSkill.isRunnigSkill));
        // The shield now waits for its full cooldown although it was never used. The range leaves
        // room for the time of the step.
        Assert.InRange(shield.remainCoolTime, 15, 16);
    }

    [Fact]
    public void The_cooldown_stat_shortens_the_first_cooldown_of_a_skill()
    {
        var captain = Spawn(Captain, 0, 20);
        Learn(captain, 2100001);
        var wait = captain.comSkill.GetSkill(1)!.remainCoolTime;
        // The array needs a place for each stat, since it is indexed by the stat's number.
        var worn = new float[(int)znE_STAT.Count];
        worn[(int)znE_STAT.SkillCooltime] = 1000;
        captain.info.stat.AddStatAll(worn);
        // The first cooldown is set when the skill is learned, so the skill must be learned again
        // for the new stat to count. From a wait of 7 seconds, anything between 2.1 and 6.3 would
        // pass.
        Learn(captain, 2100001);
        Assert.InRange(captain.comSkill.GetSkill(1)!.remainCoolTime, wait * 0.3f, wait * 0.9f);
    }

    [Fact]
    public void An_aura_affects_nearby_allies_until_its_owner_falls()
    {
        const int aura = 900, buff = 901;
        Game.With((znDataInfoType.Skill, new { Key = aura, SkillType = "Aura", FindTarget = "Ally_Dist_3" }),
            (znDataInfoType.Buff, new { Key = buff, SkillKey = aura, BuffType = "Empty", ApplyType = "Buff", DataType = "Data", ValueType = "Const", Time = -1 }));
        // The aura reaches 3 units: the second actor at 2 is inside, the third at 8 is outside.
        var (captain, near, far) = (Spawn(Captain, 0), Spawn(Odda, 2), Spawn(Tansy, 8));
        foreach (var actor in new[] { captain, near, far }) actor.comAI.Enabled = false;
        captain.AddState(znCharacterState.CantFindEnemy, false);
        Learn(captain, aura);
        captain.comSkill.RunPassiveSkill();
        // The digits are the numbers of buffs on the captain, the near and the far actor. No step
        // is run before this, so the aura must work at once.
        Assert.Equal("110", Holders());
        (near.position, far.position) = (new(-9, 0, 0), new(1, 0, 0));
        // The two have changed roles, and the aura needs a little time to notice who left and who
        // came.
        Game.Wait(0.6);
        Assert.Equal("101", Holders());
        captain.info.SendDead();
        // Again no step is run: the buffs must go in the same call in which the owner falls.
        Assert.Equal("000", Holders());

        string Holders() => string.Concat(new[] { captain, near, far }.Select(actor => actor.info.buffList.Count));
    }

    /// <summary>The harpoon is aimed at the farthest foe, and spares others who stand near him.</summary>
    [Fact]
    public void A_projectile_skill_hits_only_the_foe_it_was_aimed_at()
    {
        const int nell = 10210007, harpoon = 2200071;
        var archer = Spawn(nell, 0);
        List<znCharacter> foes = [Spawn(Marauder, 2, 100), Spawn(Marauder, 6, 100), Spawn(Marauder, 7, 100)];
        foreach (var foe in foes) foe.comAI.Enabled = false;
        Learn(archer, harpoon);
        // The target set here is the nearest foe, at 2, yet the skill picks its own, the one at 7.
        archer.comTarget.SetTarget(foes[0]);
        archer.comSkill.RunSkill(1);
        Game.Wait(0.4);
        // A 1 stands for a foe with full health. After 0.4 seconds the harpoon is still on its
        // way; later "110" means that only the third was hit, though the second stands one unit
        // from him.
        Assert.Equal("111", Untouched());
        Game.App.Run(() => Untouched() != "111", 1);
        Assert.Equal("110", Untouched());

        string Untouched() => string.Concat(foes.Select(foe => foe.info.hpRate < 1 ? 0 : 1));
    }

    /// <summary>The first falls while the arrow flies; the second stands beside him, the third before the archer.</summary>
    [Fact]
    public void An_area_projectile_hits_foes_near_the_place_where_it_lands()
    {
        const int leafOnEveryArrow = 2200031;
        var archer = Spawn(Tansy, 0);
        List<znCharacter> foes = [Spawn(Marauder, 9, 100), Spawn(Marauder, 11, 100), Spawn(Marauder, 1, 100)];
        foreach (var foe in foes) foe.comAI.Enabled = false;
        Learn(archer, leafOnEveryArrow);
        archer.comTarget.SetTarget(foes[0]);
        archer.comSkill.RunSkill(1);
        Game.Wait(0.5);
        // Nobody may be hurt yet, which proves that the arrow is still in the air when its target
        // falls.
        Assert.All(foes, foe => Assert.Equal(1, foe.info.hpRate));
        foes[0].info.SendDead();
        // The arrow must still land near 9 and hurt the foe at 11. The one at 1, whom it flew
        // past, keeps full health.
        Game.App.Run(() => foes[1].info.hpRate < 1, 1);
        Assert.Equal(1, foes[2].info.hpRate);
    }

    /// <summary>Gives an actor these skills and no others.</summary>
    static void Learn(znCharacter actor, params int[] skills)
    {
        // Slots count from 1, so the first key given is the one that RunSkill(1) and GetSkill(1)
        // mean. Init has to come after the list is replaced, because it sets up the skills from
        // the actor's info.
        actor.info.skillInfoList.ReplaceWith([.. skills.Select((key, i) => znSkillSlot.Create(znSkillInfo.Create(key, 1)!, i + 1, false))]);
        actor.comSkill.Init(actor.info);
    }

    /// <summary>The character who has a skill by himself or through his special weapon, or else the captain.</summary>
    static znDataInfoCharacter Owner(znDataInfoSkill skill) =>
        All<znDataInfoCharacter>().FirstOrDefault(row => row.skillKeyList.Contains(skill._key))
        ?? Find<znDataInfoCharacter>(All<znDataInfoSpecialWeapon>().FirstOrDefault(row => row.skillKey == skill._key)?.ownerKey ?? Captain)!;

    /// <summary>Lets an actor cast a skill among two friends and three foes. Returns the buffs that left no trace.</summary>
    IEnumerable<string> Cast(znDataInfoCharacter row, znDataInfoSkill skill)
    {
        znCharacterManager.Instance.Clear();
        // Friend and foe are meant from the owner's side, so for an enemy owner the two kinds
        // change places.
        var (friend, foe) = row.teamType == znTeamType.Ally ? (Odda, Marauder) : (Marauder, Odda);
        var owner = Spawn(row._key, 0, 20);
        List<znCharacter> friends = [owner, Spawn(friend, -1.5f, 100), Spawn(friend, -2.5f, 100)], foes = [Spawn(foe, 1.6f, 100), Spawn(foe, 3, 100), Spawn(foe, 4.5f, 100)];
        // These three hold the evidence for IsSeen: buffs by side and key, hits by side and
        // whether the amount was negative, and where each foe stood before the cast.
        var (seen, hits, places) = (new HashSet<(bool, int)>(), new HashSet<(bool, bool)>(), foes.ConvertAll(actor => actor.position.X));
        foreach (var actor in friends.Concat(foes))
        {
            var isFriend = friends.Contains(actor);
            // Only the owner acts.
            actor.comAI.Enabled = actor == owner;
            actor.AddState(znCharacterState.CantFindEnemy, false);
            actor.info.Resurrect(0.5f);
            actor.cbDamage = (_, hit) =>
            {
                // The owner's ordinary attacks go on meanwhile, and even the weakest hit takes 1.
                if (Math.Abs(hit.damage) > 1 && hit.skillKey == skill._key) hits.Add((isFriend, hit.damage < 0));
            };
            // Each actor gets a bane from the other side and a boon from himself, so a dispel
            // finds something to remove on either side. Both buffs must be in the table before
            // Cast is called.
            znBuffEffect.Create((isFriend ? foes : friends)[0].info, actor.info, Find<znDataInfoBuff>(Bane), 1);
            znBuffEffect.Create(actor.info, actor.info, Find<znDataInfoBuff>(Boon), 1);
        }
        // Taken before the cast, so that a summoned character shows as one more.
        var count = znCharacterManager.Instance.characterList.Count;

        Learn(owner, skill._key);
        owner.comSkill.RunSkill(1);
        for (var end = Game.App.Clock.Now + Time; Game.App.Clock.Now < end;)
        {
            Game.App.Step();
            // Buffs are collected after each step, as a short one may be over by the end. Actors
            // that convert to false are passed over.
            foreach (var (isFriend, side) in new[] { (true, friends), (false, foes) })
                foreach (var actor in side.Where(actor => actor)) seen.UnionWith(actor.info.buffList.Select(buff => (isFriend, buff.key)));
        }

        // The query is lazy and looks at positions and buffs as they are when it is read, so the
        // caller must read it before the next Cast clears the field.
        return skill.buffList.Where(buff => !IsSeen(buff)).Select(buff => $"buff {buff._key} {buff.type} has no effect");

        bool IsSeen(znDataInfoBuff buff)
        {
            var isForFriends = buff.applyType == znE_BUFF_APPLY_TYPE.Buff;
            // A damage buff must have hit the right side with the right sign: one for friends with
            // a negative value needs a negative hit on a friend. A push counts from 0.2 units on,
            // and a dispel when one actor has lost his bane or boon. Other types need only have
            // been seen on the right side.
            return buff.type switch
            {
                znE_BUFF_TYPE.Damage => hits.Contains((isForFriends, buff.ApplyValue(1) < 0)),
                znE_BUFF_TYPE.Push => foes.Index().Any(entry => Math.Abs(entry.Item.position.X - places[entry.Index]) > 0.2f),
                znE_BUFF_TYPE.Summon => znCharacterManager.Instance.characterList.Count > count,
                znE_BUFF_TYPE.Dispel => (isForFriends ? friends : foes).Exists(actor => actor.info.GetBuff(isForFriends ? Bane : Boon) is null),
                _ => seen.Contains((isForFriends, buff._key)),
            };
        }
    }
}
