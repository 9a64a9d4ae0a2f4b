/*
 * Tests what the player sees of characters and rewards: slots for character views, growth effects,
 * reward cells, the popup that reveals rewards, and pictures that load late. Pictures and figures
 * can arrive in a later step, so a test shows something, steps the game and then reads the nodes.
 * Add places test nodes under the panel root, and Rows supplies real table data. Several tests
 * reuse one view, cell or image on purpose, because remains of its former content are what they
 * look for.
 */
namespace Wardens.Game.Tests;

/// <summary>Views of characters, cells of rewards, and how rewards are revealed.</summary>
public sealed class CellTests : GameTest
{
    const int Captain = 10110001, Warden = 10210001, Member = 10310001, Monster = 10410001;

    static znUICharacterRenderManager Views => znUICharacterRenderManager.Instance;

    [Fact]
    public void Character_views_reuse_the_slot_that_was_free_longest_and_keep_their_level()
    {
        var images = Enumerable.Range(0, 4).Select(_ => Add("image", 100, 120).Add<Image>()).ToList();
        var views = images.Take(3).Select(image => Views.Create(Member, 10, image)).ToList();
        Assert.Equal([1, 2, 3], views.Select(view => view!.posIdx));
        // Two of the views are removed before their figures have loaded.
        znUICharacterRender? second = views[1], first = views[0];
        Views.Remove(ref second);
        Views.Remove(ref first);
        var again = images.Select(image => Views.Create(Member, 20, image)).ToList();
        // Slots 2 and 1 come back in the order in which they were freed, 3 is still in use, and
        // the last two views open 4 and 5.
        Assert.Equal([2, 1, 4, 5], again.Select(view => view!.posIdx));
        // Both views show the same character, yet each keeps the level it was created with.
        Assert.Equal((10, 20), (views[2]!.info!.level, again[0]!.info!.level));
        Game.App.Step();
        // The removed views had figures on the way; if one still arrived, a reused slot would hold
        // two.
        Assert.All(again, view => Assert.Single(view!.Node.GetAll<Figure>()));
        Assert.Equal([], Game.Lines);
    }

    [Fact]
    public void The_growth_effect_suits_the_character_and_is_shown_only_once()
    {
        var effects = new[] { "UILevelUp_PC", "UILevelUp_Leader", "UILevelUp_Member" };
        (znGrowthEffectKind Screen, int Key, znGrowthType Growth, string? Effect)[] cases =
        [
            (znGrowthEffectKind.Main, Captain, znGrowthType.LevelUp, "UILevelUp_PC"),
            (znGrowthEffectKind.Main, Captain, znGrowthType.ItemLevelUp, "UILevelUp_PC"),
            (znGrowthEffectKind.Main, Captain, znGrowthType.Reinforce, null),
            (znGrowthEffectKind.Leader, Warden, znGrowthType.LevelUp, "UILevelUp_Leader"),
            (znGrowthEffectKind.Leader, Warden, znGrowthType.SkillLevelUp, "UILevelUp_Leader"),
            (znGrowthEffectKind.Leader, Member, znGrowthType.LevelUp, "UILevelUp_Member"),
            (znGrowthEffectKind.Leader, Member, znGrowthType.StatUp, null),
            (znGrowthEffectKind.Member, Member, znGrowthType.LevelUp, null),
        ];
        foreach (var (screen, key, growth, effect) in cases)
        {
            // Each case gets a new place and a new effect object, since the object remembers that
            // it has been shown.
            var (place, celebration) = (Add("place", 100, 100), new znUIGrowthEffect(screen));
            var character = znGameUtil.CreateCharacterInfo(key, 1, 0);
            character.growthType = growth;
            Assert.Equal(effect is not null, celebration.SetEffect(character, place));
            Assert.Equal(effect, effects.FirstOrDefault(name => place.Find(name) is not null));
            Assert.False(celebration.SetEffect(character, place));
        }
    }

    [Fact]
    public void A_reused_reward_cell_shows_only_its_new_reward()
    {
        var cell = Game.App.Assets.LoadNow<Node>("OfflineRewardItem")!.Clone(Add("home", 100, 100)).Get<znUIOfflineRewardItem>()!;
        // The first case needs stars, so that any left over would show in the gold case that
        // follows.
        var item = Rows<znDataInfoItem>(znDataInfoType.Item).First(row => row.starGrade > 0);
        (znRewardType Type, int Value, float Count, string Text, int Stars)[] cases =
        [
            (znRewardType.Item, item._key, 1234, "1,234", item.starGrade),
            (znRewardType.Goods, (int)znE_GOODS_TYPE.Gold, 1_500_000, "1.50M", 0),
            (znRewardType.LeaderStone, Warden, 1030, "1030", 0),
            (znRewardType.Leader, Warden, 1, "", 0),
            (znRewardType.Leader, Member, 2, "2", Find<znDataInfoCharacter>(Member)!.starGrade),
            (znRewardType.Costume, Rows<znDataInfoCharacterCostume>(znDataInfoType.CharacterCostume).First()._key, 1, "1", 0),
            (znRewardType.AdRemove, 1, 1, "1", 0),
        ];
        // The order matters, as each case starts from what the previous one left in the cell.
        // Items group their digits (1,234), stones do not (1030), gold is shortened (1.50M), and a
        // single warden shows no count.
        foreach (var (type, value, count, text, stars) in cases)
        {
            cell.SetData(new znRewardInfoParam { pType = type, pValue = value, pCount = count });
            Game.App.Step();
            // The type stands on both sides so that a failure names its case.
            Assert.Equal((type, text, stars), (type, cell.Node.Find("Count")!.Get<Text>()!.Value,
                cell.Node.GetAll<Image>().Count(image => image.Node.Name.StartsWith("StarGrade") && image.Node.ActiveInTree)));
            Assert.Equal(type is znRewardType.Item || value == Member, cell.Node.Find("Grade")!.Get<Image>()!.Enabled);
        }
    }

    [Fact]
    public void Rewards_appear_one_by_one_until_the_player_skips()
    {
        // Both entries are copies of one warden. Their meta values, 1 and 2, are the numbers of
        // stones that appear at the end, not their counts of 3 and 2.
        znRewardInfoParam paid = Reward(znRewardType.Leader, Warden, 3), spent = Reward(znRewardType.Leader, Warden, 2);
        paid.SetMeta(new() { value = 1 });
        spent.SetMeta(new() { value = 2 });
        var gold = Enumerable.Range(0, 20).Select(_ => Reward(znRewardType.Goods, (int)znE_GOODS_TYPE.Gold, 5));
        List<znRewardInfoParam> rewards = [paid, spent, .. gold];
        Ui.ShowRewardUI(rewards);
        // Two answers can come in one frame.
        Ui.ShowRewardUI([new() { pType = znRewardType.AdRemove, pCount = 1 }]);
        var popup = Ui.CurPopup<znUIPopupReward>()!;
        // Before that, a new warden is shown alone.
        Game.App.Run(() => Ui.CurPopup<znUIGachaDirecting>(), 0.5);
        Game.Press("Confirm");
        // Ten appear in each second.
        Game.Wait(0.5);
        // Half a second gives about five, with one more or less allowed.
        Assert.InRange(Shown().Count, 4, 6);
        // His other copies come as stones.
        Assert.Equal("", Game.TextOf("RewardCell0/Count"));
        Game.Back();
        // Neither going back nor touching beside the popup closes it while rewards are still
        // appearing.
        Game.Press("TouchClose", at: new Vector2(20, 20));
        Assert.True(Ui.IsPopupShow());

        Game.Press("Skip");
        Game.App.Run(() => Game.App.Scene.Find("BtnGet") is not null, 0.2);
        // Copies that became stones are shown as stones, at the end.
        Assert.Equal([(znRewardType.LeaderStone, 1), (znRewardType.LeaderStone, 2)], Shown().TakeLast(2));
        Assert.Contains((znRewardType.AdRemove, 1), Shown());
        // The popup also shows the reward of the second call but must not add it to the caller's
        // list of 2 + 20.
        Assert.Equal(22, rewards.Count);
        // More rewards arrive before the popup is closed.
        Ui.ShowRewardUI([new() { pType = znRewardType.BattlePassPremium, pCount = 1 }]);
        Game.Press("Skip");
        Game.App.Run(() => Game.App.Scene.Find("BtnGet") is not null, 0.2);
        Assert.Contains((znRewardType.BattlePassPremium, 1), Shown());
        // A player who skips with a double click still sees what he got.
        Game.Press("BtnGet");
        // The first press right after the skip is ignored; 0.3 seconds later it counts.
        Assert.True(Ui.IsPopupShow());
        Game.Wait(0.3);
        Game.Press("BtnGet");
        Assert.False(Ui.IsPopupShow());

        // Sorts by the number in the cell's name, because as text RewardCell10 would come before
        // RewardCell2.
        List<(znRewardType, int)> Shown() => [.. popup.Node.GetAll<znUIOfflineRewardItem>().Where(cell => cell.Node.ActiveInTree)
            .OrderBy(cell => int.Parse(cell.Node.Name["RewardCell".Length..])).Select(cell => (cell.info.pType, (int)cell.info.pCount))];
    }

    [Fact]
    public void The_chosen_illustration_is_shown_only_if_owned_and_where_it_has_a_frame()
    {
        Game.With(
            (znDataInfoType.IllustGroup, new
            {
                Key = 1, CharacterKey = Monster, SkillillustType = "Default", ProfileillustType = "Default", BookillustType = "Default", GachaillustType = "Default",
                BattleIllustType = "Default", PanelIllustType = "SingleIllust",
            }),
            (znDataInfoType.SingleIllust, new { Key = 1, GroupKey = 1, Index = 1, IllustName = "Rowan" }),
            (znDataInfoType.SingleIllust, new { Key = 2, GroupKey = 1, Index = 2, IllustName = "Odda" }),
            (znDataInfoType.PanelIllust, new { Key = 1, IllustKey = 1, Scale = 1 }),
            (znDataInfoType.PanelIllust, new { Key = 2, IllustKey = 2, offsetX = 10, offsetY = -20, Scale = 0.5 }),
            (znDataInfoType.ProfileIllust, new { Key = 1, IllustKey = 1, Scale = 1 }));
        var node = Add("Illust", 100, 100);
        // The panel offset is multiplied by this scale: 10 and -20 become 20 and -40 for the
        // second picture. The node's own scale is replaced by the table's 0.5, not multiplied with
        // it.
        node.Scale = new Vector3(2, 2, 1);
        node.Add<Image>();
        var viewer = node.Add<znUIIllustViewer>();
        znSingleIllustInfoParam chosen = new() { characterKey = Monster, selectIndex = 2, isSelect = true };
        Player.singleIllustList.Add(chosen);

        // An illustration that the player does not own is not shown.
        Assert.Equal(("Rowan", Vector2.Zero, 1), Shown(() => viewer.SetPanelData(Monster)));
        // Being selected was not enough; now that the picture is owned too, index 2 is shown.
        chosen.isGet = true;
        Assert.Equal(("Odda", new Vector2(20, -40), 0.5f), Shown(() => viewer.SetPanelData(Monster)));
        // The profile table has a row for the first picture alone, so the view falls back to it.
        Assert.Equal(("Rowan", Vector2.Zero, 1), Shown(() => viewer.SetProfileData(Monster)));
        // Skills have no frame for it.
        viewer.SetSkillData(Monster);
        // Neither picture has a skill row, so the image is switched off.
        Assert.False(viewer.viewer.Enabled);

        (string, Vector2, float) Shown(Action show)
        {
            show();
            Game.App.Step();
            // Single throws when the image is off or shows neither picture, so a wrong state fails
            // here.
            var name = new[] { "Rowan", "Odda" }.Single(name => viewer.viewer.Enabled && viewer.viewer.Sprite == Game.App.Assets.LoadNow<Sprite>($"IllustAtlas[{name}]"));
            return (name, node.Rect!.Place, node.Scale.X);
        }
    }

    [Fact]
    public void A_cleared_image_stays_hidden_until_its_next_picture_has_loaded()
    {
        var image = Add("icon", 100, 100).Add<Image>();
        Load("Rowan");
        Game.App.Step();
        znAddressables.HideImage(image);
        Load("Odda");
        // Enabling the image at the request would show Rowan again until Odda arrives.
        Assert.False(image.Enabled);
        Game.App.Step();
        Assert.Equal((true, Game.App.Assets.LoadNow<Sprite>("IllustAtlas[Odda]")), (image.Enabled, image.Sprite));

        void Load(string name) => znAddressables.LoadImage("IllustAtlas", name, image);
    }

    /// <summary>
    /// T has to be the row class of the kind; otherwise the cast fails, and not before the rows are
    /// read.
    /// </summary>
    static IEnumerable<T> Rows<T>(znDataInfoType kind) where T : znDataInfoBase => znDataInfoManager.Instance.GetDatas(kind).Values.Cast<T>();

    static Node Add(string name, float width, float height)
    {
        var node = new Node(name, Ui.GetNode(znUINode.Panel));
        node.Add<Rect>().Size = new Vector2(width, height);
        return node;
    }
}
