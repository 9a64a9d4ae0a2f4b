namespace Wardens.Game;

/// <summary>From the lobby into the rune dungeon.</summary>
public sealed class znTutorial_DungeonRune : znTutorial_Dungeon
{
    protected override znE_CONTENTS_TYPE _type => znE_CONTENTS_TYPE.Rune;
}
