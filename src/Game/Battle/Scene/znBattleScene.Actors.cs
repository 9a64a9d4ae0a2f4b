namespace Wardens.Game;

public sealed partial class znBattleScene
{
    /// <summary>Who leads those who follow this one.</summary>
    public znCharacter? GetDeckMember(int memberKey) => deckInfo.Find(entry => entry.members?.Exists(member => member.info.key == memberKey) == true).leader;

    /// <summary>Who follows a leader; none when he leads nobody.</summary>
    public List<znCharacter>? GetDeckMembers(int leaderKey) => GetDeckLeaderInfo(leaderKey)?.members;

    public znCharacter? GetDeckLeader(int leaderKey) => GetDeckLeaderInfo(leaderKey)?.leader;

    public DeckEntry? GetDeckLeaderInfo(int leaderKey) => Entry(entry => entry.leader.info.key == leaderKey);

    public DeckEntry? GetDeckLeaderInfo(ulong uid) => Entry(entry => entry.leader.info.uid == uid);

    /// <summary>The role of a warden; none for anybody else.</summary>
    public znActorComponent? GetLeader(int key) =>
        actorList.Find(actor => actor && actor.character.info.key == key) is { actorType: znCharacterType.WardenLeader } leader ? leader : null;

    /// <summary>Lets a foe of the stage appear, if the server knows of him.</summary>
    public znCharacter? SpawnCharacterByStage(znDataInfoSpawnData spawn, Node place, int addLevel)
    {
        if (Player.stageMobInfo.GetMobInfoFromLoad(spawn.characterKey) is not { } mob) return null;
        var info = new znCharacterInfo();
        info.SetData(new() { key = spawn.characterKey, level = spawn.level + addLevel }, mob.uid, mob.setAttribute, spawn);
        return znCharacterManager.Instance.SpawnCharacter(info, place.WorldPosition, place.Rotation);
    }

    protected override void CBSpawnCharacter(znCharacter character)
    {
        base.CBSpawnCharacter(character);
        damageRecordManager.AddCharacter(character.info);
    }

    /// <summary>Lets the deck take its places in full health.</summary>
    void ResetWardens()
    {
    }

    DeckEntry? Entry(Predicate<DeckEntry> test) => deckInfo.FindIndex(test) is >= 0 and var index ? deckInfo[index] : null;
}
