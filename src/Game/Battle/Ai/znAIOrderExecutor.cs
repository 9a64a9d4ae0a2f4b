namespace Wardens.Game;

/// <summary>Lets one actor tell others what to do.</summary>
public static class znAIOrderExecutor
{
    public static void Order(znCharacter spreader, string orderName)
    {
    }

    /// <summary>Reserves a place to go to for the next state.</summary>
    public static void SetPos(znCharacter? receiver, Vector3 pos)
    {
        if (!receiver) return;
        var bag = receiver.comAI.reservationValue;
        bag.RemoveMeta(znMetaKey.PosX);
        bag.RemoveMeta(znMetaKey.PosY);
        bag.RemoveMeta(znMetaKey.PosZ);
        bag.AddMeta(znMetaKey.PosX, pos.X);
        bag.AddMeta(znMetaKey.PosY, pos.Y);
        bag.AddMeta(znMetaKey.PosZ, pos.Z);
    }
}
