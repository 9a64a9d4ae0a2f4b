/*
 * Runs a game in which a pointer moves over five stretches of water and a press scores by the
 * stretch it is on. Start asks for confirmation and GameStart launches SliderMove, which moves
 * _place frame by frame. A press reaches Catch through Event_Down, and SliderMove calls Catch
 * itself for a trip without a press. The last Catch stops the job, lets End restore the start
 * state and sends the score. These steps share _place, _chances and _score, so SetData leaves the
 * page alone while _game runs.
 */
namespace Wardens.Game;

/// <summary>A game of timing: a boat crosses the water, and each of five presses scores by where the boat is.</summary>
public sealed class znUIEventType9 : znUIEventTypeBase
{
    /// <summary>
    /// The names become part of the text keys in C_Grade, so a renamed member would look for
    /// another text.
    /// </summary>
    enum TimingGrade { GREAT, GOOD, MISS }

    /// <summary>The least and the greatest width of each stretch, in percent of the water.</summary>
    static readonly (int Min, int Max) MissRange = (18, 26), GoodRange = (12, 17), GreatRange = (9, 14);

    /// <summary>In units a second.</summary>
    const float PointerSpeed = 460;

    [Child] Node Water;
    [Child] Node Pointer;
    [Child] Bar ScorePoint;
    [Child] Text Score;
    [Child] Text Chances;
    [Child] Text Grade;
    [Child] Button BtnStart;
    [Child] Node BtnCatch;
    [Child] EventTrack RewardInfo;
    [Child] znUIListView<TimingPrize> Prizes;
    [Child] Image IconBuyType;
    [Child] Text BuyCostText;

    readonly Node[] _stretches = new Node[5];
    znE_GOODS_TYPE _eventCostGoodsType;
    int _chances, _score;
    float _place;
    bool _isBack, _isCaught;
    Job _game, _grade;

    float Width => Water.Rect!.Size.X;

    /// <summary>Whether another window covers the water.</summary>
    static bool IsCovered => Ui.IsMessageBox() || Ui.CurPopup<znUIEventUI>() is null;

    public override void SetData(znEventInfoItem info)
    {
        // A running game is not refreshed.
        if (_game.Running) return;
        base.SetData(info);
        // A cost of znE_GOODS_TYPE.Count or above names no goods, and the page then gets no more
        // than the base call sets.
        if (info is not znRouletteEventInfo game || otherData.timingEventCostGoods is not (< znE_GOODS_TYPE.Count and var coin)) return;
        _eventCostGoodsType = coin;
        SetCostInfo(_eventCostGoodsType, IconBuyType, BuyCostText);
        // It only looks disabled: the press still has to reach Start, which tells the player what
        // is missing.
        BtnStart.LooksDisabled = !Player.goodsInfo.CheckGoods(coin, 1);
        RewardInfo.SetData(info, game.pointValue);
        var prizes = new List<znDataInfoEventRewardGroup>();
        znDataInfoEventRewardGroup.GetRewardList(EventKey, prizes);
        Prizes.Fill(prizes, (cell, prize) => cell.SetData(prizes.IndexOf(prize), prize));
        End();
    }

    public override void Event_Down(string name)
    {
        if (name != "BtnCatch" || !_game.Running || IsCovered) return;
        // Tells SliderMove that this trip had its catch, so that coming home does not cost another
        // chance.
        _isCaught = true;
        Catch();
    }

    protected override void Created()
    {
        for (var i = 0; i < _stretches.Length; i++)
        {
            _stretches[i] = Water.Find($"Stretch{i}")!;
            // The grade of a stretch depends on its index alone, so its label is written once;
            // shuffling changes just the widths.
            var worth = WorthOf(GradeOf(i));
            _stretches[i].GetAll<Text>()[0].Value = worth > 0 ? $"+{worth}" : $"{worth}";
        }
        znUIEventButton.EventBind(this, BtnCatch);
    }

    /// <summary>A game that was left costs nothing.</summary>
    protected override void Deactivated()
    {
        _game.Stop();
        (_score, _place, _isBack) = (0, 0, false);
    }

    [Button("BtnStart")]
    void Start()
    {
        if (!Player.goodsInfo.CheckGoods(_eventCostGoodsType, 1)) ShowMissing(_eventCostGoodsType, 1);
        else Ui.OfferMessageBox(znGameText.GetText("GT_TryLotteryTitle"), znGameText.GetText("GT_TimingEventStart"), GameStart,
            null, _eventCostGoodsType, 1, znGameText.GetText("GT_Lottery_Start"));
    }

    void GameStart()
    {
        if (_game.Running) return;
        (_chances, _score, _place, _isBack, _isCaught) = (znLocalServer.TimingCatches, 0, 0, false, false);
        (BtnStart.Node.Active, BtnCatch.Active) = (false, true);
        ShuffleStretches();
        ShowScore();
        _game = Run(SliderMove());
    }

    /// <summary>The boat goes to and fro. Each time it comes home without a catch a chance is gone.</summary>
    IEnumerator<Wait> SliderMove()
    {
        while (_chances > 0)
        {
            yield return Wait.NextFrame;
            // Neither a popup over the water nor a minimised window costs a chance.
            if (IsCovered) continue;
            // At 460 units a second, a frame of 0.02 seconds moves the boat 9.2 units.
            _place += (_isBack ? -1 : 1) * PointerSpeed * App.Current.Clock.SmoothDelta;
            if (_place >= Width) _isBack = true;
            else if (_place <= 0)
            {
                // A trip with a catch only gets new stretches. One without goes through Catch at
                // the shore, where stretch 0 makes it a MISS.
                if (_isCaught) ShuffleStretches();
                else Catch();
                (_isBack, _isCaught) = (false, false);
            }
            // A step can overshoot either shore, so the place is brought back into the water
            // before it is drawn.
            _place = Math.Clamp(_place, 0, Width);
            MovePointer();
        }
    }

    void Catch()
    {
        // The grade has to be read before ShuffleStretches moves the stretches under the boat.
        var grade = GradeAt(_place);
        _chances--;
        // The score stops at 0: with 3 points, a miss worth -5 gives 0 and not -2.
        _score = Math.Max(0, _score + WorthOf(grade));
        ShowScore();
        // An earlier C_Grade still running would hide the new grade as soon as its own second is
        // over.
        _grade.Stop();
        _grade = Run(C_Grade(grade));
        if (_chances > 0)
        {
            ShuffleStretches();
            return;
        }
        // The loop in SliderMove would not end by its own condition, because End fills _chances up
        // again.
        _game.Stop();
        // Called from its own last step, the job still counts as running, and the answer could not refresh the page.
        _game = default;
        End();
        znEventRouletteRewardPacket.Request(EventKey, _score);
    }

    void End()
    {
        (BtnStart.Node.Active, BtnCatch.Active) = (true, false);
        // The grade of the last catch stays in sight until C_Grade hides it.
        Grade.Node.Active = _grade.Running;
        _chances = znLocalServer.TimingCatches;
        // A score above 0 is that of the game just played, and its stretches stay in view with it.
        if (_score == 0) ShuffleStretches();
        ShowScore();
        MovePointer();
    }

    static int WorthOf(TimingGrade grade) => grade switch
    {
        TimingGrade.GREAT => otherData.timingEventScore_Great,
        TimingGrade.GOOD => otherData.timingEventScore_Good,
        _ => otherData.timingEventScore_Miss,
    };

    static TimingGrade GradeOf(int stretch) => stretch switch { 0 or 4 => TimingGrade.MISS, 2 => TimingGrade.GREAT, _ => TimingGrade.GOOD };

    TimingGrade GradeAt(float place)
    {
        // Adds up the widths from the left; a border belongs to the stretch before it. With widths
        // of 200, 150 and 100, place 350 is still stretch 1, GOOD, while 351 is stretch 2, GREAT.
        var end = 0f;
        for (var i = 0; i < _stretches.Length; i++)
            if (place <= (end += _stretches[i].Rect!.Size.X)) return GradeOf(i);
        // Reached only when the place lies past the sum of the widths, for example through
        // rounding.
        return TimingGrade.MISS;
    }

    /// <summary>After each catch the stretches lie elsewhere.</summary>
    void ShuffleStretches()
    {
        (int Min, int Max)[] ranges = [MissRange, GoodRange, GreatRange, GoodRange];
        var from = 0f;
        for (var i = 0; i < _stretches.Length; i++)
        {
            // The first four stretches take 51 to 74 percent together. The last takes the rest, 26
            // to 49 percent, so the water is covered without a gap.
            var width = i < ranges.Length ? Width * znGameUtil.IntRandom(ranges[i].Min, ranges[i].Max) / 100 : Width - from;
            var rect = _stretches[i].Rect!;
            (rect.OffsetMin, rect.OffsetMax) = (rect.OffsetMin with { X = from }, rect.OffsetMax with { X = from + width });
            from += width;
        }
    }

    void MovePointer()
    {
        Pointer.Rect!.Place = Pointer.Rect.Place with { X = _place };
        Pointer.Scale = new Vector3(_isBack ? -1 : 1, 1, 1);
    }

    void ShowScore()
    {
        // A game in which each catch is GREAT fills the bar.
        ScorePoint.Max = otherData.timingEventScore_Great * znLocalServer.TimingCatches;
        ScorePoint.Value = _score;
        Score.Value = $"{_score}";
        Chances.Value = $"{_chances} / {znLocalServer.TimingCatches}";
    }

    IEnumerator<Wait> C_Grade(TimingGrade grade)
    {
        Grade.Value = znGameText.GetText($"GT_Event_Timing_{grade}");
        Grade.Color = Theme.ColorOf(grade switch { TimingGrade.GREAT => "lantern", TimingGrade.GOOD => "gain", _ => "mist" });
        Grade.Node.Active = true;
        yield return Wait.For(Tween.Run(0.3f, Ease.Punch, t => Grade.Node.Scale = new Vector3(t, t, 1), real: true));
        Grade.Node.Scale = Vector3.One;
        yield return Wait.RealSeconds(1);
        Grade.Node.Active = false;
    }
}

/// <summary>What a score brings.</summary>
public sealed class TimingPrize : Widget
{
    [Child] Text Range;
    [Child("OfflineRewardItem")] znUIOfflineRewardItem _reward;

    /// <param name="place">0 for the best.</param>
    public void SetData(int place, znDataInfoEventRewardGroup prize)
    {
        // The limits have to fall from place to place. With 100, 60 and 30 the texts are "100~",
        // "60~99" and "30~59"; a place past the end of the list starts from 0.
        var from = otherDataList.timingSocreIndexList.ElementAtOrDefault(place);
        Range.Value = place == 0 ? $"{from}~" : $"{from}~{otherDataList.timingSocreIndexList.ElementAtOrDefault(place - 1) - 1}";
        if (prize.GetRewardFirst() is { } reward) _reward.SetData(reward.GetInfoParam());
    }
}
