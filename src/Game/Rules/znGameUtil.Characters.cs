namespace Wardens.Game;

public static partial class znGameUtil
{
    public static string GetLeaderStoneIcon(int key) => Row<znDataInfoCharacter>(key) is { } leader ? $"{leader.iconSmall}_SoulStone" : "";

    public static string GetLeaderStoneName(int key) => Row<znDataInfoCharacter>(key)?.GetName() ?? "";
}
