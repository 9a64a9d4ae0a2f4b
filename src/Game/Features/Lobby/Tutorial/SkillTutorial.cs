/*
 * Guides the player through the skill page of the character panel in two lessons, one for spare
 * skills and one for a fixed skill key. IsNeeded checks the player's skills, and AddSteps lists
 * the presses in order. Cells are passed as delegates, so each is looked up when its step asks for
 * it.
 */
namespace Wardens.Game;

/// <summary>A lesson about the captain's skills.</summary>
public abstract class SkillTutorial : znTutorial
{
    /// <summary>
    /// Null while another panel is open or the tab holds no skill panel.
    /// </summary>
    protected static Node? CellOf(int key) => (Ui.CurPanel<znUICharacterPanel>()?.GetPanel((int)znCharacterTab.Skill) as znUISkillPanel)?.GetSkillGridItem(key);
}

/// <summary>Shows how to equip skills, until the captain has two.</summary>
public sealed class znTutorial_EquipSkill : SkillTutorial
{
    const int Wanted = 2;

    protected override bool IsNeeded => FindSpareSkill() is not null;

    protected override void AddSteps()
    {
        Press("MoveMain", "BtnCharacter");
        Press("MoveTap", "BtnSkill");
        Press("SkillItem", static () => CellOf(FindSpareSkill()!.key), needs: static () => FindSpareSkill() is not null);
        Press("BtnEquip", "BtnEquip", () =>
        {
            // With one active slot and a spare skill left, 1 >= 2 fails, so only the popup closes
            // and the second round follows.
            if (FindSpareSkill() is null || Player.pcInfo.skillInfoList.Count(static slot => slot.isActive) >= Wanted) End();
            else Ui.ClosePopup();
        });
        Press("SecondItem", static () => CellOf(FindSpareSkill()!.key), needs: static () => FindSpareSkill() is not null);
        Press("BtnEquipSecond", "BtnEquip", End);
    }

    /// <summary>
    /// Spare means active, at least level 1 and not equipped; null if none is left.
    /// </summary>
    static znSkillInfo? FindSpareSkill() => Player.skillInfoList.Find(skill => skill is { isActive: true, level: > 0 } && !Player.isEquipSkill(skill.key));
}

/// <summary>Shows how to equip the skill that the game gives the captain, unless he has it equipped.</summary>
public sealed class znTutorial_MainSkill : SkillTutorial
{
    protected override bool IsNeeded => !Player.pcInfo.skillInfoList.Exists(static slot => slot.data._key == otherData.tutorialLearnMainSkillKey);

    protected override void AddSteps()
    {
        Press("TutoMove", "BtnCharacter");
        Press("OnClickSkillTap", "BtnSkill");
        Press("OnClickSkillItem", static () => CellOf(otherData.tutorialLearnMainSkillKey));
        Explain("OnClickSkillLearn", "SkillDesc");
        Press("OnClickSkillEquip", "BtnEquip");
        Finish("TutoEnd");
    }
}
