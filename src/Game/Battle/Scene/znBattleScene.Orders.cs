namespace Wardens.Game;

public sealed partial class znBattleScene
{
    /// <summary>Wardens are sent no further than this from where the player has pointed.</summary>
    const float Reach = 3;

    /// <summary>Calls a warden with his followers, or the whole line, to the captain.</summary>
    public void BattleOrder(znCharacter commander, znBattleOrderType type)
    {
        if (!pc) return;
        if (type == znBattleOrderType.Call)
        {
            BattleCallProcess(commander.info.uid, pc.character.info.uid);
            foreach (var member in GetDeckMembers(commander.info.key) ?? []) BattleCallProcess(member.info.uid, pc.character.info.uid);
        }
        else if (type == znBattleOrderType.Call_All) BattleOrder(commander, type, new(znGamePad.instance?.dir ?? Vector2.Zero, 0), pc.character.position);
    }

    public bool BattleOrder(znCharacter commander, znBattleOrderType type, Vector3 direction, Vector3 point) =>
        BattleOrder(commander.info.key, commander.info.uid, type, direction, point);

    /// <summary>Sends one of the watch, or with Call_All everyone but the captain, to a place, where they stand ready for that direction; false when nobody
    /// can stand there.</summary>
    public bool BattleOrder(int key, ulong uid, znBattleOrderType type, Vector3 direction, Vector3 point)
    {
        if (!znGameUtil.GetValidPosition(point, Reach, out point)) return false;
        if (direction == Vector3.Zero) direction = Vector3.UnitX;
        if (type == znBattleOrderType.Move_Point) BattleGroupMoveProcess(key, uid, point, direction);
        else if (type == znBattleOrderType.Call_All && Player.GetBattleDeckInfo() is { } deck)
        {
            var places = znGameUtil.GetLeaderFormation(deck.formation, direction, point);
            foreach (var slot in deck.deckList)
                if (slot.key != Player.pcInfo.key && slot.index < places.Count)
                    BattleGroupMoveProcess(slot.key, slot.uid, znGameUtil.GetValidPosition(places[slot.index], Reach, out var goal) ? goal : point, direction);
        }
        return true;
    }

    /// <summary>Casts a skill, with its cut-in if it has one.</summary>
    /// <param name="isAuto">The player has not pressed anything.</param>
    public void RunSkill(znCharacter? actor, znSkill? skill, bool isAuto)
    {
        if (!actor || skill is null) return;
        var data = skill.info.data;
        if (data.CheckSummonToTargetPos())
        {
            if (!actor.comTarget.ForceFindTarget())
            {
                actor.comSkill.isRunnigSkill = false;
                if (!isAuto) znSpeechBubbleManager.Instance.SetData(actor, "", znSpeechBubbleType.SkillFail);
                return;
            }
            actor.comTarget.summonToTargetPosition = actor.comTarget.lastTargetPosition;
        }
        if (!isUnseen) znSpeechBubbleManager.Instance.SetData(actor, data._name, znSpeechBubbleType.Skill, isGameText: false, time: 1);
        actor.Ring?.Widen();
        autoManger.SetGlobalCoolTime();
        if (Player.isSkipTimeline || data.timeline.Length == 0) actor.comSkill.RunSkill(skill.info.index);
        else znSkillTimelinePlayer.Instance.Play(actor, skill);
    }

    /// <summary>Drops a number of things where an actor stands. He may be gone by then.</summary>
    public void NewDropItem(znCharacter actor, string icon, int count)
    {
        if (!isUnseen && count > 0) Run(C_Drop(actor.position, actor.radius, icon, count));
    }

    public void RemoveDropItem(znBattleDropItem item) => dropItem.Remove(item);

    /// <summary>Lets the camera follow an actor; without one, the captain.</summary>
    public znGameCamera? ChangeCameraTarget(znCharacter? actor)
    {
        if (znStageManager.Instance.comStage is not { } stage) return null;
        if ((actor ? actor : pc ? pc.character : null) is { } followed) stage.camera.SetTarget(followed);
        processor?.CharacterRendering();
        return stage.camera;
    }

    /// <summary>Moves the camera from one speaker to the next. The captain takes the place of one who is missing.</summary>
    public void ChangeDialogCameraTarget(znCharacter? start, znCharacter? end)
    {
        if (znStageManager.Instance.comStage is not { } stage || !pc) return;
        stage.camera.SetDialogTarget(start ? start : pc.character, end ? end : pc.character);
        processor?.CharacterRenderingDialog();
    }

    /// <summary>Turns to a speaker.</summary>
    public void ChangeDialogCameraTarget(znCharacter? actor)
    {
        if (!actor || znStageManager.Instance.comStage is not { } stage) return;
        stage.camera.SetDialogTarget(actor);
        processor?.CharacterRenderingDialog();
    }

    protected override void CBStartSkillEndProcess()
    {
        if (pc) pc.character.AddState(znCharacterState.DisableControl, false);
    }

    internal static void BattleCallProcess(ulong uid, ulong commanderUid)
    {
        if (znCharacterManager.Instance.GetCharacter(uid) is not { isDead: false } called) return;
        var bag = called.comAI.reservationValue;
        bag.RemoveMeta(znMetaKey.Target);
        bag.AddMeta(znMetaKey.Target, commanderUid);
        called.comSkill.ForgetPressed();
        called.comAI.ChangeAI(znAIChangeType.Clear, "AIS_ForceMoveTarget");
    }

    /// <summary>A leader goes to a place, and those who follow him to theirs around it.</summary>
    void BattleGroupMoveProcess(int key, ulong uid, Vector3 point, Vector3 direction)
    {
        BattleMoveProcess(uid, point);
        if (Player.GetLeaderDeckInfo(key) is not { } deck) return;
        foreach (var member in deck.members)
        {
            var place = member.pos;
            znGameUtil.GetMemberFormation(direction, ref place);
            if (member.key != 0) BattleMoveProcess(member.uid, znGameUtil.GetValidPosition(point + place, Reach, out var goal) ? goal : point);
        }
    }

    static void BattleMoveProcess(ulong uid, Vector3 point)
    {
        if (znCharacterManager.Instance.GetCharacter(uid) is not { isDead: false } sent) return;
        var bag = sent.comAI.reservationValue;
        bag.RemoveMeta(znMetaKey.DefaultRatation);
        bag.AddMeta(znMetaKey.DefaultRatation, 1);
        TargetSetPosition(sent, point);
        // The summons of a warden go with him.
        if (sent.info.data.characterType != znCharacterType.WardenLeader || !sent.info.IsExistBuff(znE_BUFF_TYPE.Summon)) return;
        foreach (var actor in znCharacterManager.Instance.characterList)
            if (actor && actor.comActor is znSummonComponent { summoner: { } summoner } && summoner == sent) TargetSetPosition(actor, point);
    }

    static void TargetSetPosition(znCharacter actor, Vector3 point)
    {
        if (actor.isDead) return;
        actor.comSkill.ForgetPressed();
        znAIOrderExecutor.SetPos(actor, point);
        actor.comAI.ChangeAI(znAIChangeType.Clear, "AIS_ForceMove");
    }

    IEnumerator<Wait> C_Drop(Vector3 position, float radius, string icon, int count)
    {
        yield return Wait.Seconds(1);
        for (var i = 0; i < count; i++)
        {
            dropItem.New()?.SetData(position, radius, icon);
            yield return Wait.Seconds(0.1f);
        }
    }
}
