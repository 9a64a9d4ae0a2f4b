namespace Wardens.Game;

/// <summary>A group of side quests: the way there, and what its list tells.</summary>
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

/// <summary>Stories from beside the road.</summary>
public sealed class znTutorial_SubStory() : SubQuestTutorial(znE_SUBQUEST_GROUP_TYPE.SubStory_1, "OnClickSubStory", "HighlightSubStoryList");

/// <summary>The drills.</summary>
public sealed class znTutorial_TacticalTraining() : SubQuestTutorial(znE_SUBQUEST_GROUP_TYPE.Manual, "OnClickTacticalTraining", "HighlightTrainingList");

/// <summary>What the neighbours want.</summary>
public sealed class znTutorial_WardenLibrary() : SubQuestTutorial(znE_SUBQUEST_GROUP_TYPE.WardenStory, "OnClickWardenLibrary", "HighlightWardenLibraryList");
