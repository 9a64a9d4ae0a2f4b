using static Wardens.Game.znOtherDataType;

namespace Wardens.Game;

/// <summary>One of the captains who keep the player company: who he is, and how eagerly he plays.</summary>
public sealed class CaptainData(RowReader e)
{
    public string name { get; } = e.Text("Param1");
    public int portrait { get; } = e.Key("Param2", znDataInfoType.Portrait);
    public string words { get; } = e.Text("Param3");

    /// <summary>His favourite wardens, the dearest first.</summary>
    public List<int> wardens { get; } = e.Keys("Param4", znDataInfoType.Character);

    /// <summary>0 for a casual player, 1 for an eager one.</summary>
    public float eager { get; } = e.Float("Param5");

    /// <summary>A letter for each day of the week, from Sunday; a dash where he does not play.</summary>
    public string evenings { get; } = e.Text("Param6");

    /// <summary>How many days after the server's first start he set out.</summary>
    public int start { get; } = e.Int("Param7");
}

/// <summary>How far a casual and an eager player have come after a number of evenings.</summary>
public sealed class CaptainPaceData(RowReader e)
{
    public int evening { get; } = e.Int("Param1");
    public float casualLamp { get; } = e.Float("Param2");
    public float casualLevel { get; } = e.Float("Param3");
    public float casualPower { get; } = e.Float("Param4");
    public float casualWardens { get; } = e.Float("Param5");
    public float casualTeam { get; } = e.Float("Param6");
    public float eagerLamp { get; } = e.Float("Param7");
    public float eagerLevel { get; } = e.Float("Param8");
    public float eagerPower { get; } = e.Float("Param9");
    public float eagerWardens { get; } = e.Float("Param10");
    public float eagerTeam { get; } = e.Float("Param11");
}

public sealed partial class znOtherDataTable
{
    public List<CaptainData> captains { get; } = [];

    /// <summary>Evening by evening, from 0.</summary>
    public List<CaptainPaceData> captainPace { get; } = [];

    void LoadCaptains(ListReader lists)
    {
        lists.Read(Captain, captains, e => new(e), goesOn: true);
        lists.Read(CaptainPace, captainPace, e => new(e));
    }
}
