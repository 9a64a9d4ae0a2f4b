namespace Wardens.Game;

/// <summary>The skills of the foes that the watch will meet. A press on one explains it, until the next press.</summary>
public sealed class znUIContentsSkillInfoListView : Widget
{
    [Child] znUIListView<znUISkillInfoBtnItem> List;
    [Child] znUISimpleSkillInfoItem SimpleSkillInfoItem;

    public void SetData(IEnumerable<znSpawnCharacter> mobs)
    {
        var skills = new List<znDataInfoSkill>();
        foreach (var mob in mobs)
        {
            if (Find<znDataInfoCharacter>(mob.key) is not { } row)
            {
                znErrorLog.Print(false, znErrorLog.ERROR_CHARACTER_DATA, "Monster Data Null");
                continue;
            }
            foreach (var key in row.skillKeyList)
                if (Need<znDataInfoSkill>(key) is { _name.Length: > 0 } skill) skills.Add(skill);
        }
        if (!skills.Exists(skill => skill._key == SimpleSkillInfoItem.key)) SimpleSkillInfoItem.Node.Active = false;
        Node.Active = skills.Count > 0;
        List.Fill(skills, (item, skill) => item.SetData(skill, SimpleSkillInfoItem));
    }
}

/// <summary>A skill as a button.</summary>
public sealed class znUISkillInfoBtnItem : Widget
{
    [Child] Image SkillIcon;

    znDataInfoSkill? _data;
    znUISimpleSkillInfoItem? _infoItem;

    /// <param name="info">Where the skill is explained.</param>
    public void SetData(znDataInfoSkill skill, znUISimpleSkillInfoItem info)
    {
        (_data, _infoItem) = (skill, info);
        znAddressables.LoadImage("SkillIcon", skill.icon, SkillIcon);
    }

    [Button]
    void Click()
    {
        if (_data is not null) _infoItem?.SetData(_data);
        IgnoreDoubleClick();
    }
}

/// <summary>Explains a skill; a press closes it.</summary>
public sealed class znUISimpleSkillInfoItem : Widget
{
    [Child] Image SkillIcon;
    [Child] Text NameText, DescText;

    /// <summary>The skill that it explains; 0 while it is closed.</summary>
    public int key { get; private set; }

    public void SetData(znDataInfoSkill skill)
    {
        Node.Active = key != skill._key;
        if (!Node.Active) return;
        key = skill._key;
        znAddressables.LoadImage("SkillIcon", skill.icon, SkillIcon);
        (NameText.Value, DescText.Value) = (skill.GetName(), skill.GetDesc());
    }

    protected override void Deactivated() => key = 0;

    [Button]
    void Close() => Node.Active = false;
}
