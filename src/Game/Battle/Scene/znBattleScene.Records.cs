namespace Wardens.Game;

public sealed partial class znBattleScene
{
    /// <summary>What a leader of the deck and those who follow him have done.</summary>
    public znDamageRecord GetDamageRecord(int leaderKey) => GetDeckLeaderInfo(leaderKey) is { } entry ? damageRecordManager.GetDamageRecord(entry) : new();

    public znDamageRecord GetTotalRecord() => damageRecordManager.GetTotalRecord();

    public znDamageRecord GetHighestRecord() => damageRecordManager.GetHighestRecord(deckInfo);

    /// <summary>The leader who has done most; 0 if there is none.</summary>
    /// <param name="checkIllust">Only those who have an illustration for it.</param>
    public int GetBattleBestDamageCharacterKey(bool checkIllust) =>
        damageRecordManager.GetBattleBestDamageCharacterKey(deckInfo.Where(entry => !checkIllust || znDataInfoIllustGroup.CheckBattleIllust(entry.leader.info.key)));

    protected override void CBOnDamage(znCharacter character, znDamageInfo damage)
    {
        base.CBOnDamage(character, damage);
        var striker = znCharacterManager.Instance.GetCharacter(damage.ownerUID);
        // The arrow of an archer who is gone by now is ignored here.
        if (show && damage.damage > 0 && striker is not null) show.BlowLands(striker);
        // What summons deal and take counts for their summoner. After the end nothing counts any more.
        if (!_isEnding) damageRecordManager.AddRecord(damage, Caller(striker), Caller(character)?.info);
    }

    static znCharacter? Caller(znCharacter? actor) => actor?.comActor is znSummonComponent { summoner: { } summoner } && summoner ? summoner : actor;
}
