namespace Wardens.Game;

/// <summary>The sector that the player is about to fight in: all who wait there, and what there is to win.</summary>
public sealed class znUIMissionInfoPanel : znUIPanelHaveTitleBar
{
    [Child] StageInfo Info;
    [Child("MobInfo/ListView")] znUIListView<znUIMobViewer> Mobs;

    public override void SetData()
    {
        UpdateTitleBar(znE_NEED_GOODS_CONTENTS.MissionInfo);
        var battle = Player.battleInfo;
        if (battle.GetStage() is not { } stage || stage.GetSector(battle.sector) is not { } sector) return;
        SetTitleName(stage.GetName(battle.sector));
        Info.SetData(stage, sector, new(IsRandom: false));
        Mobs.Fill(Info.Mobs, static (viewer, mob) => viewer.SetData(mob));
    }

    [Button("BtnEnter")]
    void Enter() => Player.ShowBattleDeck(true);
}
