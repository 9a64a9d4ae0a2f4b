namespace Wardens.Game;

public sealed partial class znBattleScene
{
    /// <summary>Calls somebody, with those who follow him, or everybody to the captain.</summary>
    public void BattleOrder(znCharacter commander, znBattleOrderType type)
    {
    }

    /// <summary>Sends somebody, or with Call_All everybody, to a place, where they face that way; false when nobody can stand there.</summary>
    public bool BattleOrder(int key, ulong uid, znBattleOrderType type, Vector3 direction, Vector3 point) => false;

    /// <summary>Casts a skill, with its cut-in if it has one.</summary>
    /// <param name="isAuto">The player has not pressed anything.</param>
    public void RunSkill(znCharacter? actor, znSkill? skill, bool isAuto)
    {
    }

    /// <summary>Lets so many things hop out of somebody, who may be gone by then.</summary>
    public void NewDropItem(znCharacter actor, string icon, int count)
    {
    }

    public void RemoveDropItem(znBattleDropItem item) => dropItem.Remove(item);

    /// <summary>Follows somebody; the captain without a name.</summary>
    public znGameCamera? ChangeCameraTarget(znCharacter? actor) => null;

    /// <summary>Glides from one speaker to the next.</summary>
    public void ChangeDialogCameraTarget(znCharacter? start, znCharacter? end)
    {
    }
}
