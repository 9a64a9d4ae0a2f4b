namespace Wardens.Game;

/// <summary>Asks for the costumes, also those that the player does not have.</summary>
public sealed class znCostumeInfosPacket() : znWebPacket<znCostumeInfosPacket.ResponseData>("/CostumeInfos", server => server.CostumeInfos)
{
    public class ResponseData : znwResponse
    {
        public znCostumeInfoWrapper infoParam = new();
        public bool showMessage;
    }

    public static void Request() => new znCostumeInfosPacket().Send();

    public static void Response(ResponseData data)
    {
        if (data.showMessage) znCombatPowerNotice.SetPrev();
        Player.costumeList.ReplaceWith(data.infoParam.infoList);
        foreach (var costume in Player.costumeList)
            if (costume.isGet) AddBuff(znAddBuffType.Costume, znDataInfoManager.Find<znDataInfoCharacterCostume>(costume.key)?.buff, 1);
        if (data.showMessage) znCombatPowerNotice.Show();
    }
}

/// <summary>Asks for the further pictures of the characters.</summary>
public sealed class znIllustInfosPacket() : znWebPacket<znIllustInfosPacket.ResponseData>("/IllustInfos", server => server.IllustInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znSingleIllustInfoParam> infoParam = [];
        public bool showMessage;
    }

    public static void Request() => new znIllustInfosPacket().Send();

    public static void Response(ResponseData data) => Player.singleIllustList.ReplaceWith(data.infoParam);
}

/// <summary>Asks for the picture books.</summary>
public sealed class znIllustBookInfosPacket() : znWebPacket<znIllustBookInfosPacket.ResponseData>("/IllustBookInfos", server => server.IllustBookInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znIllustBookInfoParam> infoParam = [];
        public bool showMessage;
    }

    public static void Request() => new znIllustBookInfosPacket().Send();

    public static void Response(ResponseData data) => Player.illustBookList.ReplaceWith(data.infoParam);
}

/// <summary>Asks for the relations between wardens.</summary>
public sealed class znRelationInfosPacket() : znWebPacket<znRelationInfosPacket.ResponseData>("/RelationInfos", server => server.RelationInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znRelationInfoParam> infoList = [];
    }

    public static void Request() => new znRelationInfosPacket().Send();

    public static void Response(ResponseData data)
    {
        foreach (var record in data.infoList)
        {
            var relation = Player.GetRelationInfo(record.key);
            if (relation is null) Player.relation.Add(relation = new());
            relation.SetData(record);
            foreach (var level in record.activeLevelList) AddBuff(znAddBuffType.Relation, relation.data?.collectBuff.ElementAtOrDefault(level).Buff, 1);
        }
    }
}

/// <summary>Asks for the portraits and frames.</summary>
public sealed class znPortraitInfosPacket() : znWebPacket<znPortraitInfosPacket.ResponseData>("/PortraitInfos", server => server.PortraitInfos)
{
    public class ResponseData : znwResponse
    {
        public znPortraitInfoWrapper wrapper = new();
    }

    public static void Request() => new znPortraitInfosPacket().Send();

    public static void Response(ResponseData data)
    {
        Player.portraitGroups.Clear();
        Player.addBuffInfo.RemoveType(znAddBuffType.Portrait);
        foreach (var record in data.wrapper.infoList)
        {
            var group = new znPortraitGroupInfo();
            group.SetData(record);
            Player.portraitGroups.Add(group);
            foreach (var portrait in group.infoList)
                if (portrait.param.isOn) AddBuff(znAddBuffType.Portrait, portrait.data?.buffkey, 1);
        }
    }
}

/// <summary>Brings changed portraits and frames to the player. The server tells it unasked.</summary>
public sealed class znPortraitInfoItemPacket() : znWebPacket("/PortraitInfoItem")
{
    public class ResponseData : znwResponse
    {
        public List<znPortraitInfoParam> list = [];
    }

    public static void Response(ResponseData data)
    {
        foreach (var record in data.list) Player.GetPortraitGroupInfo(record.type)?.GetInfo(record.key)?.UpdateData(record);
    }
}
