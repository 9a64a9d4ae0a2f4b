namespace Wardens.Game;

public sealed partial class znBattleScene
{
    /// <summary>How far the light of a warden reaches in a dark place.</summary>
    const float WardenLight = 5;

    /// <summary>The leader of a follower; none for all others.</summary>
    public znCharacter? GetDeckMember(int memberKey) => deckInfo.Find(entry => entry.members?.Exists(member => member.info.key == memberKey) == true).leader;

    /// <summary>The followers of a leader, if he has any.</summary>
    public List<znCharacter>? GetDeckMembers(int leaderKey) => GetDeckLeaderInfo(leaderKey)?.members;

    public znCharacter? GetDeckLeader(int leaderKey) => GetDeckLeaderInfo(leaderKey)?.leader;

    public DeckEntry? GetDeckLeaderInfo(int leaderKey) => Entry(entry => entry.leader.info.key == leaderKey);

    public DeckEntry? GetDeckLeaderInfo(ulong uid) => Entry(entry => entry.leader.info.uid == uid);

    /// <summary>The role of a warden; none for other characters.</summary>
    public znActorComponent? GetLeader(int key) =>
        actorList.Find(actor => actor && actor.character.info.key == key) is { actorType: znCharacterType.WardenLeader } leader ? leader : null;

    /// <summary>Lets a foe of the stage appear, if the server knows of him.</summary>
    public znCharacter? SpawnCharacterByStage(znDataInfoSpawnData spawn, Node place, int addLevel)
    {
        // A foe without a figure does not appear, because he could not be seen.
        if (Need<znDataInfoCharacter>(spawn.characterKey) is not { } row || !App.Current.Assets.Has(row.model)) return null;
        if (Player.stageMobInfo.GetMobInfoFromLoad(spawn.characterKey) is not { } mob) return null;
        var info = new znCharacterInfo();
        info.SetData(new() { key = spawn.characterKey, level = spawn.level + addLevel }, mob.uid, mob.setAttribute, spawn);
        var foe = znCharacterManager.Instance.SpawnCharacter(info, place.WorldPosition, Quaternion.Identity);
        // Foes wear the colours of the region, if they have a skin for it. The skin is named like the region's icon.
        if (Player.battleInfo.GetStage()?.GetMapRegion(Player.battleInfo.sector) is { } region) foe.figure.Skin = region.icon.Replace("Region_", "", StringComparison.Ordinal);
        return foe;
    }

    protected override void CBSpawnCharacter(znCharacter character)
    {
        base.CBSpawnCharacter(character);
        damageRecordManager.AddCharacter(character.info);
        // Foes look at the approaching watch.
        if (character.info.data.teamType == znTeamType.Enemy) character.RotationToTarget(-Vector3.UnitX, true);
    }

    /// <summary>Lets the deck take its places: the captain, his wardens before him, and those who follow each.</summary>
    void ResetWardens()
    {
        deckInfo.Clear();
        if (Player.GetBattleDeckInfo() is not { } deck) return;
        var places = znGameUtil.GetLeaderFormation(deck.formation, Vector3.UnitX, znStageManager.Instance.comStage!.curSector!.startPoint.WorldPosition);
        // Wardens in front cast first, however late they joined the line.
        foreach (var slot in deck.deckList.OrderBy(static slot => slot.index))
        {
            if (slot.key == 0 || slot.index < 0 || slot.index >= places.Count || SpawnActor(slot.key, slot.uid, places[slot.index], 0) is not { } leader) continue;
            autoManger.SetActor(leader);
            deckInfo.Add(new(leader, SpawnMembers(leader)));
        }
        autoManger.Run();
    }

    List<znCharacter>? SpawnMembers(znCharacter leader)
    {
        if (Player.GetLeaderDeckInfo(leader.info.key) is not { count: > 0 } deck) return null;
        var members = new List<znCharacter>();
        foreach (var member in deck.members)
        {
            var offset = member.pos;
            znGameUtil.GetMemberFormation(Vector3.UnitX, ref offset);
            if (member.key == 0 || SpawnActor(member.key, member.uid, leader.position + offset, 1) is not { } follower) continue;
            follower.info.ChangeAttribute(leader.info.attribute);
            members.Add(follower);
        }
        return members;
    }

    /// <param name="statRatio">Strength of a follower as a share of his leader's; 0 without a leader.</param>
    znCharacter? SpawnActor(int key, ulong uid, Vector3 position, float statRatio)
    {
        if (Player.GetcharacterInfoInstance(key, uid, statRatio) is not { } info)
        {
            Log.Error($"There is no character {key} for the battle");
            return null;
        }
        var isCaptain = key == Player.pcInfo.key;
        if (isCaptain && Player.battleInfo.IsBattleTutorial()) LendSkills(info);
        var actor = znCharacterManager.Instance.SpawnCharacter(info, position, Quaternion.Identity);
        if (isCaptain)
        {
            pc = actor.comActor;
            Player.pcInfo.SetOwner(actor);
            SetLight(actor, info.data.charStat!.searchDistance);
        }
        else if (info.data.characterType == znCharacterType.WardenLeader) SetLight(actor, WardenLight);
        actorList.Add(actor.comActor!);
        return actor;
    }

    /// <summary>Gives an actor a light where it is dark.</summary>
    static void SetLight(znCharacter parent, float radius)
    {
        if (znStageManager.Instance.comStage?.pointLight is not { } light) return;
        var copy = light.Node.Clone(parent.Node).Get<PointLight>()!;
        (copy.Node.Position, copy.Node.DrawOrder, copy.Node.Active) = (Vector3.Zero, znIndicator.Layer, true);
        (copy.InnerRadius, copy.OuterRadius) = (radius * 0.7f, radius);
    }

    /// <summary>Where lamps are the only light, all but the captain stand in the dusk.</summary>
    static void ChangeShader()
    {
        if (!znGameUtil.IsChangeURPShader()) return;
        foreach (var actor in znCharacterManager.Instance.characterList)
            if (actor.info.data.characterType != znCharacterType.Player) actor.ChangeLightShader();
    }

    /// <summary>In the first battle the captain casts what he will learn much later. The skills are the battle's own: those of the player stay as they are.</summary>
    static void LendSkills(znCharacterInfo captain)
    {
        captain.skillInfoList.RemoveAll(slot => slot.uiSlotIndex >= 0);
        foreach (var (slot, key) in otherDataList.battleTutorialMainSkillInfo)
            if (znSkillInfo.Create(key, 1) is { } skill)
            {
                var lent = znSkillSlot.Create(skill, captain.skillInfoList.Count + 1, false);
                lent.uiSlotIndex = slot - 1;
                captain.skillInfoList.Add(lent);
            }
    }

    DeckEntry? Entry(Predicate<DeckEntry> test) => deckInfo.FindIndex(test) is >= 0 and var index ? deckInfo[index] : null;
}
