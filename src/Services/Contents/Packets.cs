using MessagePack;

namespace Wardens.Services;

/// <summary>Base of all requests to the contents server. On the wire a record is an array of its fields, bases first.</summary>
[MessagePackObject]
public class PKReqBase
{
    [Key(0)] public string? userUUID { get; set; }
    [Key(1)] public string? userNick { get; set; }
}

/// <summary>Base of all replies and pushes of the contents server.</summary>
[MessagePackObject]
public class PKResBase
{
    [Key(0)] public int Id { get; set; }
    [Key(1)] public ContentsErrorCode errorCode { get; set; }
}

/// <summary>Tells the server who plays; the first packet of every connection.</summary>
[MessagePackObject]
public class PKReqLogin : PKReqBase
{
    [Key(2)] public string? gameID { get; set; }
}

/// <summary>Whether the login was accepted.</summary>
[MessagePackObject]
public class PKResLogin : PKResBase;

/// <summary>Base of the requests about players.</summary>
[MessagePackObject]
public class PKReqUser : PKReqBase;

/// <summary>Base of the replies about players.</summary>
[MessagePackObject]
public class PKResUser : PKResBase;

/// <summary>Asks what another player shows of himself.</summary>
[MessagePackObject]
public class PKReqGetUserInfo : PKReqUser
{
    [Key(2)] public string? targetUserUUID { get; set; }
}

/// <summary>A player's public profile.</summary>
[MessagePackObject]
public class PKResGetUserInfo : PKResUser
{
    [Key(2)] public UserInfoPacket? userInfo { get; set; }
}

/// <summary>Updates the player's own profile and one of its decks.</summary>
[MessagePackObject]
public class PKReqSyncAccount : PKReqUser
{
    [Key(2)] public UserInfoPacket? userInfo { get; set; } = new();
}

/// <summary>Asks for a new name.</summary>
[MessagePackObject]
public class PKReqDuplicateNickName : PKReqUser
{
    [Key(2)] public string? requestNickName { get; set; }
}

/// <summary>Whether the name was free.</summary>
[MessagePackObject]
public class PKResDuplicateNickName : PKResUser
{
    [Key(2)] public string? nickName { get; set; }
}

/// <summary>What a player shows to others.</summary>
[MessagePackObject]
public class UserInfoPacket
{
    [Key(0)] public string? userUUID { get; set; }
    [Key(1)] public string? gameID { get; set; }
    [Key(2)] public string? nick { get; set; }
    [Key(3)] public string? selfIntroduce { get; set; }
    [Key(4)] public int portraitID { get; set; }
    [Key(5)] public int portraitFrameID { get; set; }
    [Key(6)] public int accountLevel { get; set; }

    /// <summary>The characters by kind of deck: 0 the profile's, 1 that of the damage ranking.</summary>
    [Key(7)] public Dictionary<int, List<DeckCharacterPacket>?>? deckDic { get; set; } = [];
}

/// <summary>One character of a shown deck; key 0 is an empty slot.</summary>
[MessagePackObject]
public class DeckCharacterPacket
{
    [Key(0)] public int key { get; set; }
    [Key(1)] public int level { get; set; }
    [Key(2)] public int reinforce { get; set; }
}
