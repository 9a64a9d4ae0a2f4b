namespace Wardens.Game;

/// <summary>The camp behind the lobby, where the watch spends the evening.</summary>
public sealed class LobbyCamp : Component
{
    /// <summary>Seconds between two remarks in the camp.</summary>
    const float ShortestSilence = 6, LongestSilence = 14;

    /// <summary>People are larger here than in a fight.</summary>
    const float Size = 1.18f;

    const float HeadWidth = 1.4f;

    /// <summary>The lower edge of the ground, and the part of the window's height that the menu takes up below it.</summary>
    const float Floor = -4.07f, Menu = 116 / 720f;

    const int Fire = 10000, TollChest = 10001;

    [Child] Place Place;
    [Child("Fire")] Node _fire;
    [Child("TollChest")] Node _tollChest;

    readonly List<LobbyGuest> _guests = [];
    List<Node> _spots = [];
    znCharacter? _lobbyFire, _lobbyGate;
    LobbyGuest? _speaker;
    float _view;

    public IReadOnlyList<LobbyGuest> Guests => _guests;

    /// <summary>The fire, into which loot flies.</summary>
    public znCharacter lobbyFire => _lobbyFire!;

    static znCharacterManager Actors => znCharacterManager.Instance;

    /// <summary>Shows these characters in the camp, the first one by the fire. Those who are already here stay where they are.</summary>
    public void Show(IReadOnlyList<znCharacterInfo> watch)
    {
        foreach (var gone in _guests.FindAll(guest => !watch.Any(info => info.key == guest.character.info.key)))
        {
            _guests.Remove(gone);
            Actors.Remove(gone.character, 0);
        }
        foreach (var info in watch)
            if (!_guests.Exists(guest => guest.character.info.key == info.key)) Add(info);
    }

    /// <summary>The chest shows how much of the toll has gathered, from 0 to 1; it stays shut before there is any.</summary>
    public void ShowToll(float? rate)
    {
        var full = rate is { } part ? $"Lobby_Gate_Gold_{Math.Clamp((int)MathF.Ceiling(part * 5), 1, 5) * 20}" : "Lobby_GateIdle";
        if (_lobbyGate) _lobbyGate.comAI.ChangeAI(znAIChangeType.Clear, full);
    }

    /// <summary>Lets a guest appear in the camp.</summary>
    public znCharacter Spawn(znCharacterInfo info, Vector3 place, znCharacterState state, float size, string aiChart = "LobbyAI")
    {
        var actor = Actors.CreateCharacter(info, place, Quaternion.Identity, aiChart, state);
        actor.Node.Scale *= size;
        if (App.Current.Navigation.Ready) actor.LoadPostProcess();
        return actor;
    }

    /// <summary>Turns all wardens near a speaker to him.</summary>
    internal void Turn(LobbyGuest speaker)
    {
        _speaker = speaker;
        foreach (var guest in _guests) guest.Listen(speaker);
    }

    /// <summary>Height that the heads around a speaker reach, including his own.</summary>
    internal float GetHeadHeightAround(LobbyGuest speaker, float reach) => _guests
        .Where(guest => Math.Abs(guest.HeadPosition.X - speaker.HeadPosition.X) < reach + HeadWidth / 2)
        .Max(guest => guest.HeadPosition.Y);

    /// <summary>A place that is free, and to which no warden is on the way.</summary>
    /// <param name="any">Chooses at random instead of taking the first.</param>
    internal Node? FreeSpot(bool any = false)
    {
        var free = 0;
        Node? chosen = null;
        foreach (var spot in _spots)
            if (!IsTaken(spot) && (!any || DataHost.Now.CosmeticRandom.Next(++free) == 0))
            {
                chosen = spot;
                if (!any) break;
            }
        return chosen;
    }

    protected override void Created()
    {
        // The captain takes the first standing place. The seats by the fire are next.
        var stands = Place.Spots("stand").ToList();
        _spots = [.. stands.Take(1), .. Place.Spots("sit"), .. stands.Skip(1)];
        _lobbyFire = Put(Fire, _fire);
        _lobbyGate = Put(TollChest, _tollChest);
    }

    protected override void Started()
    {
        App.Current.Navigation.Build();
        Run(C_Ground());
        Run(C_Talk());
    }

    /// <summary>A wide window sees less of the height. There it looks down, so that no warden stands behind the menu.</summary>
    protected override void LateUpdate()
    {
        if (!znGameCamera.camera || znGameCamera.camera.Size == _view) return;
        _view = znGameCamera.camera.Size;
        var eye = znGameCamera.camera.Node;
        eye.WorldPosition = eye.WorldPosition with { Y = Math.Min(0, Floor + _view * (1 - 2 * Menu)) };
    }

    static znCharacter Put(int key, Node place) => Actors.CreateCharacter(znGameUtil.CreateCharacterInfo(key, 1, 0), place.WorldPosition, Quaternion.Identity);

    void Add(znCharacterInfo info)
    {
        var isCaptain = info.data.characterType == znCharacterType.Player;
        var actor = Spawn(info, Place.Node.WorldPosition, znCharacterState.Invincible | znCharacterState.DisableSkill, Size, isCaptain ? "LobbyAI_PC" : "LobbyAI");
        var guest = actor.Node.Add<LobbyGuest>();
        var spot = FreeSpot();
        _guests.Add(guest);
        guest.Begin(this, spot);
    }

    bool IsTaken(Node spot)
    {
        foreach (var guest in _guests)
            if (ReferenceEquals(guest.Spot, spot)) return true;
        return false;
    }

    /// <summary>No warden sets out before the ground is known.</summary>
    IEnumerator<Wait> C_Ground()
    {
        yield return Wait.Until(static () => App.Current.Navigation.Ready);
        foreach (var guest in _guests) guest.character.LoadPostProcess();
    }

    /// <summary>Lets a character speak now and then, but none twice in a row if there are others.</summary>
    IEnumerator<Wait> C_Talk()
    {
        while (true)
        {
            yield return Wait.Seconds(float.Lerp(ShortestSilence, LongestSilence, DataHost.Now.CosmeticRandom.NextSingle()));
            var others = _guests.Count > 1 ? _guests.FindAll(guest => guest != _speaker) : _guests;
            if (others.Count == 0) continue;
            var next = others[DataHost.Now.CosmeticRandom.Next(others.Count)];
            if (next is { IsSettled: true, IsBehindMenu: false }) next.Speak();
        }
    }
}
