namespace Wardens.Game;

/// <summary>Where the distance of a search comes from: the number itself, or a reach of whoever searches.</summary>
public enum znDistanceType { None, Attack, Search, Skill, Projectile }

/// <summary>Around whom is searched.</summary>
public enum znFindCenter { Owner, Target }

/// <summary>Who shows the field on the ground: the action, or the projectile.</summary>
public enum znIndicatorProcess { Action, Projectile }

/// <summary>Whom somebody looks for, and how far. Scripts name it; all who do share it, and who changes it takes a copy.</summary>
public sealed class znFindTargetData
{
    static readonly Dictionary<string, Action<znFindTargetData, znXmlValue>> Setters = new()
    {
        ["Name"] = (data, value) => data.name = value.Text,
        ["FindType"] = (data, value) => data.type = value.Get<znFindType>(),
        ["Distance"] = (data, value) => (data.distance, data.dataDistance) = Distance(value),
        ["DistanceSearch"] = (data, value) => (data.distanceSearch, data.dataDistanceSearch) = Distance(value),
        ["Width"] = (data, value) => data.width = value.Float,
        ["Offset"] = (data, value) => data.offset = value.Float,
        ["Center"] = (data, value) => data.center = value.Get<znFindCenter>(),
        ["SetLastPosition"] = (data, value) => data.isLastPosition = value.Bool,
        ["Indicator"] = (data, value) => data.indicatorKey = value.Text,
        ["IndicatorType"] = (data, value) => data.indicatorProcess = value.Get<znIndicatorProcess>(),
        ["CharacterType"] = (data, value) => data.characterType = value.Get<znCharacterType>(),
        ["TribeType"] = (data, value) => data.tribeType = value.Get<znTribeType>(),
        ["Attribute"] = (data, value) => data.attributeType = value.Get<znAttributeType>(),
    };

    znFindTargetData? _ownerCentered;

    public string name { get; private set; } = "";
    public znFindType type { get; private set; }
    public znFindCenter center { get; private set; }

    /// <summary>The reach; of a box its length.</summary>
    public float distance { get; private set; }
    public znDistanceType dataDistance { get; private set; }

    /// <summary>How far the target may be around whom is searched.</summary>
    public float distanceSearch { get; private set; }
    public znDistanceType dataDistanceSearch { get; private set; }

    /// <summary>Of a box: how high it is, and how far before the searcher it begins.</summary>
    public float width { get; private set; }
    public float offset { get; private set; }

    /// <summary>Around the place where the last target stood, even if he has moved on.</summary>
    public bool isLastPosition { get; private set; }

    /// <summary>Only such ones; Count lets all pass.</summary>
    public znCharacterType characterType { get; private set; } = znCharacterType.Count;
    public znTribeType tribeType { get; private set; } = znTribeType.Count;
    public znAttributeType attributeType { get; private set; } = znAttributeType.Count;

    /// <summary>The layout of the field on the ground; none for most.</summary>
    public string indicatorKey { get; private set; } = "";
    public znIndicatorProcess indicatorProcess { get; private set; }

    /// <summary>The field that is shown now, and its shape as the ground shows it.</summary>
    public znIndicator? indicator { get; private set; }
    public znShapeTest? ellipse { get; private set; }

    /// <summary>It looks anew each time, instead of keeping the target.</summary>
    public bool IsNewFindTarget => Asks(dataDistance) || Asks(dataDistanceSearch);

    /// <summary>It finds one.</summary>
    public bool IsOneTargetType => type is znFindType.RandomEnemy or znFindType.FarEnemy or znFindType.AllyHPLow or znFindType.ShieldTarget;

    public static znFindTargetData Load(znXmlNode element)
    {
        var data = new znFindTargetData();
        element.Read(data, Setters);
        return data;
    }

    /// <summary>One that can be changed.</summary>
    public znFindTargetData Copy()
    {
        var copy = (znFindTargetData)MemberwiseClone();
        (copy.indicator, copy.ellipse, copy._ownerCentered) = (null, null, null);
        return copy;
    }

    /// <summary>The middle of a box lies half its length ahead.</summary>
    public float GetOffset() => type == znFindType.Collider ? distance * 0.5f + offset : offset;

    public bool IsShowIndicator(znIndicatorProcess process) => indicatorKey.Length > 0 && process == indicatorProcess;

    /// <summary>Shows on the ground where a blow will land.</summary>
    /// <param name="time">Seconds until then.</param>
    /// <param name="size">Below 0: the reach of the attacker.</param>
    public znIndicator? NewIndicator(znCharacter? attacker, float time, float size)
    {
        if (!attacker)
        {
            Log.Error("전달인자 비정상!");
            return null;
        }
        indicator = znIndicatorPool.Instance.New(this, indicatorKey);
        if (!indicator) return null;
        if (size < 0) size = attacker.GetDataDistance(this);
        if (type == znFindType.Collider) indicator.SetData(new(distance, width), new(GetOffset(), 0), 0);
        else indicator.SetData(new(size), Vector2.Zero, 0);
        indicator.SetTime(time);
        return indicator;
    }

    public void ClearIndicator() => (indicator, ellipse) = (null, null);

    public znShapeTest CreateEllipse() => ellipse ??= new();

    public void AddDistanceRate(float rate) => distance *= 1 + rate;

    public void SetDistance(float distance) => this.distance = distance;

    /// <summary>The same search around the searcher, as far as the target may be: it finds the one around whom is searched then.</summary>
    public znFindTargetData OwnerCentered()
    {
        if (_ownerCentered is not null) return _ownerCentered;
        _ownerCentered = Copy();
        (_ownerCentered.center, _ownerCentered.dataDistance, _ownerCentered.distance) = (znFindCenter.Owner, dataDistanceSearch, distanceSearch);
        return _ownerCentered;
    }

    /// <summary>What a field has fixed, for a search that asks for it; itself for any other.</summary>
    public znFindTargetData Fixed(znFindTargetData? fixedData, bool isPositionType)
    {
        if (type != znFindType.Position || fixedData is null) return this;
        if (!isPositionType) return fixedData;
        var copy = fixedData.Copy();
        copy.type = znFindType.Position;
        return copy;
    }

    /// <summary>A copy under another name that searches as far as a blow reaches.</summary>
    public znFindTargetData CopyForAttack(string name)
    {
        var copy = Copy();
        (copy.name, copy.dataDistance) = (name, znDistanceType.Attack);
        return copy;
    }

    static bool Asks(znDistanceType source) => source is znDistanceType.Attack or znDistanceType.Skill;

    static (float, znDistanceType) Distance(znXmlValue value) =>
        Enum.TryParse<znDistanceType>(value.Text, out var source) && !char.IsAsciiDigit(value.Text[0]) ? (0, source) : (value.Float, znDistanceType.None);
}
