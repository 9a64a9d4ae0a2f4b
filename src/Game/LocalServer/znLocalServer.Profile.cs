namespace Wardens.Game;

public sealed partial class znLocalServer
{
    void PortraitInfoItem(List<znPortraitInfoParam> portraits) => Answer(new znPortraitInfoItemPacket.ResponseData { list = portraits });
}
