namespace Wardens.Game;

/// <summary>A profile: name, portrait, introduction and characters. The subject is only set for another player.</summary>
public abstract class znUIProfilePopup_Base : znUIPopup<UserInfoPacket>
{
    [Child] protected Text txtIntroduceLabel;
    [Child] protected znUIIllustViewer IllustViewer;
    [Child] Text txtLevel, TextNickName, TextRanking, TextCombatValue, TextIntroduce;
    [Child] znUIPortraitSetter BtnPortrait;
    [Child] Node UIProfileLeardItem, Nobody;

    readonly znObjectPool<znUIProfileLeaderItem> _leaders = new();

    public void SetNickName(string name) => TextNickName.Value = Text.Escape(name);

    public void SetLevel(int level) => txtLevel.Value = znGameText.GetLevelString(level);

    public virtual void SetPortrait(int portraitKey, int frameKey) => BtnPortrait.SetData(portraitKey, frameKey);

    /// <summary>Shows what he says of himself, or that he says nothing.</summary>
    public void SetIntroduce(string words)
    {
        TextIntroduce.Value = Text.Escape(words);
        txtIntroduceLabel.Node.Active = words.Length == 0;
    }

    /// <summary>Places stand in the rankings, not here.</summary>
    public void SetRanking(int rank) => TextRanking.Key = "GT_UpdateCommingSoon";

    protected override void Created() => _leaders.Init(UIProfileLeardItem);

    protected virtual float PowerOf(znCharacterInfo leader) => leader.combat;

    /// <summary>Shows the characters, and the sum of their power.</summary>
    /// <param name="head">Key of the character whose illustration is shown; 0 for the captain's.</param>
    protected void ShowLeaders(IEnumerable<znCharacterInfo> leaders, int head)
    {
        _leaders.RemoveAll();
        var power = 0f;
        foreach (var leader in leaders)
        {
            power += PowerOf(leader);
            // One after another, so that no frame has to bring them all.
            var (item, order) = (_leaders.New()!, _leaders.usingList.Count);
            item.SetData(leader, order);
        }
        Nobody.Active = _leaders.usingList.Count == 0;
        TextCombatValue.Value = Nobody.Active ? "-" : znGameText.GetCommaString(Math.Truncate(power));
        if (head != 0) IllustViewer.SetProfileData(head);
        else if (IllustViewer.characterKey != Player.pcInfo.key) IllustViewer.SetProfileData(Player.pcInfo.key);
    }
}

/// <summary>The live figure of a character on a profile, in the coat that the player's own copy of him wears.</summary>
public sealed class znUIProfileLeaderItem : Widget
{
    [Child] Image View;

    znUICharacterRender? _render;

    /// <param name="frames">Frames until the figure appears.</param>
    public void SetData(znCharacterInfo info, int frames = 0)
    {
        ClearRender();
        if (frames == 0) Show();
        else NextFrame(Show, frames);

        void Show()
        {
            ClearRender();
            _render = znUICharacterRenderManager.Instance.New(info.key, View) ?? znUICharacterRenderManager.Instance.Add(info, View);
        }
    }

    public void ClearRender() => znUICharacterRenderManager.Instance.Remove(ref _render);

    // The image would be white until the figure has loaded.
    protected override void Created() => View.Enabled = false;

    protected override void Deactivated() => ClearRender();
}
