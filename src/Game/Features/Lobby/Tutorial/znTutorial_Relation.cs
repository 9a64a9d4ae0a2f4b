namespace Wardens.Game;

/// <summary>Shows how to activate a relation between wardens.</summary>
public sealed class znTutorial_Relation : znTutorial
{
    protected override void AddSteps()
    {
        PressInMenu("OnClickRelationEnter", "BtnRelation");
        Press("OnClickRelationActive", "BtnActive", needs: static () => Player.relation.Exists(znRelationAlarmCheck.CheckAvailable));
        Finish("TutoEnd");
    }
}
