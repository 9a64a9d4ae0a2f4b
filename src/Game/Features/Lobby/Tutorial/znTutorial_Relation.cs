namespace Wardens.Game;

/// <summary>Who knows whom, and what it gives to everybody.</summary>
public sealed class znTutorial_Relation : znTutorial
{
    protected override void AddSteps()
    {
        PressInMenu("OnClickRelationEnter", "BtnRelation");
        Press("OnClickRelationActive", "BtnActive", needs: static () => Player.relation.Exists(znRelationAlarmCheck.CheckAvailable));
        Finish("TutoEnd");
    }
}
