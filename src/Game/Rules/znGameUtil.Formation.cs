namespace Wardens.Game;

public static partial class znGameUtil
{
    /// <summary>Turns a position that was laid out for characters who face right, so that it suits another direction; returns the rotation.</summary>
    public static Quaternion GetRotationPosAxis(ref Vector3 pos, Vector3 direction, Vector3 axis)
    {
        var length = direction.Length();
        var angle = length < 1e-15f ? 0 : MathF.Acos(Math.Clamp(direction.X / length, -1, 1));
        var turn = Quaternion.CreateFromAxisAngle(axis, direction.Y < 0 ? -angle : angle);
        pos = Vector3.Transform(pos, turn);
        return turn;
    }

    /// <summary>Mirrors a place for those who face left.</summary>
    public static Quaternion GetApplyRotationPos(ref Vector3 pos, Vector3 direction) =>
        GetRotationPosAxis(ref pos, direction, Vector3.UnitY);

    /// <summary>Turns a place of a formation on the ground.</summary>
    public static void GetMemberFormation(Vector3 direction, ref Vector3 pos) => GetRotationPosAxis(ref pos, direction, Vector3.UnitZ);

    /// <summary>Appends the places of a formation, turned to a direction: those of the nodes in its layout.</summary>
    public static void GetBattleFormation(Vector3 direction, string name, List<Vector3> places)
    {
        foreach (var slot in App.Current.Assets.LoadNow<Node>(name)?.Children ?? [])
        {
            var pos = slot.Position;
            GetMemberFormation(direction, ref pos);
            places.Add(pos);
        }
    }

    /// <summary>Where the captain and his wardens stand, he first.</summary>
    public static List<Vector3> GetLeaderFormation(znFormationType type, Vector3 direction, Vector3 mainPos)
    {
        var places = new List<Vector3> { Vector3.Zero };
        GetBattleFormation(direction, $"LeaderFormation{(int)type}", places);
        return places.ConvertAll(pos => pos + mainPos);
    }

    /// <summary>Adds to a leader's position the offset of one of his followers.</summary>
    public static void GetMemberFormationPos(int leaderKey, ulong memberUid, Vector3 direction, ref Vector3 pos)
    {
        if (Player.GetLeaderDeckInfo(leaderKey) is not { } deck) return;
        if (deck.members.Find(member => member.key != 0 && member.uid == memberUid) is not { } member)
        {
            znErrorLog.Print(true, znErrorLog.ERROR_MEMBER_FORMATION, "Get member Error!");
            return;
        }
        var offset = member.pos;
        GetMemberFormation(direction, ref offset);
        pos += offset;
    }

    /// <summary>True when a wall is in the way.</summary>
    public static bool CheckCollisionWall(Vector3 pos, Vector3 direction) =>
        App.Current.Colliders.Along(pos, direction, GetLayer(znLayerType.Wall)).Count > 0;

    /// <summary>How far an actor looks for enemies. In automatic battle the player's side sees everything.</summary>
    public static float GetSearchDistance(znCharacterInfo info)
    {
        if (Player.battleInfo.GetStage() is not { } stage) return 100;
        var isAlly = info.data.teamType == znTeamType.Ally;
        return isAlly && Player.isAutoBattle ? 1000
            : isAlly && stage.type == znE_STAGE_TYPE.Contents_Skill ? 20
            : info.data.charStat!.searchDistance;
    }

    /// <summary>One kind of dungeon sends its monsters in another order each time.</summary>
    public static void SpawnGroupIndexSuffle(znDataInfoStage stage, List<int> groups)
    {
        if (stage.type == znE_STAGE_TYPE.Contents_Warden) Shuffle(groups);
    }

    /// <summary>How many wardens fit into a deck.</summary>
    public static int GetDeckCount() => otherData.battleDeckLeaderMax;

    public static int GetBattleDeckCount(znCharacterInfoParam info) => info.count;

    /// <summary>True for objects, which only stand there.</summary>
    public static bool IsStaticObject(znDataInfoCharacter data) => data.tribeType == znTribeType.Building
        || data.characterType is znCharacterType.SceneProp or znCharacterType.Object or znCharacterType.Contents_Arsenal
            or znCharacterType.Contents_Camp or znCharacterType.Contents_Tree;

    /// <summary>True for those who flinch when they are hit.</summary>
    public static bool IsReactionObject(znDataInfoCharacter data) =>
        !IsStaticObject(data) && data.characterType is not (znCharacterType.Contents_RuneBoss or znCharacterType.Boss);

    /// <summary>True for those who can be pushed away.</summary>
    public static bool IsPushingTarget(znCharacterInfo? info) =>
        info?.owner?.IsState(znCharacterState.Rotation) == true && IsReactionObject(info.data);

    /// <summary>True in the one kind of stage that is lit by lamps.</summary>
    public static bool IsChangeURPShader() => Player.battleInfo.GetStage()?.type == znE_STAGE_TYPE.Contents_Warden;

    /// <summary>Marks an actor on the small map; enemies are small dots.</summary>
    public static void SetMinimapIcon(znCharacterInfo info, Image image)
    {
        var icon = MinimapIcons.GetValueOrDefault(info.data.characterType);
        if (icon is null) image.Node.Scale = new(0.2f, 0.2f, image.Node.Scale.Z);
        RulesHost.Now.SetImage("BattleAtlas", $"Ui_Skin_Icon_Navi_{icon ?? "Enemy"}", image);
    }

    static readonly Dictionary<znCharacterType, string> MinimapIcons = new()
    {
        [znCharacterType.WardenLeader] = "Captain", [znCharacterType.Boss] = "Boss", [znCharacterType.Contents_Arsenal] = "Armory",
        [znCharacterType.Contents_Camp] = "Camp", [znCharacterType.Contents_Tree] = "Tree",
    };
}
