namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>The main character or a warden, also one that the player does not have.</summary>
    public znCharacterInfoParam? GetLeaderInfo(int key) => db_player.info.key == key ? db_player.info : db_leader.GetCharacterInfo(key);

    /// <summary>Saves a character where it belongs.</summary>
    public void SaveLeaderInfo(znCharacterInfoParam character)
    {
        if (character == db_player.info) db_player.SaveInfo();
        else db_leader.Save(character);
    }
}
