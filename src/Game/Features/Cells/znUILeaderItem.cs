namespace Wardens.Game;

/// <summary>What the cells of characters share. Each writes only into the children that its layout has.</summary>
public abstract class CharacterCell : znUISelectItem
{
    [Child] protected Image? Icon, Grade_Front, Attr, ClassType;

    public znCharacterInfo? info { get; protected set; }

    /// <param name="wearer">Whose coat the portrait shows; without him it is the first one.</param>
    protected void SetIcon(string icon, znCharacterInfo? wearer) => Load("CharacterIconAtlas", znGameUtil.GetIconInCoat(wearer, icon), Icon);

    protected void SetKind(znDataInfoCharacter data)
    {
        if (ClassType) znGameUtil.SetClassType(data.classType, ClassType);
        if (Attr) znGameUtil.SetAttribute(data.attribute, Attr);
    }

    protected static void Load(string atlas, string name, Image? image)
    {
        if (image) znAddressables.LoadImage(atlas, name, image);
    }
}

/// <summary>The card of a warden: portrait in the frame of its rank, attribute and class.</summary>
public abstract class WardenCard : CharacterCell
{
    [Child] Image? Grade_Back;

    protected void SetCard(znDataInfoCharacter data, znCharacterInfo? wearer, bool isOwned)
    {
        Load(znGameUtil.CommonAtlas, znGameUtil.GetLeaderGradeBG(data.grade), Grade_Back);
        var hasLine = znGameUtil.GetLeaderGradeLine(data.grade, out var line);
        if (hasLine) Load(znGameUtil.CommonAtlas, line, Grade_Front);
        else if (Grade_Front) znAddressables.HideImage(Grade_Front);
        SetIcon(data.icon, wearer);
        foreach (var part in (Image?[])[Icon, Grade_Back, Grade_Front])
            if (part) part.Color = OwnedLook.GetColor(isOwned);
        SetKind(data);
    }
}

/// <summary>A warden's card with level and stars.</summary>
public sealed class znUILeaderItem : WardenCard
{
    [Child] Text? txtLevel;

    readonly znUIStarGrade _starSetter = new();

    /// <summary>Shows a warden; without info, the one that the key names.</summary>
    public void SetData(znCharacterInfo? info, int characterKey)
    {
        this.info = info;
        if ((info?.data ?? Find<znDataInfoCharacter>(characterKey)) is not { } data)
        {
            Log.Error($"이건 어쩔 수 없이 캐릭터를 넣어야 함.. : {characterKey}");
            return;
        }
        SetCard(data, info, info is { isActive: true });
        if (txtLevel) txtLevel.Value = znGameText.GetLevelString(info?.level ?? 0);
        _starSetter.SetLeaderStarData(info?.reinforce ?? 0);
    }

    protected override void Created() => _starSetter.Init(Node);
}

/// <summary>A warden's card with the name, for the book, which greys the whole card of a missing warden.</summary>
public sealed class znUILeaderItem_Info : WardenCard
{
    [Child] Text? txtName;

    public void SetData(znCharacterInfo info)
    {
        this.info = info;
        SetCard(info.data, info, isOwned: true);
        if (txtName) txtName.Value = info.data.GetName();
    }
}

/// <summary>A small portrait of a warden in the colour of its rank.</summary>
public sealed class znUILeaderItem_Small : CharacterCell
{
    /// <param name="setGray">Greys a warden that the player does not own.</param>
    public void SetData(znCharacterInfo info, bool setGray)
    {
        this.info = info;
        Show(info.data, info);
        if (setGray && Icon) Icon.Color = OwnedLook.GetColor(info.isActive);
    }

    public void SetData(znDataInfoCharacter data)
    {
        Show(data, null);
        if (Icon) Icon.Color = Color.White;
    }

    void Show(znDataInfoCharacter data, znCharacterInfo? wearer)
    {
        Load(znGameUtil.CommonAtlas, znGameUtil.GetGradeLineBG(data.grade), Grade_Front);
        SetIcon(data.iconSmall, wearer);
        SetKind(data);
    }
}

/// <summary>A character in a list from which one is chosen.</summary>
public class znUIWardenInfoItem : CharacterCell
{
    [Child] Text? Level;

    public virtual void SetData(znCharacterInfo? info)
    {
        this.info = info;
        if (info is null) return;
        SetIcon(info.data.iconSmall, info);
        if (Icon) Icon.Color = OwnedLook.GetColor(info.isActive);
        if (Level) Level.Value = info.isActive ? znGameText.GetLevelString(info.level) : znGameText.GetText("GT_Not_Have");
    }

    protected override void Created() => Select(false);
}

/// <summary>A member of the watch in a list, with rank, stars and whether he marches already.</summary>
public class znUIMemberItemBase : znUIWardenInfoItem
{
    [Child] Text? Count;
    [Child] Image? Grade;

    readonly znUIStarGrade _starSetter = new();
    znUIWardenItemEquipNotify _equipNotiySetter = null!;

    public override void SetData(znCharacterInfo? info)
    {
        base.SetData(info);
        if (info is null) return;
        Load(znGameUtil.CommonAtlas, znGameUtil.GetGradeIcon(info.grade), Grade);
        _starSetter.SetData(info.starGrade);
        if (Count) Count.Value = "";
        _equipNotiySetter.SetData(info);
    }

    protected override void Created()
    {
        base.Created();
        _starSetter.Init(Node);
        _equipNotiySetter = Node.GetOrAdd<znUIWardenItemEquipNotify>();
    }
}
