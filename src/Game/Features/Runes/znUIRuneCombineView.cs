/*
 * Gathers one set of runes on the table, plays an effect and then sends the combine request.
 * _slots holds the uids, and Refresh derives the cells, the buttons and the marks in the box from
 * it, so a change to _slots shows only after Refresh. Touches fill single places, while the two
 * automatic buttons go through FullSets and Fill. Both combine buttons end in PlayAnimation, which
 * takes the request as a callback. AnimationOff stops the effect and puts the nodes back, whether
 * it ended, was cancelled or the view was left.
 */
namespace Wardens.Game;

/// <summary>Three runes of a grade make one of the next. Nothing is used up before they have risen into the ring.</summary>
public sealed class znUIRuneCombineView : znUIRuneTapBase
{
    const float Rise = 0.5f, Delay = 0.08f, Flash = 0.25f;
    const int CelebratedGrade = (int)znE_GRADE.SR;

    static readonly Color Dark = new(0x5A, 0x6A, 0xA8);

    [Child] Node MaterialRunes, CombineEffectSkeleton;
    [Child] Image Info, ResultGrade, Dusk;
    [Child] Button BtnCombine, BtnCombineAll, BtnCombineAuto, BtnClear;

    /// <summary>
    /// Home is the place at creation. The tweens and AnimationOff count from it, so a broken-off
    /// movement leaves no offset behind.
    /// </summary>
    readonly List<(znUIRuneInfoItem Cell, Vector2 Home)> _materials = [];

    /// <summary>What lies in each place; 0 for nothing.</summary>
    ulong[] _slots = [];

    Job _animation;
    Action? _complete;

    /// <summary>The first rune that lies there. All others have its grade.</summary>
    znRuneInfo? firstRune => _slots.Select(Player.GetRuneInfo).FirstOrDefault(rune => rune is not null);

    int materialCount => _slots.Count(uid => uid != 0);

    protected override void Opened() => Array.Clear(_slots);

    public override void SetTapData(object? param) => Refresh();

    public override void SetData(znRuneInfo rune)
    {
        // The top grade is refused because the view shows and makes grade + 1. That the runes
        // share a grade comes from Refresh, which narrows the box to the grade and itemType of the
        // first one.
        if (rune.data!.grade >= (int)znE_GRADE.SSR) Ui.MessageBoxGameText("GT_OverGradeCombineRune");
        else if (!_slots.Contains(rune.uid) && Array.IndexOf(_slots, 0ul) is >= 0 and var free)
        {
            _slots[free] = rune.uid;
            Refresh();
            Run(Tween.Run(0.18f, Ease.OutBack, t => _materials[free].Cell.Node.Rect!.Place = _materials[free].Home - new Vector2(0, 24 * (1 - t)), real: true));
        }
    }

    public override void RemoveData(znRuneInfo? rune)
    {
        AnimationOff();
        // Null empties the whole table. A single rune leaves a gap, which the next SetData or Fill
        // takes first.
        for (var i = 0; i < _slots.Length; i++)
            if (rune is null || _slots[i] == rune.uid) _slots[i] = 0;
        Refresh();
    }

    /// <summary>Registers a callback for the end of the animation, for the tutorial.</summary>
    public void TutoRegisterCompleteEvent(Action cb) => _complete += cb;

    public void TutoUnRegisterCompleteEvent(Action cb) => _complete -= cb;

    protected override void Created()
    {
        foreach (var cell in MaterialRunes.GetAll<znUIRuneInfoItem>()) _materials.Add((cell, cell.Node.Rect!.Place));
        // The length of _slots is the size of a set in all the arithmetic here. The smaller number
        // wins, so each slot has a cell to show it.
        _slots = new ulong[Math.Min(_materials.Count, otherData.runeCombineCount)];
    }

    protected override void Deactivated()
    {
        base.Deactivated();
        AnimationOff();
    }

    void Refresh()
    {
        // The box may have changed.
        for (var i = 0; i < _slots.Length; i++)
            if (Player.GetRuneInfo(_slots[i]) is null) _slots[i] = 0;
        var first = firstRune;
        // Grade 0 stands for an empty table; passed on to SetCombineData, it lets the box show
        // runes of any grade.
        var grade = first?.data!.grade ?? 0;
        foreach (var (i, uid) in _slots.Index()) _materials[i].Cell.SetData(Player.GetRuneInfo(uid));
        ResultGrade.Node.Active = first is not null;
        Info.Color = first is null ? Dark : znGameUtil.GetColotByString(znGameUtil.GetRankHexColorCode(grade + 1));
        if (first is not null) znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeIcon(grade + 1), ResultGrade);
        var isSet = first is not null && HasSet(Candidates(first));
        BtnCombine.Interactable = materialCount == _slots.Length;
        (BtnCombineAll.Interactable, BtnCombineAuto.Interactable, BtnClear.Interactable) = (isSet, isSet || first is null, first is not null);
        // Only the look is greyed: with an empty table the button stays clickable, so that
        // CombineAll can say that there are not enough runes.
        BtnCombineAuto.LooksDisabled = first is null && !Groups((ulong)znE_FILTER_GRADE.None).Values.Any(HasSet);
        RuneListView?.SetCombineData(grade, first?.param.itemType ?? 0, znRuneListAttr.None);
        RuneListView?.Mark(_slots);
    }

    static List<ulong> Candidates(znRuneInfo like)
    {
        var runes = new List<ulong>();
        Player.GetRuneCombineEnableList(like.data!.grade, like.param.itemType, runes);
        return runes;
    }

    /// <summary>The runes of each grade that may be used up.</summary>
    static Dictionary<int, List<ulong>> Groups(ulong filter)
    {
        var groups = new Dictionary<int, List<ulong>>();
        Player.GetRuneCombineAllEnableList(groups, filter);
        return groups;
    }

    bool HasSet(List<ulong> runes) => runes.Count >= _slots.Length;

    /// <summary>As many as make full sets: first what lies on the table, then the others from the end of the box.</summary>
    List<ulong> FullSets(List<ulong> candidates) =>
        [.. _slots.Where(candidates.Contains).Concat(candidates.AsEnumerable().Reverse()).Distinct().Take(candidates.Count / _slots.Length * _slots.Length)];

    /// <summary>Fills the free places.</summary>
    void Fill(IEnumerable<ulong> runes)
    {
        // Runes already on the table are left out, so none lies there twice. Those that find no
        // free place are simply not shown.
        var others = new Queue<ulong>(runes.Except(_slots));
        for (var i = 0; i < _slots.Length; i++)
            if (_slots[i] == 0 && others.TryDequeue(out var next)) _slots[i] = next;
        Refresh();
    }

    [Button("BtnClear")]
    void Clear() => RemoveData(null);

    [Button("BtnCombineAll")]
    void AutoSelect()
    {
        if (firstRune is { } first) Fill(FullSets(Candidates(first)));
    }

    /// <summary>
    /// The lambda reads _slots when the effect has ended, not when the button is pressed.
    /// </summary>
    [Button("BtnCombine")]
    void Combine() => PlayAnimation(() => znRuneCombinePacket.Request(_slots.Where(uid => uid != 0)));

    [Button("BtnCombineAuto")]
    void CombineAll()
    {
        if (_animation.Running) return;
        if (firstRune is { } first)
        {
            // With 7 candidates and sets of 3, FullSets returns 7 / 3 * 3 = 6 runes, and the
            // question names 6 before and 2 after.
            var runes = FullSets(Candidates(first));
            Ask(runes.Count, runes.Count / _slots.Length, () =>
            {
                // The table shows just the first set, but the request carries all the runes.
                Fill(runes);
                PlayAnimation(() => znRuneCombinePacket.Request(runes));
            });
            return;
        }
        var filter = RuneListView?.gradeFilter ?? (ulong)znE_FILTER_GRADE.None;
        var groups = Groups(filter);
        // Grades without a full set are left out of the request, though their runes still count in
        // both numbers of the question.
        var sets = groups.Where(group => HasSet(group.Value)).ToDictionary(group => group.Key, group => FullSets(group.Value));
        if (sets.Count == 0)
        {
            Ui.MessageBoxGameText("GT_NotEnough_Rune_Combine_Count");
            return;
        }
        Ask(groups.Values.Sum(group => group.Count), Left(groups, filter), () =>
        {
            Fill(sets.First().Value);
            PlayAnimation(() => znRuneCombineAllTypePacket.Request(sets, filter));
        });
    }

    static void Ask(int before, int after, Action combine) => Ui.MessageBox(znGameText.GetText("GT_Rune_CombineAll_Ask", before, after), combine, () => { });

    /// <summary>How many runes are left when the results of each grade are combined further.</summary>
    int Left(Dictionary<int, List<ulong>> groups, ulong filter)
    {
        // For sets of 3 with 10 runes of grade 1 and 2 of grade 2: grade 1 makes 3 and leaves 1,
        // grade 2 then has 5, makes 1 and leaves 2, and that one stays in grade 3. The result is
        // 4.
        var (left, made) = (0, 0);
        for (var grade = 1; grade < (int)znE_GRADE.SSR; grade++)
        {
            var all = made + (groups.GetValueOrDefault(grade)?.Count ?? 0);
            // A grade outside the filter makes nothing, so its runes, with those just made from
            // the grade below, all count as left.
            made = znGameUtil.IsValue(filter, (ulong)(znE_FILTER_GRADE.None | znGameUtil.ConvertGrade(grade))) ? all / _slots.Length : 0;
            left += all - made * _slots.Length;
        }
        // What the last pass made belongs to the top grade, which the loop does not visit.
        return left + made;
    }

    /// <summary>Plays the animation, and sends the request at its end. Taking a rune away before that cancels both.</summary>
    void PlayAnimation(Action send)
    {
        if (_animation.Running) return;
        znSoundManager.Instance.Play("RuneCombine");
        _animation = Run(PlayEffect(send));
    }

    IEnumerator<Wait> PlayEffect(Action send)
    {
        CombineEffectSkeleton.Active = true;
        var ring = Info.Node.WorldPosition;
        // Without a first rune the comparison is with null and gives false.
        var isMoment = firstRune?.data!.grade + 1 >= CelebratedGrade;
        yield return Wait.For(Tween.Run(Rise + Delay * (_materials.Count - 1), Ease.Linear, t =>
        {
            if (isMoment) Dusk.Color = Dusk.Color with { A = (byte)(102 * t) };
            foreach (var (i, (cell, home)) in _materials.Index())
            {
                // Cells start Delay apart and each flies for Rise. With three cells the whole
                // takes 0.66, so halfway the third has flown (0.33 - 0.16) / 0.5 = 0.34 of its
                // time; the clamp holds those waiting at 0 and those arrived at 1.
                var passed = Tween.At(Ease.InCubic, Math.Clamp((t * (Rise + Delay * (_materials.Count - 1)) - i * Delay) / Rise, 0, 1));
                // Both points are brought into the space of MaterialRunes, so their difference is
                // the way from the cell's parent to the ring.
                var way = MaterialRunes.Rect!.ToLocal(new(ring.X, ring.Y)) - MaterialRunes.Rect.ToLocal(new(cell.Node.Parent!.WorldPosition.X, cell.Node.Parent.WorldPosition.Y));
                (cell.Node.Rect!.Place, cell.Node.Scale) = (Vector2.Lerp(home, way, passed), new Vector3(1 - passed * 0.6f, 1 - passed * 0.6f, 1));
            }
        }, real: true));
        MaterialRunes.Active = false;
        znEffectManager.Instance.CreateGrowthEffect("UI_Rune_Combine", CombineEffectSkeleton);
        yield return Wait.RealSeconds(isMoment ? Flash * 3 : Flash);
        // This stops the very job that runs this method. The calls below still happen because no
        // yield stands between; a wait added here would put the request at risk.
        AnimationOff();
        _complete?.Invoke();
        send();
    }

    void AnimationOff()
    {
        _animation.Stop();
        CombineEffectSkeleton.Active = false;
        Dusk.Color = Dusk.Color with { A = 0 };
        MaterialRunes.Active = true;
        foreach (var (cell, home) in _materials) (cell.Node.Rect!.Place, cell.Node.Scale) = (home, Vector3.One);
    }
}
