namespace Wardens.Game;

/// <summary>An effect as the scripts describe it: what is played, and where on an actor.</summary>
public sealed class znEffectData
{
    static readonly Dictionary<string, Action<znEffectData, znXmlValue>> Setters = new()
    {
        ["Name"] = (data, value) => data.name = value.Text,
        ["Prefab"] = (data, value) => data.effectPrefab = value.Text,
        ["Bone"] = (data, value) => data.bone = value.Text,
        ["KeepAttach"] = (data, value) => data.isKeepAttach = value.Bool,
        ["Offset"] = (data, value) => data.offset = value.Vector3,
        ["AddLayer"] = (data, value) => data.addSortingOrder = value.Int,
        ["BranchKey"] = (data, value) => data.branchKey = value.Int,
    };

    public string name { get; private set; } = "";

    /// <summary>The file in content/effects, or a layout.</summary>
    public string effectPrefab { get; private set; } = "";
    public string bone { get; private set; } = "";

    /// <summary>It moves with whom it plays on.</summary>
    public bool isKeepAttach { get; private set; }
    public int addSortingOrder { get; private set; }
    public Vector3 offset { get; private set; }

    /// <summary>The branch that may put another effect in its place; 0 for none.</summary>
    public int branchKey { get; private set; }

    public static znEffectData Load(znXmlNode element)
    {
        var data = new znEffectData();
        element.Read(data, Setters);
        return data;
    }
}

public enum znEffectBranchType { SpecialWeapon, None }

/// <summary>Puts another effect in place of one while the player has something.</summary>
public sealed class znEffectBranchData
{
    static readonly Dictionary<string, Action<znEffectBranchData, znXmlValue>> Setters = new()
    {
        ["Key"] = (data, value) => data.key = value.Int,
        ["Name"] = (data, value) => data.name = value.Text,
        ["BranchType"] = (data, value) => data.branchType = value.Get<znEffectBranchType>(),
        ["DataKey"] = (data, value) => data.dataKey = value.Int,
    };

    znEffectBranchType branchType = znEffectBranchType.None;
    int dataKey;

    public int key { get; private set; }
    public string name { get; private set; } = "";

    public static znEffectBranchData Load(znXmlNode element)
    {
        var data = new znEffectBranchData();
        element.Read(data, Setters);
        return data;
    }

    /// <summary>True while the character bears a weapon that was made for him.</summary>
    public bool CheckBranch() => branchType == znEffectBranchType.SpecialWeapon && znGameInfo.Instance.GetCharacterInfo(dataKey)?.param.specialWeaponInfo.key is > 0 and var weapon
        && Find<znDataInfoSpecialWeapon>(weapon) is { ownerKey: > 0 };
}
