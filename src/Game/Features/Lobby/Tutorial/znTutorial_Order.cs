namespace Wardens.Game;

/// <summary>The wardens in the middle of a battle: first one by his skill, then all by the horn.</summary>
public sealed class znTutorial_Order : BattleTutorial
{
    /// <summary>Real seconds in which the battle goes on between the two.</summary>
    const float _delay = 3;

    float _time;

    static znUIBattleLeaderInfoItem? First => znBattleScene.battle?.uiBattle?.leaderInfos.itemList.FirstOrDefault(item => item.character);

    protected override void AddSteps()
    {
        Replace("LeaderCallButton", static () => First?.Node, static () =>
        {
            Hold(false);
            First?.TutorialEvent();
        }, needs: static () => Player.GetBattleDeckInfo() is { deckList.Count: > 1 });
        AddInit("NextWait", () => EventBlock(false), () =>
        {
            _time += App.Current.Clock.SmoothDelta;
            if (_time <= _delay) return;
            Hold(true);
            Next();
        });
        CallAll("AllCallButton");
        Leave("End");
    }
}
