namespace Wardens.Game;

/// <summary>Shows an illustration of a character in the image on its node. Each kind of place chooses and frames it in its own way.</summary>
public sealed class znUIIllustViewer : Component
{
    Vector2 _start;
    Vector3 _orgScale;

    delegate void Lookup<T>(int characterKey, int index, ref T? placement, ref znDataInfoSingleIllust? single);

    public Image viewer { get; private set; } = null!;

    /// <summary>Who was shown last.</summary>
    public int characterKey { get; private set; }

    /// <summary>The character's first illustration.</summary>
    public void SetCommonData(int key)
    {
        var common = znDataInfoIllustGroup.GetCommonIllustData(key);
        var single = znDataInfoIllustGroup.GetSingleIllustDataList(key)?.Find(illust => illust.index == 1);
        Show(key, single, common?.offsetX, common?.offsetY, common?.scale);
    }

    public void SetGachaData(int key) => Show<znDataInfoGachaIllust>(znDataInfoIllustGroup.GetGachaIllustData, key, 1);

    public void SetBookData(int key, int slot) => Show<znDataInfoBookIllust>(znDataInfoIllustGroup.GetBookIllustData, key, slot);

    public void SetSkillData(int key) => Show<znDataInfoSkillIllust>(znDataInfoIllustGroup.GetSkillIllustData, key, GetChosenIndex(key));

    public void SetProfileData(int key) => Show<znDataInfoProfileIllust>(znDataInfoIllustGroup.GetProfileIllustData, key, GetChosenIndex(key));

    public void SetPanelData(int key) => Show<znDataInfoPanelIllust>(znDataInfoIllustGroup.GetPanelIllustData, key, GetChosenIndex(key));

    /// <summary>Without a key, shows the first illustration of the captain.</summary>
    public void SetBattleRewardData(int key)
    {
        var isCaptain = key < 1;
        if (isCaptain) key = Player.pcInfo.key;
        Show<znDataInfoBattleIllust>(znDataInfoIllustGroup.GetBattleIllustData, key, isCaptain ? 1 : GetChosenIndex(key));
    }

    protected override void Created()
    {
        viewer = Node.Get<Image>()!;
        viewer.Enabled = false;
        // Illustrations scale around their centre, not around the pivot of the layout.
        Node.Rect!.Pivot = new Vector2(0.5f);
        (_start, _orgScale) = (Node.Rect!.Place, Node.Scale);
    }

    /// <summary>The illustration that the player has chosen for a character, if he owns it; else the first.</summary>
    static int GetChosenIndex(int key) =>
        Player.singleIllustList.Find(illust => illust.characterKey == key && illust is { isGet: true, isSelect: true })?.selectIndex ?? 1;

    void Show<T>(Lookup<T> lookup, int key, int slot) where T : znIllustPlacement
    {
        T? placement = null;
        znDataInfoSingleIllust? single = null;
        lookup(key, slot, ref placement, ref single);
        Show(key, single, placement?.offsetX, placement?.offsetY, placement?.scale);
    }

    void Show(int key, znDataInfoSingleIllust? illust, float? offsetX, float? offsetY, float? scale)
    {
        if (illust is null || scale is null)
        {
            znAddressables.HideImage(viewer);
            return;
        }
        characterKey = key;
        Node.Rect!.Place = _start + new Vector2(offsetX ?? 0, offsetY ?? 0) * new Vector2(_orgScale.X, _orgScale.Y);
        Node.Scale = new Vector3(scale.Value, scale.Value, 1);
        znAddressables.LoadImage("IllustAtlas", illust.illustName, viewer);
    }
}
