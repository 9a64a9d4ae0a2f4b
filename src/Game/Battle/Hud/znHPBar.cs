namespace Wardens.Game;

/// <summary>The bar over an actor's head: health, shield and buffs.</summary>
public sealed class znHPBar : Component
{
    const float MemberTime = 0.3f, UnhurtOpacity = 0.4f;

    /// <summary>Least distance of the bar from the top of the window, where the battle shows its own information.</summary>
    const float Top = 146;

    /// <summary>How many icons of buffs are created in advance: as many as an actor has at once, as a rule.</summary>
    const int Buffs = 3;

    static readonly Vector2 Large = new(67, 11), Small = new(47, 8);

    [Child("Info")] Node goInfo;
    [Child("Info")] Veil _veil;
    [Child("HP")] Bar hp;
    [Child] Image Fill;
    [Child("Shield")] Image shield;
    [Child("OverHealHp")] Image overHealHp;
    [Child("MembersHp")] Bar membersHp;
    [Child("StarGrade")] Node goStarGrade;
    [Child("StarGradeValue")] Text starGrade;
    [Child("Attribute")] Image attribute;
    [Child] Node BuffList;

    readonly znObjectPool<znHpBuffIcon> buffInfoPool = new();
    Job co;

    /// <summary>Points at the captain, wherever he is.</summary>
    Node? _here;

    public znCharacter? owner { get; private set; }

    /// <summary>A shield was over the health when it was last drawn.</summary>
    public bool isShielded => shield.Enabled;

    bool IsOurs => owner && owner.info.data.teamType == znTeamType.Ally;

    public void SetData(znCharacter owner)
    {
        this.owner = owner;
        co.Stop();
        goStarGrade.Active = membersHp.Node.Active = false;
        hp.Node.Rect!.Size = IsOurs || owner.info.data.IsBossCharacter() ? Large : Small;
        Fill.Sprite = App.Current.Assets.LoadNow<Sprite>(IsOurs ? "bar-health" : "bar-foe");
        hp.Value = owner.info.hpRate;
        if (owner.info.attribute is > znAttributeType.None and < znAttributeType.Count) znGameUtil.SetAttribute(owner.info.attribute, attribute);
        else znAddressables.HideImage(attribute);
        if (owner.info.data.characterType == znCharacterType.WardenLeader) co = Run(C_Members(owner));
        var isCaptain = owner.info.data.characterType == znCharacterType.Player;
        if (isCaptain) _here ??= znAddressables.LoadPrefab("ImHere", goInfo);
        if (_here is not null) _here.Active = isCaptain;
        SetShow(false);
    }

    public void SetShow(bool isShown)
    {
        if (goInfo.Active != isShown) goInfo.Active = isShown;
    }

    public void AddBuff(znBuffEffect buff)
    {
        if (buff.data.icon.Length > 0) buffInfoPool.New()?.SetData(buff);
    }

    public void RemoveBuff(znBuffEffect buff)
    {
        foreach (var icon in buffInfoPool.usingList)
            if (icon.key == buff.key)
            {
                buffInfoPool.Remove(icon);
                return;
            }
    }

    public void OnDead()
    {
        owner = null;
        SetShow(false);
    }

    protected override void Created()
    {
        buffInfoPool.Init(BuffList, "BuffIcon");
        buffInfoPool.Ready(Buffs);
        SetShow(false);
    }

    protected override void LateUpdate()
    {
        if (!owner || !znGameCamera.camera) return;
        var place = owner.HeadPosition;
        var seen = znGameCamera.camera.ToViewport(place);
        var isSeen = owner.isShow && seen is { X: >= 0 and <= 1, Y: >= 0 and <= 1 };
        SetShow(isSeen);
        if (!isSeen) return;
        var spot = znGameCamera.camera.ToScreen(place);
        goInfo.WorldPosition = new(spot.X, Math.Min(spot.Y, App.Current.Screen.Size.Y - Top), 0);
        var info = owner.info;
        hp.Value = info.hpRate;
        Cover(shield, info.isShield ? info.shieldRate : 0);
        Cover(overHealHp, info.overHpRate);
        // The bar of an unhurt foe is pale, and in a crowd it is hidden. There foes show no attribute either, because their colours tell it.
        _veil.Opacity = IsOurs || info.hpRate < 1 ? 1 : BattleCrowd.IsCrowded ? 0 : UnhurtOpacity;
        attribute.Node.Active = IsOurs || !BattleCrowd.IsCrowded;
    }

    protected override void Deactivated() => buffInfoPool.RemoveAll();

    static void Cover(Image line, float share)
    {
        line.Enabled = share > 0;
        line.Amount = share;
    }

    /// <summary>Tells how many of those who follow a warden are left, and how they are.</summary>
    IEnumerator<Wait> C_Members(znCharacter leader)
    {
        yield return Wait.Seconds(MemberTime);
        if (znBattleScene.battle?.GetDeckMembers(leader.info.key) is not { } members) yield break;
        goStarGrade.Active = true;
        membersHp.Node.Active = members.Count > 0;
        membersHp.Max = members.Sum(member => member.info.GetStat(znE_STAT.HP));
        for (var shown = -1; ;)
        {
            var (living, health) = (0, 0f);
            foreach (var member in members)
            {
                if (!member || member.isDead) continue;
                living++;
                health += member.info.curHP;
            }
            membersHp.Value = health;
            if (living != shown) starGrade.Value = $"{shown = living}";
            yield return Wait.Seconds(MemberTime);
        }
    }
}

/// <summary>The icon of a buff, over the bar.</summary>
public sealed class znHpBuffIcon : Component
{
    public int key { get; private set; }

    public void SetData(znBuffEffect buff)
    {
        key = buff.key;
        znAddressables.LoadImage("SkillIcon", buff.data.icon, Node.Get<Image>()!);
    }
}
