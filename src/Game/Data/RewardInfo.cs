using System.Text.Json.Serialization;

namespace Wardens.Game;

/// <summary>A reward as answers, letters and documents carry it.</summary>
public sealed class znRewardInfoParam
{
    public List<znRewardMeta> metaList = [];
    public int type;
    public int value;
    public float count;
    public bool isVIP;

    public znRewardInfoParam()
    {
    }

    /// <param name="value">The key of what is given.</param>
    public znRewardInfoParam(znRewardType type, int value, float count = 1) => (pType, pValue, pCount) = (type, value, count);

    public znRewardInfoParam(znE_GOODS_TYPE goods, float count) : this(znRewardType.Goods, (int)goods, count)
    {
    }

    public znRewardInfoParam(znDataInfoReward reward) => SetData(reward);

    [JsonIgnore] public znRewardType pType { get => (znRewardType)type; set => type = (int)value; }
    [JsonIgnore] public int pValue { get => value; set => this.value = value; }

    /// <summary>What is set here is rounded to a whole number, halves to the even one.</summary>
    [JsonIgnore] public float pCount { get => count; set => count = MathF.Round(value); }

    /// <summary>True when the shop product that is given stands in the VIP shop.</summary>
    [JsonIgnore] public bool pIsVIP { get => isVIP; set => isVIP = value; }

    public void SetData(znDataInfoReward reward)
    {
        (pType, pValue, pCount, pIsVIP) = (reward.type, reward.value, reward.count, false);
        metaList.Clear();
    }

    public void SetMeta(znRewardMeta meta) => metaList.Add(meta with { });

    public znRewardMeta? GetMeta(znRewardMetaType kind) => metaList.Find(meta => meta.type == (int)kind);

    /// <summary>True when both give the same thing in the same way, so that their counts can be added.</summary>
    public bool isSame(znRewardInfoParam other) => type == other.type && value == other.value
        && (metaList.Count == 0 || metaList.Count != other.metaList.Count || metaList.TrueForAll(other.metaList.Contains));
}

/// <summary>How a reward was paid out.</summary>
public enum znRewardMetaType
{
    /// <summary>How many copies of a warden were paid out as stones.</summary>
    LeaderStone
}

/// <summary>A further fact about a reward.</summary>
public sealed record znRewardMeta
{
    public int type;
    public float value;
}

/// <summary>An entry of a time reward or of a request's rewards, with the icon to show.</summary>
public sealed class znTimeRewardInfoParam
{
    public znRewardInfoParam data = new();
    public string atlasName = "";
    public string iconName = "";
    public int key;
    public int count;
}
