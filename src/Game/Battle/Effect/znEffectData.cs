namespace Wardens.Game;

/// <summary>An effect as the scripts describe it: what is played, and where on an actor.</summary>
public sealed class znEffectData(znXmlNode node)
{
    public string name { get; } = node.Get("Name");

    /// <summary>The file in content/effects, or a layout.</summary>
    public string effectPrefab { get; } = node.Get("Prefab");
    public string bone { get; } = node.Get("Bone");

    /// <summary>It moves with the actor that it plays on.</summary>
    public bool isKeepAttach { get; } = node.Get("KeepAttach", false);

    /// <summary>It faces the same way as the actor that it plays on.</summary>
    public bool isTurned { get; } = node.Get("Turned", false);
    public int addSortingOrder { get; } = node.Get("AddLayer", 0);
    public Vector3 offset { get; } = node.Get("Offset", Vector3.Zero);

    /// <summary>The branch that may put another effect in its place; 0 for none.</summary>
    public int branchKey { get; } = node.Get("BranchKey", 0);
}

public enum znEffectBranchType { SpecialWeapon, None }

/// <summary>Replaces an effect while the player has something, such as a special weapon.</summary>
public sealed class znEffectBranchData(znXmlNode node)
{
    readonly znEffectBranchType branchType = node.Get("BranchType", znEffectBranchType.None);
    readonly int dataKey = node.Get("DataKey", 0);

    public int key { get; } = node.Get("Key", 0);
    public string name { get; } = node.Get("Name");

    /// <summary>True while the character bears a weapon that was made for him.</summary>
    public bool CheckBranch() => branchType == znEffectBranchType.SpecialWeapon && Player.GetCharacterInfo(dataKey)?.param.specialWeaponInfo.key is > 0 and var weapon
        && Find<znDataInfoSpecialWeapon>(weapon) is { ownerKey: > 0 };
}
