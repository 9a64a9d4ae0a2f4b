namespace Wardens.Game;

/// <summary>What waits at a stage: who leads them, how strong they are together, and what there is to win.</summary>
/// <remarks>Each layout shows as much of it as there is room for.</remarks>
public sealed class StageInfo : Widget
{
    [Child] Text? TextBossName;
    [Child] Image? IconClass, IconAttr;
    [Child] znUIMobViewer? MobViewer;
    [Child] Text? TextRecommandCombatValue, TextCurrCombatValue;
    [Child("ListView")] znUIStageRewardListView? Sum;
    [Child] znUIContentsRewardList? Rewards;
    [Child] znUIContentsSkillInfoListView? SkillInfoListView;
    [Child] znUIListView<znUIContentsInfoEnemyItem>? EnemyListView;

    readonly List<znSpawnCharacter> _mobList = [];
    Color _enough;

    /// <summary>The foes that the watch meets there.</summary>
    public IReadOnlyList<znSpawnCharacter> Mobs => _mobList;

    /// <summary>Shows the foes, the power and the rewards of a sector.</summary>
    /// <param name="more">A further reward, which does not come from the sector.</param>
    public void SetData(znDataInfoStage stage, znDataInfoSector sector, RewardLook look = default, znDataInfoReward? more = null)
    {
        SetMobInfo(sector);
        SetCombat(sector);
        if (more is null) Rewards?.SetData(stage, sector.index, look);
        else Rewards?.SetData(stage, sector.index, look, more);
        if (Sum) SetRewardInfo(stage, sector.index);
        // Other stages only show who the foes are, since their skills need no preparation.
        var hasSkills = stage.type is znE_STAGE_TYPE.Contents_Rune or znE_STAGE_TYPE.Contents_LavaGolem;
        SkillInfoListView?.SetData(hasSkills ? _mobList : []);
        var kinds = _mobList.DistinctBy(mob => mob.key).ToList();
        // A single kind of foe is already shown as the boss.
        EnemyListView?.Fill(hasSkills || kinds.Count < 2 ? [] : kinds, static (item, mob) => item.SetData(mob.key, mob.level));
    }

    public void Clear()
    {
        _mobList.Clear();
        MobViewer?.Clear();
    }

    protected override void Created() => _enough = TextCurrCombatValue?.Color ?? default;

    protected override void Deactivated() => Clear();

    void SetMobInfo(znDataInfoSector sector)
    {
        Clear();
        var boss = sector.GetSpawnCharacterKeyListAndBossKey(_mobList, contents: false);
        var row = boss is { key: var key } ? Find<znDataInfoCharacter>(key) : null;
        if (boss is { } shown) MobViewer?.SetData(new(shown.key, shown.level, shown.count));
        if (TextBossName) TextBossName.Value = row?.GetName() ?? "";
        if (row is null)
        {
            foreach (var icon in new[] { IconClass, IconAttr })
                if (icon) znAddressables.HideImage(icon);
            return;
        }
        if (IconClass) znGameUtil.SetClassType(row.classType, IconClass);
        if (IconAttr) znGameUtil.SetAttribute(sector.AttributeOf(boss!.Value.attribute), IconAttr);
    }

    void SetCombat(znDataInfoSector sector)
    {
        double needed = znGameUtil.GetRecommandCombat(sector), own = Math.Truncate(Player.GetBattleDeckInfo()?.GetTotalCombat() ?? 0);
        if (TextRecommandCombatValue) TextRecommandCombatValue.Value = znGameText.GetCommaString(needed);
        if (TextCurrCombatValue) (TextCurrCombatValue.Value, TextCurrCombatValue.Color) = (znGameText.GetCommaString(own), needed > own ? Color.White : _enough);
    }

    void SetRewardInfo(znDataInfoStage stage, int index)
    {
        var rewards = new List<znRewardInfoParam>();
        znGameUtil.GetRewardInfoParam(stage, index, rewards);
        Sum!.SetData(rewards.Count > 1 ? znGameUtil.CollectReward(rewards) : rewards);
    }
}

/// <summary>The live figure of a foe, with its level.</summary>
public sealed class znUIMobViewer : Widget
{
    [Child] Standee Viewer;
    [Child] Text? Level;

    /// <summary>The character who is shown; 0 for none.</summary>
    public int key { get; private set; }

    public void SetData(znSpawnCharacter mob)
    {
        key = mob.key;
        Viewer.Show(znGameUtil.CreateCharacterInfo(mob.key, mob.level, 0));
        if (Level) Level.Value = znGameText.GetLevelString(mob.level);
    }

    public void Clear()
    {
        key = 0;
        Viewer.Show(null);
        if (Level) Level.Value = "";
    }

    /// <summary>His combat power; 0 if none is shown.</summary>
    public int GetCombat() => (int)(Viewer.info?.combat ?? 0);
}

/// <summary>One of those who wait at a step, and his level.</summary>
public sealed class znUIContentsInfoEnemyItem : Widget
{
    [Child] Image Icon;
    [Child] Text TextLevel;

    public void SetData(int key, int level)
    {
        if (Find<znDataInfoCharacter>(key) is { } row) znAddressables.LoadImage("CharacterIconAtlas", row.icon, Icon);
        TextLevel.Value = znGameText.GetLevelString(level);
    }
}

/// <summary>Rewards side by side.</summary>
public sealed class znUIStageRewardListView : znUIListView<znUIOfflineRewardItem>
{
    public void SetData(IReadOnlyList<znRewardInfoParam> rewards) => Fill(rewards, (item, reward) => item.SetData(reward));
}
