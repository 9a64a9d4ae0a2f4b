namespace Wardens.Game;

/// <summary>Decides what an actor does, by the chart of its row.</summary>
public sealed class znAIComponent : BaseComponent
{
    const znCharacterState Helpless = znCharacterState.CC | znCharacterState.DisableControl;

    /// <summary>Values for the next state that is entered.</summary>
    public znMetaBag reservationValue { get; } = new();

    /// <summary>The group of foes that it came with.</summary>
    public int orderGroup { get; set; }

    public znAIChartRuntime? aiChart { get; private set; }

    /// <summary>Its target when its state last changed.</summary>
    public znCharacter? captureTarget { get; private set; }

    public znAIOrderType prevOrder { get; set; }

    /// <summary>How often in a row it has given that order.</summary>
    public int orderCount { get; set; }

    /// <summary>What the present state was given.</summary>
    public znMetaBag? aiValue => aiChart?.currentState?.aiValue;

    /// <summary>Takes a chart and begins with its default state; one that is missing changes nothing.</summary>
    public void Init(string chartName)
    {
        if (znAIDataRegistry.Instance.GetAIChartData(chartName) is not { } data) return;
        aiChart = new(character, data);
        aiChart.Begin();
    }

    /// <summary>Takes another chart; "Data" stands for that of the row.</summary>
    public void ChangeAIChart(string chartName)
    {
        if (chartName == "Data") chartName = character.info.data.aiChart;
        if (aiChart?.name != chartName) Init(chartName);
    }

    public void ResetAI() => Init(character.info.data.aiChart);

    /// <summary>Refused while the actor has no control of itself.</summary>
    public void ChangeAI(znAIChangeType type, string stateName = "") => ProcessChangeAI(type, stateName, isCheck: true);

    public void ChangeAIForce(znAIChangeType type, string stateName = "") => ProcessChangeAI(type, stateName, isCheck: false);

    /// <summary>Flinches, unless the running action cannot be interrupted.</summary>
    public void ChangeAIReaction(string stateName)
    {
        if (!character.comAction.IsCurrentActionAttribute(znActionAttribute.IgnoreChangeAction | znActionAttribute.SuperArmor)) ChangeAI(znAIChangeType.Clear, stateName);
    }

    /// <summary>It has landed after a throw.</summary>
    public void ThrowEnd() => ChangeAI(znAIChangeType.Clear, "AIS_Getup");

    public void Dead()
    {
        // An arrow may still land while everyone stands still. An actor that it kills has to fall even then.
        character.RemoveAllStop();
        character.AddState(znCharacterState.DisableControl, false);
        ChangeAIForce(znAIChangeType.Clear, character.IsState(znCharacterState.SelfDead) ? "AIS_SelfDead" : "AIS_Dead");
    }

    /// <summary>The player begins to steer.</summary>
    public void ControlMove()
    {
        if (!character.IsState(znCharacterState.DisableControl) && getCurrentState() != "AIS_ControlMove") ChangeAI(znAIChangeType.Clear, "AIS_ControlMove");
    }

    public string getCurrentState() => aiChart?.GetCurrentState() ?? "";

    /// <summary>The running action has ended.</summary>
    public void EndAction() => aiChart?.EndAction();

    protected override void Update() => aiChart?.Update(App.Current.Clock.Delta);

    void ProcessChangeAI(znAIChangeType type, string stateName, bool isCheck)
    {
        if (character.IsState(znCharacterState.AllStop) || isCheck && character.IsState(Helpless))
        {
            // They were meant for the state that does not come.
            reservationValue.Clear();
            return;
        }
        captureTarget = character.comTarget.target;
        aiChart?.SetState(stateName, type);
    }
}
