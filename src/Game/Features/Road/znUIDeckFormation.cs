namespace Wardens.Game;

/// <summary>How the line can stand. So far there is one way.</summary>
public enum znDeckFormationType { Type1 = 1, Count }

/// <summary>Lets the player choose how his line stands.</summary>
public sealed class znUIDeckFormation : znUIPopup
{
    [Child] znUIListView<znUIFormationItem> ListView;

    public override void SetData() =>
        ListView.Fill(Enumerable.Range(1, (int)znDeckFormationType.Count - 1).ToList(), static (item, type) => item.SetData((znDeckFormationType)type));

    [Button("BtnOK"), Button("BtnExit", Optional = true)]
    void Leave() => Close();
}

/// <summary>A way to stand, with the player's own line on its places.</summary>
public sealed class znUIFormationItem : Widget
{
    /// <summary>From the back to the front, as they cover one another; the captain has the place 0.</summary>
    static readonly int[] Places = [4, 2, 0, 3, 1];

    [Child] Image Icon;

    public void SetData(znDeckFormationType type)
    {
        znAddressables.LoadImage("Contents", $"Formation{(int)type}", Icon);
        var line = Player.GetBattleDeckInfo()?.deckList;
        foreach (var (stands, index) in Node.GetAll<Standee>().Zip(Places))
            stands.Show(line?.Find(place => place.index == index) is { } place ? Player.GetCharacterInfo(place.key) : null);
    }
}

/// <summary>A member of the line, to be looked at only.</summary>
public sealed class znUIDeckLeaderItem : znUIWardenInfoItem;

/// <summary>What a member of the line does best. A click explains it.</summary>
public sealed class znUIDeckLeaderSkill : Widget
{
    [Child] Node Info;
    [Child] Image Icon, C_Icon;

    znCharacterInfo? _info;

    public void SetData(znCharacterInfo? info)
    {
        Info.Active = info?.skillInfoList.Count > 0;
        if (!Info.Active) return;
        _info = info;
        znAddressables.LoadImage("SkillIcon", info!.skillInfoList[0].info.data.icon, Icon);
        znAddressables.LoadImage("CharacterIconAtlas", info.data.iconSmall, C_Icon);
    }

    [Button]
    void Click()
    {
        if (_info is not null) Ui.CreatePopup("UISkillDescUI", new WardenSkill(_info.skillInfoList[0].info, _info.reinforce));
    }
}
