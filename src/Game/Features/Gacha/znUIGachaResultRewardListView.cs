/*
 * Lists the rewards of a draw in rising order and gives each a look, a sound and a pause to fit
 * its worth. The list's SetData notes which Leader rewards count as stones, sorts, and hands over
 * to RewardGrid, whose hooks are overridden here: Fill loads a cell, GetPresentation picks what is
 * presented, PlayAppearEffect reveals a cell. A cell chooses its effect and IsHigh when it is
 * filled but plays nothing until ShowEffect, so it has to be filled before it is revealed.
 */
namespace Wardens.Game;

/// <summary>Shows what was drawn, the best last, then stones. The best wardens are first presented on the whole screen.</summary>
public sealed class znUIGachaResultRewardListView : RewardGrid<znUIGachaResultRewardItem>
{
    /// <summary>Seconds until the next reward, after a common and after a good one.</summary>
    public const float Pause = 0.025f, LongPause = 0.7f;

    /// <summary>SSR.</summary>
    public const int BestGrade = 6;

    /// <summary>
    /// Character keys of the Leader rewards for which IsStones holds, rebuilt by SetData and read
    /// by GetPresentation.
    /// </summary>
    readonly HashSet<int> _turned = [];

    public new void SetData(IReadOnlyList<znRewardInfoParam> rewardList, Action? cb_complete, float time)
    {
        // Without this, keys of the previous draw would still count. The set is complete before
        // the base gets the list, because GetPresentation depends on it.
        _turned.Clear();
        _turned.UnionWith(rewardList.Where(reward => reward.pType == znRewardType.Leader && IsStones(reward)).Select(reward => reward.pValue));
        // Tuples compare from left to right and false sorts before true, so a warden of grade 4
        // (true, 4) lands after an item of grade 6 (false, 6). A type without a case, or a row
        // that is not found, ranks (false, 0, 0, 0). Equal ranks keep their incoming order.
        base.SetData([.. rewardList.OrderBy(Rank)], cb_complete, time);
    }

    protected override void Fill(znUIGachaResultRewardItem cell, znRewardInfoParam entry) => cell.SetData(entry);

    protected override (bool IsSeen, bool IsStones) GetPresentation(znRewardInfoParam reward)
    {
        // A stone reward counts only if its pValue is also in _turned. If that character is below
        // grade 6, the result is (false, true).
        var isStones = reward.pType == znRewardType.LeaderStone && _turned.Contains(reward.pValue);
        return ((isStones || reward.pType == znRewardType.Leader) && Find<znDataInfoCharacter>(reward.pValue) is { grade: >= BestGrade }, isStones);
    }

    protected override float PlayAppearEffect(znUIGachaResultRewardItem cell, float time)
    {
        cell.ShowEffect();
        if (IsSkipped) return 0;
        // Stones leave SetData with IsHigh false, so they need their own test to get the second
        // sound and the 0.7 seconds; they do not shake the popup.
        var isStone = cell.info.pType == znRewardType.LeaderStone;
        znSoundManager.Instance.Play(cell.IsHigh || isStone ? "GachaResultItem2" : "GachaResultItem");
        if (cell.IsHigh && Ui.CurPopup<znUIGachaResultPopup>() is { } popup) popup.Shake(cell.info);
        return cell.IsHigh || isStone ? LongPause : time;
    }

    /// <summary>Sorts wardens and their own weapons after all others; then by grade, stars and key.</summary>
    static (bool, int, int, int) Rank(znRewardInfoParam reward) => reward.pType switch
    {
        znRewardType.Item or znRewardType.Rune when Find<znDataInfoItem>(reward.pValue) is { } item => (false, item.grade, item.starGrade, item._key),
        znRewardType.Leader when Find<znDataInfoCharacter>(reward.pValue) is { } who => (who.characterType == znCharacterType.WardenLeader, who.grade, who.starGrade, who._key),
        znRewardType.SpecialWeapon when Find<znDataInfoSpecialWeapon>(reward.pValue) is { } weapon => (weapon.ownerKey > 0, weapon.grade, weapon.starGrade, weapon._key),
        _ => default,
    };
}

/// <summary>A window of the street that shows a reward.</summary>
public sealed class znUIGachaResultRewardItem : Component
{
    [Child] Image Icon, Grade, Box;
    [Child] Text Count;
    [Child] Node Light;

    readonly znUIStarGrade _stars = new();
    znEffectObject? _eo;
    string _effect = "";
    /// <summary>
    /// Colour of Count as Created finds it, before SetData turns it white; wardens' names go back
    /// to it.
    /// </summary>
    Color _orgColor;

    public znRewardInfoParam info { get; private set; } = new();

    /// <summary>Worth a longer look.</summary>
    public bool IsHigh { get; private set; }

    public void SetData(znRewardInfoParam record)
    {
        info = record;
        // The cell may have shown another reward, so what some cases leave untouched is reset
        // first. Frame(0) also puts the light out.
        _stars.Clear();
        znAddressables.HideImage(Grade);
        znEffectManager.Instance.Destroy(ref _eo);
        (_effect, IsHigh) = ("", false);
        (Count.Value, Count.Color) = ($"x{record.pCount}", Color.White);
        Frame(0);
        znGameUtil.SetRewardIcon(record, Icon);
        var value = record.pValue;
        switch (record.pType)
        {
            case znRewardType.Goods: break;
            case znRewardType.LeaderStone: _effect = "UI_Spawn_Soul"; break;
            case znRewardType.Item or znRewardType.Rune when Need<znDataInfoItem>(value) is { } item: Show(item.grade, item.starGrade, 4, Common(item.grade)); break;
            // Must stand before the plain Leader case, which would match wardens too. A warden
            // shows a name instead of a count, gets no grade icon or stars, and is high at any
            // grade.
            case znRewardType.Leader when Need<znDataInfoCharacter>(value) is { characterType: znCharacterType.WardenLeader } warden:
                Frame(warden.grade);
                znAddressables.LoadImage("CharacterIconAtlas", $"{warden.icon}_Window", Icon);
                (Count.Value, Count.Color) = (warden.GetName(), _orgColor);
                (_effect, IsHigh) = ("UI_Spawn_Warden", true);
                break;
            case znRewardType.Leader when Need<znDataInfoCharacter>(value) is { } member: Show(member.grade, member.starGrade, 4, Common(member.grade)); break;
            case znRewardType.SpecialWeapon when Need<znDataInfoSpecialWeapon>(value) is { ownerKey: > 0 } made:
                Frame(made.grade);
                (_effect, IsHigh) = ("UI_Spawn_SpecialWeapon", true);
                break;
            // High begins at 5 here but at 4 for items: a weapon of grade 4 gets UI_Spawn_S as an
            // item does, yet no long pause.
            case znRewardType.SpecialWeapon when Need<znDataInfoSpecialWeapon>(value) is { } weapon: Show(weapon.grade, weapon.starGrade, 5, GetSpawnEffect(weapon.grade)); break;
            case znRewardType.Skill when Need<znDataInfoPlayerSkill>(value) is { } learnt
                && Need<znDataInfoSkill>(learnt.skillId) is { } skill:
                Show(skill.grade, 0, 5, GetSpawnEffect(skill.grade));
                break;
            case znRewardType.Artifact when Need<znDataInfoArtifact>(value) is { } artifact:
                Show(artifact.grade, 0, 5, artifact.grade switch { >= 5 => "UI_Spawn_SR", 4 => "UI_Spawn_S", 3 => "UI_Spawn_A", 2 => "UI_Spawn_B", _ => "UI_Spawn_N" });
                // Has to follow Show, which has just loaded the grade icon.
                znAddressables.HideImage(Grade);
                break;
            // Also reached when a row is missing, since the when clauses for its type then fail.
            default: Log.Error($"Reward Type 에러! {record.pType}"); break;
        }
    }

    /// <summary>Plays the effect for the reward's grade.</summary>
    public void ShowEffect()
    {
        znEffectManager.Instance.Destroy(ref _eo);
        if (_effect.Length > 0) _eo = znEffectManager.Instance.CreateGrowthEffect(_effect, Box.Node);
    }

    protected override void Created()
    {
        _stars.Init(Node);
        _orgColor = Count.Color;
    }

    /// <summary>
    /// Grade 6 stays at UI_Spawn_SR here, while GetSpawnEffect goes on to UI_Spawn_SSR. An empty
    /// name for grade 1 means ShowEffect creates nothing.
    /// </summary>
    static string Common(int grade) => grade switch { >= 5 => "UI_Spawn_SR", 4 => "UI_Spawn_S", 1 => "", _ => "UI_Spawn_N" };

    static string GetSpawnEffect(int grade) => grade switch { >= 6 => "UI_Spawn_SSR", 5 => "UI_Spawn_SR", 4 => "UI_Spawn_S", 1 => "", _ => "UI_Spawn_N" };

    /// <param name="high">From which grade on it is worth a longer look.</param>
    void Show(int grade, int stars, int high, string effect)
    {
        Frame(grade);
        znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeIcon(grade), Grade);
        _stars.SetData(stars);
        (_effect, IsHigh) = (effect, grade >= high);
    }

    /// <summary>The window of the best is lit from inside.</summary>
    void Frame(int grade)
    {
        Box.Color = Theme.ColorOf(znGameUtil.GetRankHexColorCode(grade));
        Light.Active = grade >= znUIGachaResultRewardListView.BestGrade;
    }
}
