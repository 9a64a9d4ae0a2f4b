namespace Wardens.Game;

/// <summary>Plays an effect on the acting character, on his target, or where a projectile has ended.</summary>
public sealed class znEffectEventProcess(znXmlNode node) : znAIEventLoader
{
    public string name { get; } = node.Get("Name");

    protected override void Process__(znCharacter owner, znAnimationEventParam param)
    {
        if (znBattleSceneBase.isUnseen) return;
        var effects = znEffectManager.Instance;
        if (param.isTargetEvent && !param.target) effects.CreateEffectByData(name, null, param.position);
        else if (!param.isTargetEvent || param.target!.ShowsBlow(owner)) effects.ProcessAttachEffect(Subject(owner, param), effects.GetData(name), isCenter: param.isTargetEvent);
    }
}
