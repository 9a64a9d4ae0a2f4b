/*
 * Takes the search distance from a table entry, first "SkillDungeon", which SetFindData can swap,
 * and keeps the guarded tree out of the usual start of actors.
 */
namespace Wardens.Game;

/// <summary>The player's side guards a tree, and looks for foes only as far away as a search allows.</summary>
public sealed class znTreeBattleProcessor : znBattleProcessor
{
    znFindTargetData? findData;
    znCharacter? tree;

    public override void Init() => findData = znFindTargetTable.Instance.GetData("SkillDungeon");

    public override void SetFindData(string key)
    {
        if (key.Length > 0 && key != findData?.name) findData = znFindTargetTable.Instance.GetData(key);
    }

    public override float GetSearchDistance(znCharacter character)
    {
        var stat = character.info.data.charStat!;
        // Nobody searches less far than he can strike: distance 5 with attackDistance 7 gives 7.
        return findData is null ? stat.searchDistance : Math.Max(findData.distance, stat.attackDistance);
    }

    public override void SpawnCharacter(znCharacter character)
    {
        // The tree skips the base call, so Begin never gives it AI orders; while it is held,
        // further trees start like other actors.
        if (tree || character.info.data.characterType != znCharacterType.Contents_Tree)
        {
            base.SpawnCharacter(character);
            return;
        }
        tree = character;
        tree.AddState(znCharacterState.IgnoreBuff, true);
    }

    public override float GetRenderingDistance() => 100;
}
