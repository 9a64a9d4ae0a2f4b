namespace Wardens.Game;

/// <summary>What each grade of a dungeon takes and gives.</summary>
public sealed class znUIContentsRankInfoPopup : znUIPopup<ContentsSweep>
{
    [Child] znUIContentsRankInfoListView ListView;
    [Child] Node ConstRewardDescText;
    [Child] Text OpensText;

    public override void SetData()
    {
        if (Find<znDataInfoStage>(Subject.Row.stage) is not { } stage) return;
        ListView.SetData(stage, Subject.Index);
        OpensText.Key = znGameUtil.IsSwapRankIgnore(Subject.Row.type) ? "GT_Rank_Opens_Any" : "GT_Rank_Opens";
        // It tells about a mark that only some dungeons have.
        ConstRewardDescText.Active = otherDataList.GetDungeonConstGoodsTypeInfo(stage.type) is not null;
    }
}

/// <summary>The grades of a kind of stage, one below the other.</summary>
public sealed class znUIContentsRankInfoListView : znUIListView<znUIContentsRankInfoItem>
{
    public void SetData(znDataInfoStage stage, int sector)
    {
        var grades = otherDataList.contentsClearGrade.GetValueOrDefault(stage.type) ?? [];
        // In the gold dungeon, each foe drops the same amount.
        var gold = stage.type == znE_STAGE_TYPE.Contents_Gold && stage.GetSector(sector) is { } found ? Need<znDataInfoRewardGroup>(found.rewardKey)?.GetReward() : null;
        Fill(grades, (item, grade) => item.SetData(grade.grade, znGameUtil.GetConentsRankDesc(stage.type, grade.min, grade.max, grade.value), RewardOf(grade)));

        string RewardOf(znDataContentsClearGrade grade)
        {
            if (gold is not null)
                return grade == grades[^1] ? znGameText.GetText("GT_Dungeon_Gold_Rank_RewardDescLast", Amount(grade.min))
                    : znGameText.GetText("GT_Contents_Gold_Rank_RewardDesc", Amount(grade.min), Amount(grade.max - 1));
            return znGameUtil.IsRandomRewardDungeon(stage.type) ? znGameUtil.GetRandomRewardDesc(stage.type, grade.grade)
                : znGameText.GetText("GT_Content_Rank_RewardDesc", (znE_GRADE)grade.grade);
        }

        string Amount(int foes) => znGameText.GetNumberShort(gold!.count * foes);
    }
}

/// <summary>A grade, how it is reached and what it brings.</summary>
public sealed class znUIContentsRankInfoItem : Component
{
    [Child] Image RankIcon;
    [Child] Text RankText, RewardText;

    public void SetData(int rank, string rankDesc, string rewardDesc)
    {
        znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeIcon(rank), RankIcon);
        (RankText.Value, RewardText.Value) = (rankDesc, rewardDesc);
    }
}
