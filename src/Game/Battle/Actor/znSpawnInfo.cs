namespace Wardens.Game;

/// <summary>Who is to appear where.</summary>
public sealed class znSpawnInfo
{
    public int key;
    public int level;
    public ulong uid;
    public Vector3 pos;
    public Quaternion rot = Quaternion.Identity;
    public bool isSummon;

    /// <summary>The attribute to force on him; Count leaves him his own.</summary>
    public znAttributeType setAttribute = znAttributeType.Count;
}
