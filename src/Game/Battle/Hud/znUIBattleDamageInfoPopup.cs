/*
 * Compares the player and the rest of the deck by bars drawn to a common scale. SetData fetches
 * the highest record and the best key once and hands them to the player's fixed row and to a
 * pooled row for each other member. Each row then gives its three kinds of amount to a
 * DamageShare, which turns them into bar lengths.
 */
namespace Wardens.Game;

/// <summary>What each of the deck has dealt, taken and healed.</summary>
public sealed class znUIBattleDamageInfoPopup : znUIPopup
{
    [Child("PlayerDamageInfoItem")] znUIBattleDamageInfoItem playerDamage;
    [Child] Node LeaderDamageInfoView;
    [Child("txtEmpty")] Node empty;

    readonly znObjectPool<znUIBattleDamageInfoItem> pool = new();

    public override void SetData()
    {
        pool.RemoveAll();
        // Set before the early return, so that the notice stays up without a battle or a deck.
        empty.Active = true;
        if (znBattleScene.battle is not { } battle || Player.GetBattleDeckInfo() is not { } deck) return;
        var (highest, best) = (battle.GetHighestRecord(), battle.GetBattleBestDamageCharacterKey(false));
        playerDamage.SetData(Player.pcInfo.key, highest, best);
        // The player has the fixed row already, so his key is left out, as are places with key 0.
        foreach (var place in deck.deckList.Where(place => place.key != 0 && place.key != Player.pcInfo.key).OrderByDescending(place => battle.GetDamageRecord(place.key).total))
            if (pool.New() is { } item)
            {
                // Moves a reused row to the end, so that the rows stand in sorted order.
                item.Node.Index = int.MaxValue;
                item.SetData(place.key, highest, best);
            }
        empty.Active = pool.usingList.Count == 0;
    }

    protected override void Created()
    {
        base.Created();
        pool.Init(LeaderDamageInfoView, "UIBattleDamageInfoItem");
    }

    [Button("ButtonExit")] void Confirm() => Close();
}

/// <summary>One of them: own deeds, and in a paler tone those of the ones who follow him.</summary>
public sealed class znUIBattleDamageInfoItem : Component
{
    [Child] Image icon, crown;
    [Child] DamageShare attack, defence, heal;

    public void SetData(int key, znDamageRecord highest, int bestKey)
    {
        if (Need<znDataInfoCharacter>(key) is not { } data || znBattleScene.battle?.GetDamageRecord(key) is not { } record) return;
        znAddressables.LoadImage("CharacterIconAtlas", znGameUtil.GetIconInCoat(Player.GetCharacterInfo(key), data.iconSmall), icon);
        crown.Node.Active = key == bestKey;
        attack.SetData(record.attackRecord, record.attackTotal, highest.attackRecord);
        defence.SetData(record.defenceRecord, record.defenceTotal, highest.defenceRecord);
        heal.SetData(record.healRecord, record.healTotal, highest.healRecord);
    }
}

/// <summary>An amount beside the highest of its kind.</summary>
public sealed class DamageShare : Component
{
    [Child] Rect Leader, Member;
    [Child] Text Value;

    public void SetData(float own, float total, float highest)
    {
        // With own 30, total 40 and highest 80, length is 0.5 and share 0.75: Leader ends at 0.375
        // and Member fills from there to 0.5. The checks for 0 avoid a division by zero.
        var (length, share) = (highest > 0 ? total / highest : 0, total > 0 ? own / total : 1);
        Leader.AnchorMax = Leader.AnchorMax with { X = length * share };
        (Member.AnchorMin, Member.AnchorMax) = (Member.AnchorMin with { X = length * share }, Member.AnchorMax with { X = length });
        Value.Value = znGameText.GetNumberShort(total);
    }
}
