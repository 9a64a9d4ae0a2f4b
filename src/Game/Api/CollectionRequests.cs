/*
 * Loads the player's costumes, pictures, picture books and relations, and changes which picture is
 * shown or which relation level is active. The loads of costumes, pictures and books replace the
 * content of the list in Player, while relations are merged one by one by key. Owned costumes and
 * active relation levels also count as buffs, which the responses register through AddBuff. Where
 * a power notice is shown, SetPrev comes before the buffs and Show after them, so that the notice
 * has both values to compare.
 */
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
        // The flag guards both this call and Show at the end, so the two stay a pair, and a load
        // without a message adds the buffs without a notice.
        if (data.showMessage) znCombatPowerNotice.SetPrev();
        Player.costumeList.ReplaceWith(data.infoParam.infoList);
        // The list also holds costumes that are not owned; isGet keeps those from giving a buff.
        foreach (var costume in Player.costumeList)
            if (costume.isGet) AddBuff(znAddBuffType.Costume, Find<znDataInfoCharacterCostume>(costume.key)?.buff, 1);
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

/// <summary>Shows a character by another of its pictures.</summary>
public sealed class znIllustEquipPacket() : znWebPacket<znIllustEquipPacket.RequestData, znIllustEquipPacket.ResponseData>("/IllustEquip", server => server.EquipIllust)
{
    public class RequestData : znwRequest
    {
        public int illustKey, characterKey;
    }

    public class ResponseData : znwResponse
    {
        /// <summary>All pictures of the character.</summary>
        public List<znSingleIllustInfoParam> infoParam = [];
    }

    public static void Request(int illustKey, int characterKey) => new znIllustEquipPacket().Send(new() { illustKey = illustKey, characterKey = characterKey });

    public static void Response(ResponseData data)
    {
        // FindIndex gives -1 for a picture that is not in the list, so the pattern fails and the
        // record is dropped, not added. A match at index 3 has entry 3 replaced, which keeps the
        // order of the list.
        foreach (var record in data.infoParam)
            if (Player.singleIllustList.FindIndex(known => known.illustkey == record.illustkey) is >= 0 and var index) Player.singleIllustList[index] = record;
        WithPanel<znUILeaderIllustratedGuidePanel>(page => page.SetData());
    }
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
            // The new relation goes into the list before it is filled. Both uses mean the same
            // object, so SetData below also fills the one in the list.
            if (relation is null) Player.relation.Add(relation = new());
            relation.SetData(record);
            // A level is a place counted from 0 among the collectBuff entries: levels 0 and 2
            // register the first and the third buff. ElementAtOrDefault yields a default entry for
            // a place outside the list instead of throwing.
            foreach (var level in record.activeLevelList) AddBuff(znAddBuffType.Relation, relation.data?.collectBuff.ElementAtOrDefault(level).Buff, 1);
        }
    }
}

/// <summary>Activates a level of a relation between wardens.</summary>
public sealed class znRelationActivatePacket()
    : znWebPacket<znRelationActivatePacket.RequestData, znRelationActivatePacket.ResponseData>("/RelationActivate", server => server.RelationActivate)
{
    public class RequestData : znwRequest
    {
        public int key;

        /// <summary>The place of the level among the relation's buffs.</summary>
        public int activeLevel;
    }

    public class ResponseData : znwResponse
    {
        public znRelationInfoParam param = new();
        public int activeLevel;
    }

    public static void Request(int key, int index) => new znRelationActivatePacket().Send(new() { key = key, activeLevel = index });

    public static void Response(ResponseData data)
    {
        if (Player.GetRelationInfo(data.param.key) is not { } relation) return;
        relation.SetParam(data.param);
        znCombatPowerNotice.SetPrev();
        // Here the level is used as a direct index, so it must lie within collectBuff: with three
        // entries, 0 to 2.
        AddBuff(znAddBuffType.Relation, relation.data?.collectBuff[data.activeLevel].Buff, 1);
        znCombatPowerNotice.Show();
        WithPanel<znUIRelationPanel>(relations => relations.SetData(relation, refreshAll: true));
    }
}
