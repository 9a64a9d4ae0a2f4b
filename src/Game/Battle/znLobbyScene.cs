/*
 * Fills the lobby yard with one puppet per character and lets a tapped warden speak. Started
 * builds the navigation and runs C_Start, which opens the interface, waits for the navigation and
 * then spawns. SpawnCharacter empties the yard and refills it from GetLobbyCharacterList, which
 * also sets isDeckCharacters; AddCharacter and RemoveCharacter use that flag to choose between
 * changing one puppet and rebuilding. A rebuild reads the profile, so a changed choice must be
 * stored there before either is called.
 */
namespace Wardens.Game;

/// <summary>The yard behind the lobby, where the player's wardens pass the evening.</summary>
public sealed class znLobbyScene : znSceneBase
{
    /// <summary>
    /// Keyed by character key. Characters that Come turns away have no entry, so Count can be
    /// smaller than the chosen list.
    /// </summary>
    readonly Dictionary<int, LobbyPuppet> _lobbyCharacterDic = [];

    [Child] Rect Bound;
    [Child] Place Place;

    /// <summary>The first deck stands there, because the player has not chosen anybody.</summary>
    public bool isDeckCharacters { get; private set; }

    /// <summary>Those whom the player chose for his profile, or else his first deck.</summary>
    public List<znCharacterInfo> GetLobbyCharacterList()
    {
        var player = znGameInfo.Instance;
        var profile = player.profileLeaders;
        isDeckCharacters = profile.HeadKey == 0 && profile.infoList.Count == 0;
        // A missing first deck gives an empty list. The head comes first; with HeadKey 0 and
        // others chosen, the 0 is dropped by the filter below.
        var keys = isDeckCharacters ? player.GetBattleDeckInfo(0)?.deckList.Select(place => place.key) ?? [] : profile.infoList.Prepend(profile.HeadKey);
        return keys.Where(key => key > 0).Select(player.GetCharacterInfo).OfType<znCharacterInfo>().ToList();
    }

    /// <summary>Lets somebody come to the yard whom the player has just chosen.</summary>
    public void AddCharacter(int key)
    {
        // The deck only fills in for a choice, so the first choice replaces all of it.
        if (isDeckCharacters) SpawnCharacter();
        else if (!_lobbyCharacterDic.ContainsKey(key) && znGameInfo.Instance.GetCharacterInfo(key) is { } info) Come(info);
    }

    public void RemoveCharacter(int key)
    {
        if (_lobbyCharacterDic.Remove(key, out var puppet)) puppet.Node.Destroy(0.1f);
        // From two puppets, removing one leaves 1 and rebuilds from the profile; if that is now
        // empty, the deck returns.
        if (_lobbyCharacterDic.Count <= 1 && !isDeckCharacters) SpawnCharacter();
    }

    /// <summary>Somebody says what is on his mind.</summary>
    public void SetSpeech(LobbyPuppet character)
    {
        if (znGameTipTable.Instance.GetData(character.key) is { Length: > 0 } tip) znSpeechBubbleManager.Instance.SetData(character, tip, znSpeechBubbleType.Normal, isGameText: false);
    }

    protected override void Started()
    {
        App.Current.Navigation.Build();
        Run(C_Start());
    }

    protected override void Update()
    {
        var input = App.Current.Input;
        if (!input.WasReleased || input.OverUi || !znGameCamera.camera) return;
        var at = znGameCamera.camera.ToWorld(input.Position);
        // Where puppets overlap, the one with the lowest Y answers; with none under the pointer
        // MinBy gives null.
        var tapped = _lobbyCharacterDic.Values.Where(puppet => puppet.isWarden && puppet.Covers(at)).MinBy(puppet => puppet.Node.WorldPosition.Y);
        if (!tapped) return;
        SetSpeech(tapped);
        znSoundManager.Instance.Play("ButtonSound");
    }

    IEnumerator<Wait> C_Start()
    {
        var ui = znUIManager.Instance;
        ui.CreateSceneUI("UILobby");
        ui.OpenReserved();
        znSoundManager.Instance.PlayBGM("LobbyBGM");
        yield return Wait.Until(() => App.Current.Navigation.Ready);
        SpawnCharacter();
    }

    void SpawnCharacter()
    {
        foreach (var puppet in _lobbyCharacterDic.Values) puppet.Node.Destroy();
        _lobbyCharacterDic.Clear();
        foreach (var info in GetLobbyCharacterList()) Come(info);
    }

    void Come(znCharacterInfo info)
    {
        // Characters of type Player always come, others only while active.
        if (info.data.characterType != znCharacterType.Player && !info.isActive) return;
        var node = new Node(info.data.model, Node);
        _lobbyCharacterDic[info.key] = node.Add<LobbyPuppet>();
        _lobbyCharacterDic[info.key].SetData(info, Bound, Place);
    }
}
