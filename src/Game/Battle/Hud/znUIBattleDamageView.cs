/*
 * Fills a pooled list once, when the widget starts, with a row for each occupied place of the
 * deck, the player's included. Each row measures its character's total against that of the whole
 * battle, not against the best one.
 */
using System.Globalization;

namespace Wardens.Game;

/// <summary>Shows the share that each of the line had in the battle, the best first.</summary>
public sealed class znUIBattleDamageView : Widget
{
    readonly znObjectPool<znUIBattleDamageItem> _pool = new();

    public void SetData()
    {
        // Emptied before the checks, so that a repeated call adds no second set of rows.
        _pool.RemoveAll();
        if (znBattleScene.battle is not { } battle || Player.GetBattleDeckInfo() is not { } deck) return;
        var (total, best) = (battle.GetTotalRecord(), battle.GetBattleBestDamageCharacterKey(false));
        foreach (var place in deck.deckList.Where(place => place.key != 0).OrderByDescending(place => battle.GetDamageRecord(place.key).total))
            _pool.New()?.SetData(place, total, best);
    }

    protected override void Created() => _pool.Init(Node, "BattleDamageItem");

    protected override void Started() => SetData();
}

/// <summary>The share of one of them.</summary>
public sealed class znUIBattleDamageItem : Component
{
    [Child] Image icon, crown;
    [Child] Bar slider;
    [Child] Text percent, Name;

    public void SetData(znDeckPosParam place, znDamageRecord totalRecord, int bestKey)
    {
        var (data, total) = (Need<znDataInfoCharacter>(place.key), znBattleScene.battle?.GetDamageRecord(place.key).total ?? 0);
        if (data is null) return;
        znAddressables.LoadImage("CharacterIconAtlas", znGameUtil.GetIconInCoat(Player.GetCharacterInfo(place.key), data.iconSmall), icon);
        Name.Value = data.GetName();
        (slider.Max, slider.Value) = (totalRecord.total, total);
        // 25 of 200 gives 12.5%, and a battle without any total gives 0.0%. The invariant culture
        // keeps the decimal point in every language.
        percent.Value = string.Create(CultureInfo.InvariantCulture, $"{(totalRecord.total > 0 ? total / totalRecord.total * 100 : 0):0.0}%");
        crown.Node.Active = place.key == bestKey;
        // Rows are filled from the highest total down, so putting each one last keeps that order.
        Node.Index = int.MaxValue;
    }
}
