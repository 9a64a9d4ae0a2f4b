namespace Wardens.Game;

public sealed partial class znTargetComponent
{
    const int MostAttackers = 5;

    readonly List<(znCharacter Attacker, float Aggro, double Until)> aggroList = [];

    /// <summary>Adds an attacker to the preferred targets. The one with the highest value comes first, and of equals the earliest.</summary>
    public void AddAggro(znCharacter? attacker, float value = 0) => AddAggro(attacker, value, double.MaxValue);

    /// <summary>The same for some seconds.</summary>
    public void AddAggroDelayClear(znCharacter? attacker, float delay) => AddAggro(attacker, delay, App.Current.Clock.Now + delay);

    public void ClearAggro()
    {
        SetTarget(null);
        aggroList.Clear();
    }

    /// <summary>Holds on to what a field on the ground shows until the blow has landed.</summary>
    public void SetTargetByIndicator(znFindTargetData? findData, Vector3 position)
    {
        using var found = TargetList.New();
        if (findData is not null) Search(findData, Vector3.Zero, found);
        (fixedFindData, fixedTargetPosition) = (findData, position);
        AddAggroDelayClear(found.Count > 0 ? found[0] : null, 1);
    }

    public void SetFixedTarget(znCharacter? actor)
    {
        baseTarget = actor;
        if (!actor)
        {
            ClearAggro();
            return;
        }
        AddAggro(actor);
        fixedTargetPosition = actor.position;
    }

    protected override void Update()
    {
        if (aggroList.Count == 0) return;
        var now = App.Current.Clock.Now;
        for (var i = aggroList.Count - 1; i >= 0; i--)
            if (aggroList[i].Until <= now || !aggroList[i].Attacker || aggroList[i].Attacker.isDead) aggroList.RemoveAt(i);
    }

    bool HasAggro(znCharacter actor)
    {
        foreach (var entry in aggroList)
            if (entry.Attacker == actor) return true;
        return false;
    }

    void AddAggro(znCharacter? attacker, float value, double until)
    {
        if (!attacker || attacker.info.data.noTargeting || !IsOpponent(attacker)) return;
        for (var i = aggroList.Count - 1; i >= 0; i--)
        {
            var entry = aggroList[i];
            if (entry.Attacker && !entry.Attacker.isDead && entry.Attacker != attacker) continue;
            // A known attacker keeps his value and his time when they are higher than the new ones.
            if (entry.Attacker == attacker) (value, until) = (Math.Max(value, entry.Aggro), Math.Max(until, entry.Until));
            aggroList.RemoveAt(i);
        }
        var place = aggroList.Count;
        while (place > 0 && aggroList[place - 1].Aggro < value) place--;
        aggroList.Insert(place, (attacker, value, until));
        if (aggroList.Count > MostAttackers) aggroList.RemoveAt(MostAttackers);
    }
}
