/*
 * Carries out a named AI order that one actor gives to himself or to others. Order looks up the
 * record, counts repeats on the spreader, gathers the receivers by range and prepares each one
 * through the Kinds table. Only then does it switch the receiver's chart or state, because several
 * preparations leave a destination in his reservationValue for the state that comes next. A
 * receiver whose preparation fails is forced into his default state instead.
 */
using System.Globalization;

namespace Wardens.Game;

/// <summary>Lets one actor tell others what to do.</summary>
public static class znAIOrderExecutor
{
    /// <summary>Prepares an order for an actor; false when he cannot obey. Orders that need no preparation have no entry.</summary>
    static readonly Dictionary<znAIOrderType, Func<znAIOrderData, znCharacter, znCharacter, bool>> Kinds = new()
    {
        [znAIOrderType.SetTarget] = (_, spreader, receiver) =>
        {
            // A receiver who already has a target counts as unable to obey, so Order sends him to
            // his default state and leaves that target alone.
            if (receiver.comTarget.target) return false;
            receiver.comTarget.SetbaseTarget(spreader.comTarget.target);
            return true;
        },
        [znAIOrderType.RandomMove] = (order, _, receiver) => Number(order) is var radius && znGlobalObject.curScene is { } scene && scene
            && SetPos(receiver, radius > 0 ? scene.GetRandomPosition(receiver.position, radius) : scene.GetRandomPosition()),
        [znAIOrderType.MemberFormation] = (_, spreader, receiver) =>
        {
            // The formation is laid out from the spreader's position, and the call then moves the
            // place to the spot for this receiver's uid.
            var place = spreader.position;
            znGameUtil.GetMemberFormationPos(spreader.info.key, receiver.info.uid, Vector3.UnitX, ref place);
            return SetPos(receiver, place);
        },
        [znAIOrderType.ResetPosition] = (_, _, _) => znBattleScene.battle is { isBattleActive: true } battle && ResetPosition(battle),
        [znAIOrderType.FindData] = (order, _, _) =>
        {
            // Without a battle processor the order fails. The search is set on the processor and
            // not on the receiver, so each further receiver sets the same value again.
            if (znBattleScene.battle?.processor is not { } processor) return false;
            processor.SetFindData(order.param);
            return true;
        },
        [znAIOrderType.RandomSpeech] = (_, _, _) => znGlobalObject.curScene is znLobbyScene && Speak(),
        [znAIOrderType.MoveDistance] = (order, _, receiver) => Number(order) is not 0 and var distance && SetPos(receiver, Ahead(receiver, distance)),
        [znAIOrderType.TargetPosition] = (order, _, receiver) => ToTarget(receiver, znFindTargetTable.Instance.GetData(order.param)),
    };

    /// <summary>Gives an order. An actor who cannot obey returns to his default state.</summary>
    public static void Order(znCharacter spreader, string orderName)
    {
        if (znAIDataRegistry.Instance.GetAIOrderData(orderName) is not { } order) return;
        var ai = spreader.comAI;
        // Compares types, not order names, and must run before prevOrder is overwritten.
        // RandomMove, RandomMove, SetTarget gives the counts 1, 2, 1.
        ai.orderCount = ai.prevOrder == order.orderType ? ai.orderCount + 1 : 1;
        ai.prevOrder = order.orderType;
        // A System order runs its preparation once, with the spreader in both roles. Its result is
        // ignored and executeData is not applied, so a failure does not send him to his default
        // state.
        if (order.orderRange == znAIOrderRange.System)
        {
            PreProcess(order, spreader, spreader);
            return;
        }
        using var receivers = TargetList.New();
        GetTargetList(spreader, order, receivers);
        foreach (var receiver in receivers)
        {
            // Tested here and not while gathering, so that an actor who dies through an earlier
            // receiver's change is skipped too.
            if (!receiver || receiver.isDead) continue;
            var execute = order.executeData;
            if (!PreProcess(order, spreader, receiver)) receiver.comAI.ChangeAIForce(znAIChangeType.Default);
            else if (execute?.type == znAIExecuteType.AIChart) receiver.comAI.ChangeAIChart(execute.value);
            else if (execute?.type == znAIExecuteType.AIState)
            {
                // ChangeAI refuses an actor under CC or DisableControl and clears his reserved
                // values. The forced way passes both, though not AllStop; it is taken when param
                // is "true" or when an actor under CC orders himself.
                if (execute.param.Equals("true", StringComparison.OrdinalIgnoreCase) || receiver == spreader && receiver.IsState(znCharacterState.CC))
                    receiver.comAI.ChangeAIForce(znAIChangeType.Clear, execute.value);
                else receiver.comAI.ChangeAI(znAIChangeType.Clear, execute.value);
            }
        }
    }

    /// <summary>Reserves a place to go to for the next state.</summary>
    public static bool SetPos(znCharacter? receiver, Vector3 pos)
    {
        if (!receiver) return false;
        var bag = receiver.comAI.reservationValue;
        // AddMeta logs an error and keeps the old value when a key is present, so a place left
        // from an earlier order must go first. Other keys in the bag stay.
        bag.RemoveMeta(znMetaKey.PosX);
        bag.RemoveMeta(znMetaKey.PosY);
        bag.RemoveMeta(znMetaKey.PosZ);
        bag.AddMeta(znMetaKey.PosX, pos.X);
        bag.AddMeta(znMetaKey.PosY, pos.Y);
        bag.AddMeta(znMetaKey.PosZ, pos.Z);
        return true;
    }

    static bool PreProcess(znAIOrderData order, znCharacter spreader, znCharacter receiver) =>
        !Kinds.TryGetValue(order.orderType, out var prepare) || prepare(order, spreader, receiver);

    /// <summary>
    /// Copies the actors into a list of its own, so state changes made by Order do not disturb a
    /// collection that is being walked. A range without a case leaves the list empty, and the order
    /// then reaches nobody.
    /// </summary>
    static void GetTargetList(znCharacter spreader, znAIOrderData order, List<znCharacter> receivers)
    {
        var all = znCharacterManager.Instance;
        switch (order.orderRange)
        {
            // Summons and the player's side belong to no group, so their order reaches only themselves.
            case znAIOrderRange.Self:
            case znAIOrderRange.SpawnGroup when spreader.comAI.orderGroup == 0:
                receivers.Add(spreader);
                break;
            // The range names a teamType and not a relation to the spreader: an actor of team
            // Enemy who orders Enemy reaches his own side, himself included.
            case znAIOrderRange.Ally or znAIOrderRange.Enemy:
                var team = order.orderRange == znAIOrderRange.Ally ? znTeamType.Ally : znTeamType.Enemy;
                foreach (var actor in all.characterList)
                    if (actor && actor.info.data.teamType == team) receivers.Add(actor);
                break;
            case znAIOrderRange.SpawnGroup:
                all.GetOrderGroup(spreader, receivers);
                break;
            case znAIOrderRange.DeckMember:
                receivers.AddRange(znBattleScene.battle?.GetDeckMembers(spreader.info.key) ?? []);
                break;
            case znAIOrderRange.Leaders:
                // Deck entries whose character is not found are passed over.
                foreach (var place in Deck())
                    if (all.GetCharacter(place.key) is { } leader) receivers.Add(leader);
                break;
        }
    }

    static List<znDeckPosParam> Deck() => Player.GetBattleDeckInfo()?.deckList ?? [];

    /// <summary>Sends captain and wardens back to their places.</summary>
    static bool ResetPosition(znBattleScene battle)
    {
        // Handles the whole deck in one call and ignores the receiver, so an order with several
        // receivers repeats it for each. The places are laid out around the captain's present
        // position.
        if (Player.GetBattleDeckInfo() is not { } deck || battle.pc is not { } captain) return false;
        var places = znGameUtil.GetLeaderFormation(deck.formation, Vector3.UnitX, captain.character.position);
        // An entry whose index has no place gets no order: with 5 places, indexes 0 to 4 move and
        // 5 is skipped.
        foreach (var entry in deck.deckList)
            if (entry.index < places.Count) battle.BattleOrder(entry.key, entry.uid, znBattleOrderType.Move_Point, Vector3.UnitX, places[entry.index]);
        return true;
    }

    /// <summary>Lets an actor in the camp say one of his lines.</summary>
    static bool Speak()
    {
        using var leaders = TargetList.New();
        znCharacterManager.Instance.GetLeaders(leaders);
        // Next(0) would return 0 and the index would then fail on an empty list.
        if (leaders.Count == 0) return false;
        var speaker = leaders[DataHost.Now.Random.Next(leaders.Count)];
        // A speaker without a text stays silent, yet the order still counts as obeyed.
        if (znGameTipTable.Instance.GetData(speaker.info.key) is { Length: > 0 } text)
            znSpeechBubbleManager.Instance.SetData(speaker, text, znSpeechBubbleType.Normal, isGameText: false);
        return true;
    }

    /// <summary>A place in front of the receiver, or behind him when a wall is near.</summary>
    static Vector3 Ahead(znCharacter receiver, float distance)
    {
        var (from, way) = (receiver.position, receiver.GetForward() * distance);
        var goal = Free(from, from + way);
        // With a forward vector of length 1 and a distance of 4, a wall 3 ahead gives a goal 3
        // ahead. A wall 0.5 ahead leaves less than 1, so he goes up to 4 backwards, where a wall
        // can stop him as well.
        return Vector3.Distance(from, goal) < 1 ? Free(from, from - way) : goal;
    }

    static Vector3 Free(Vector3 from, Vector3 to) => App.Current.Navigation.HitsWall(from, to, out var wall) ? wall.Point : to;

    /// <summary>Sends the receiver to the one that the search finds, until both touch.</summary>
    static bool ToTarget(znCharacter receiver, znFindTargetData? findData)
    {
        using var found = TargetList.New();
        // Takes the first result only, and fails if that is the receiver himself.
        if (!receiver.comTarget.Search(findData, Vector3.Zero, found) || found is not [var goal, ..] || goal == receiver) return false;
        var (way, touch) = (goal.position - receiver.position, goal.radius + receiver.radius);
        var distance = way.Length();
        // Goes 1 further than bare contact: at distance 10 with radii 1 and 2, touch is 3 and he
        // moves 8, which leaves 2 between the centres. Closer than touch the order fails. The
        // small limit avoids dividing by zero when both stand on one spot.
        return distance >= touch && SetPos(receiver, receiver.position + (distance > 1e-5f ? way / distance * (distance - touch + 1) : Vector3.Zero));
    }

    /// <summary>
    /// Reads a point as the decimal sign in any locale. Missing or unreadable text gives 0, which
    /// RandomMove takes as a place anywhere in the scene and MoveDistance refuses.
    /// </summary>
    static float Number(znAIOrderData order) => float.TryParse(order.param, CultureInfo.InvariantCulture, out var number) ? number : 0;
}
