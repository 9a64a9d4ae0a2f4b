namespace Wardens.Game;

/// <summary>Leads to a group of side quests, and explains its list.</summary>
public abstract class SubQuestTutorial(znE_SUBQUEST_GROUP_TYPE type, string enter, string list) : znTutorial
{
    protected override void AddSteps()
    {
        PressInMenu("TutoMove", "BtnSubQuest");
        Press(enter, () => Ui.CurPanel<znUISubQuestPanel>()?.listView.GetItem(type)?.Node.Find("BtnEnter"));
        Explain(list, static () => Ui.CurPanel<znSubQuestUI_DetailPanel>()?.Node.Find("ListView"));
        Finish("TutoEnd");
    }
}

/// <summary>Leads to the side stories.</summary>
public sealed class znTutorial_SubStory() : SubQuestTutorial(znE_SUBQUEST_GROUP_TYPE.SubStory_1, "OnClickSubStory", "HighlightSubStoryList");

/// <summary>Leads to the training quests.</summary>
public sealed class znTutorial_TacticalTraining() : SubQuestTutorial(znE_SUBQUEST_GROUP_TYPE.Manual, "OnClickTacticalTraining", "HighlightTrainingList");

/// <summary>Leads to the quests of the neighbours.</summary>
public sealed class znTutorial_WardenLibrary() : SubQuestTutorial(znE_SUBQUEST_GROUP_TYPE.WardenStory, "OnClickWardenLibrary", "HighlightWardenLibraryList");
