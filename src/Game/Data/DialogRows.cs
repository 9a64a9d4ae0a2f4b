namespace Wardens.Game;

/// <summary>The side on which a speaker stands.</summary>
public enum znE_DIALOG_DIRECTION { Left, Right }

/// <summary>Before the battle, or after it.</summary>
public enum znE_DIALOG_TYPE { Start, End }

/// <summary>What is written into a line.</summary>
public enum znE_DIALOG_ADD_TEXT_TYPE { NickName, None }

/// <summary>A line of dialog before or after the battle of a sector.</summary>
public sealed class znDataInfoDialog(RowReader r) : znDataInfoBase(r)
{
    readonly int sectorKey = r.Key("SectorKey", znDataInfoType.Sector, 0, nameof(sectorKey));

    public string titleKey { get; } = r.TextKey("TitleKey");
    public string descKey { get; } = r.TextKey("DescKey");

    /// <summary>The character whose picture is shown, and the one that the camera turns to.</summary>
    public int illustKey { get; } = r.Key("IllustKey", znDataInfoType.Character);
    public int focusingKey { get; } = r.Key("FocusingKey", znDataInfoType.Character);

    /// <summary>The camera travels there instead of cutting.</summary>
    public bool focusingMove { get; } = r.Bool("FocusingMove");
    public bool focusingEffect { get; } = r.Bool("FocusingEffect");
    public znE_DIALOG_DIRECTION direction { get; } = r.Enum<znE_DIALOG_DIRECTION>("Direction");
    public znE_DIALOG_TYPE type { get; } = r.Enum<znE_DIALOG_TYPE>("Type");
    public string storyIllust { get; } = r.Picture("StoryIllust");
    public znE_DIALOG_ADD_TEXT_TYPE addTextType { get; } = r.EnumOr("AddTextType", znE_DIALOG_ADD_TEXT_TYPE.None);

    public override bool DoAfterLoad()
    {
        if (sectorKey == 0 || Need<znDataInfoSector>(sectorKey) is not { } sector) return true;
        if (type == znE_DIALOG_TYPE.End) sector.AddEndDialogKey(_key);
        else sector.AddDialogKey(_key);
        return true;
    }
}
