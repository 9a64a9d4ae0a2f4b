namespace Wardens.Game;

/// <summary>Decides what an actor does, by the chart of its row.</summary>
public sealed class znAIComponent : BaseComponent
{
    /// <summary>Values for the next state that is entered.</summary>
    public znMetaBag reservationValue { get; } = new();

    /// <summary>The group of foes that it came with.</summary>
    public int orderGroup { get; set; }

    public znAIChartRuntime? aiChart { get; private set; }

    /// <summary>Whom it aimed at when its state changed last.</summary>
    public znCharacter? captureTarget { get; private set; }

    public znAIOrderType prevOrder { get; set; }
    public int orderCount { get; set; }

    /// <summary>What the present state was given.</summary>
    public znMetaBag? aiValue => aiChart?.currentState?.aiValue;

    public void Init(string chartName)
    {
    }

    /// <summary>Takes another chart; "Data" stands for that of the row.</summary>
    public void ChangeAIChart(string chartName)
    {
    }

    public void ResetAI() => Init(character.info.data.aiChart);

    /// <summary>Refused while the actor has no control of itself.</summary>
    public void ChangeAI(znAIChangeType type, string stateName = "")
    {
    }

    public void ChangeAIForce(znAIChangeType type, string stateName = "")
    {
    }

    /// <summary>Flinches, unless what it does now lets nothing stop it.</summary>
    public void ChangeAIReaction(string stateName)
    {
    }

    /// <summary>It has landed after a throw.</summary>
    public void ThrowEnd()
    {
    }

    public void Dead()
    {
    }

    /// <summary>The player begins to steer.</summary>
    public void ControlMove()
    {
    }

    public string getCurrentState() => aiChart?.GetCurrentState() ?? "";

    /// <summary>The running action has ended.</summary>
    public void EndAction()
    {
    }
}
