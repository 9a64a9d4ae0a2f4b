using System.Globalization;

namespace Wardens.Game;

/// <summary>Where the distance of a search comes from: the number itself, or a reach of the searching actor.</summary>
public enum znDistanceType { None, Attack, Search, Skill, Projectile }

/// <summary>Whether a search is centred on its owner or on his target.</summary>
public enum znFindCenter { Owner, Target }

/// <summary>Who shows the field on the ground: the action, or the projectile.</summary>
public enum znIndicatorProcess { Action, Projectile }

/// <summary>A search: which targets an actor looks for, and how far. All scripts that name it share it, so copy it before you change anything.</summary>
public sealed class znFindTargetData
{
    znFindTargetData? _ownerCentered;

    public znFindTargetData(znXmlNode node)
    {
        name = node.Get("Name");
        type = node.Get("FindType", znFindType.All);
        center = node.Get("Center", znFindCenter.Owner);
        (distance, dataDistance) = GetDistance(node, "Distance");
        (distanceSearch, dataDistanceSearch) = GetDistance(node, "DistanceSearch");
        width = node.Get("Width", 0f);
        offset = node.Get("Offset", 0f);
        isLastPosition = node.Get("SetLastPosition", false);
        characterType = node.Get("CharacterType", znCharacterType.Count);
        tribeType = node.Get("TribeType", znTribeType.Count);
        attributeType = node.Get("Attribute", znAttributeType.Count);
        indicatorKey = node.Get("Indicator");
        indicatorProcess = node.Get("IndicatorType", znIndicatorProcess.Action);
        node.CheckAttrs();
    }

    public string name { get; private set; }
    public znFindType type { get; private set; }
    public znFindCenter center { get; private set; }

    /// <summary>The reach; of a box its length.</summary>
    public float distance { get; private set; }
    public znDistanceType dataDistance { get; private set; }

    /// <summary>How far away the target may be when the search is centred on him.</summary>
    public float distanceSearch { get; }
    public znDistanceType dataDistanceSearch { get; }

    /// <summary>Of a box: how high it is, and how far before the searcher it begins.</summary>
    public float width { get; }
    public float offset { get; }

    /// <summary>Around the place where the last target stood, even if he has moved on.</summary>
    public bool isLastPosition { get; }

    /// <summary>Limits the search to such characters; Count allows all.</summary>
    public znCharacterType characterType { get; }
    public znTribeType tribeType { get; }
    public znAttributeType attributeType { get; }

    /// <summary>The layout of the field on the ground; none for most.</summary>
    public string indicatorKey { get; }
    public znIndicatorProcess indicatorProcess { get; }

    /// <summary>The field that is shown now, and its shape as the ground shows it.</summary>
    public znIndicator? indicator { get; private set; }
    public znShapeTest? ellipse { get; private set; }

    /// <summary>It looks anew each time, instead of keeping the target.</summary>
    public bool IsNewFindTarget => Asks(dataDistance) || Asks(dataDistanceSearch);

    /// <summary>It finds a single target.</summary>
    public bool IsOneTargetType => type is znFindType.RandomEnemy or znFindType.FarEnemy or znFindType.AllyHPLow or znFindType.ShieldTarget;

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

    /// <summary>The same search centred on its owner. It finds the target that this one is then centred on.</summary>
    public znFindTargetData OwnerCentered()
    {
        if (_ownerCentered is not null) return _ownerCentered;
        _ownerCentered = Copy();
        (_ownerCentered.center, _ownerCentered.dataDistance, _ownerCentered.distance) = (znFindCenter.Owner, dataDistanceSearch, distanceSearch);
        return _ownerCentered;
    }

    /// <summary>For the type Position, the search that the last field on the ground has fixed; for all others this one.</summary>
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

    /// <summary>Reads a distance: a number, or the name of a reach.</summary>
    public static (float Distance, znDistanceType Source) GetDistance(znXmlNode node, string attribute) =>
        float.TryParse(node.Get(attribute, "0"), CultureInfo.InvariantCulture, out var number) ? (number, znDistanceType.None) : (0, node.Get(attribute, znDistanceType.None));
}
