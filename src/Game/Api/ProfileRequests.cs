/*
 * Keeps the player's public profile in step with the server: the introduction, the characters on
 * show, and the portraits and frames with the buffs they bring. Responses write the server's
 * values into Player first and then refresh popups, lobby or scene. The three packets for profile
 * characters meet in SetLeaders, so that head, list and scene change together. Portrait buffs are
 * rebuilt when the full list arrives and added one at a time when a portrait is unlocked. Changes
 * to the introduction or the chosen portrait end with a request to sync the profile.
 */
namespace Wardens.Game;

/// <summary>Sets what the player says about himself.</summary>
public sealed class znSetIntroducePacket()
    : znWebPacket<znSetIntroducePacket.RequestData, znSetIntroducePacket.ResponseData>("/SetIntroduce", server => server.SetIntroduce)
{
    public class RequestData : znwRequest
    {
        public string introduce = "";
    }

    public class ResponseData : znwResponse
    {
        public string introduce = "";
    }

    public static void Request(string introduce) => new znSetIntroducePacket().Send(new() { introduce = introduce });

    public static void Response(ResponseData data)
    {
        // Stored before the popup is redrawn, as SetData is told only which part to refresh and
        // not the new text.
        Player.profileIntroduce = data.introduce;
        Ui.ClosePopup();
        WithPopup<znUIProfilePopup>(profile => profile.SetData(znProfilePart.Introduce));
        // Comes after Player has been updated, so that the sync starts from the new introduction.
        znSyncUserDataPacket.RequestProfile();
    }
}

/// <summary>Puts a character onto the player's profile.</summary>
public sealed class znSetProfileLeaderListPacket()
    : znWebPacket<znSetProfileLeaderListPacket.RequestData, znSetProfileLeaderListPacket.ResponseData>("/SetProfileLeaderList", server => server.SetProfileLeaderList)
{
    public class RequestData : znwRequest
    {
        public int key;
    }

    public class ResponseData : znwResponse
    {
        /// <summary>
        /// key is the character the request was about, headKey the one that now stands first; they
        /// differ when a character is added behind the head.
        /// </summary>
        public int key, headKey;
        public List<int> list = [];
    }

    public static void Request(int key) => new znSetProfileLeaderListPacket().Send(new() { key = key });

    public static void Response(ResponseData data) => SetLeaders(data.key, data.headKey, data.list);

    /// <summary>Updates the characters of the profile, who also stand in the lobby.</summary>
    internal static void SetLeaders(int key, int headKey, List<int> list)
    {
        // Head and list are both set before the lobby spawns its characters, because
        // SpawnCharacter receives neither of them. Outside the lobby scene the cast gives null and
        // only the data and the popup are updated.
        Player.profileLeaders.HeadKey = headKey;
        Player.profileLeaders.infoList.ReplaceWith(list);
        (znGlobalObject.curScene as znLobbyScene)?.SpawnCharacter();
        // The popup is given the character that was acted on, not the head.
        WithPopup<znUIProfileLeaderPopup>(leaders => leaders.SetData(key));
    }
}

/// <summary>Takes a character off the player's profile.</summary>
public sealed class znRemoveProfileLeaderListPacket()
    : znWebPacket<znRemoveProfileLeaderListPacket.RequestData, znRemoveProfileLeaderListPacket.ResponseData>("/RemoveProfileLeaderList", server => server.RemoveProfileLeaderList)
{
    public class RequestData : znwRequest
    {
        public int key;
    }

    public class ResponseData : znwResponse
    {
        public int key, headKey;
        public List<int> list = [];
    }

    public static void Request(int key) => new znRemoveProfileLeaderListPacket().Send(new() { key = key });

    /// <summary>
    /// Removal can move the head, so the server's headKey is applied along with the list; key is
    /// the character that was taken off.
    /// </summary>
    public static void Response(ResponseData data) => znSetProfileLeaderListPacket.SetLeaders(data.key, data.headKey, data.list);
}

/// <summary>Makes a character the first one of the player's profile.</summary>
public sealed class znSetProfileLeaderHeadPacket()
    : znWebPacket<znSetProfileLeaderHeadPacket.RequestData, znSetProfileLeaderHeadPacket.ResponseData>("/SetProfileLeaderHead", server => server.SetProfileLeaderHead)
{
    public class RequestData : znwRequest
    {
        public int key;
    }

    public class ResponseData : znwResponse
    {
        public int key;
        public List<int> list = [];

        /// <summary>The former first character, when a full profile had no room left for it; else 0.</summary>
        public int prevHead;
    }

    public static void Request(int key) => new znSetProfileLeaderHeadPacket().Send(new() { key = key });

    /// <summary>
    /// The chosen character is itself the new head, so its key fills both parameters: an answer
    /// with key 12 sets HeadKey to 12 and refreshes the popup for 12.
    /// </summary>
    public static void Response(ResponseData data) => znSetProfileLeaderListPacket.SetLeaders(data.key, data.key, data.list);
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
        // Groups and their buffs are dropped together before the rebuild. Without this, a second
        // answer would list each group twice and add the portrait buffs on top of the old ones.
        Player.portraitGroups.Clear();
        Player.addBuffInfo.RemoveType(znAddBuffType.Portrait);
        foreach (var record in data.wrapper.infoList)
        {
            var group = new znPortraitGroupInfo();
            group.SetData(record);
            Player.portraitGroups.Add(group);
            // Only portraits that are switched on give a buff. Unlike an unlock, this sets no
            // combat power notice, as it restores what the player already has.
            foreach (var portrait in group.infoList)
                if (portrait.param.isOn) AddBuff(znAddBuffType.Portrait, portrait.data?.buffkey, 1);
        }
    }
}

/// <summary>Updates portraits and frames that have changed. Sent by the server without a request.</summary>
public sealed class znPortraitInfoItemPacket() : znWebPacket("/PortraitInfoItem")
{
    public class ResponseData : znwResponse
    {
        public List<znPortraitInfoParam> list = [];
    }

    public static void Response(ResponseData data)
    {
        // Updates the existing entries in place and skips a record whose group or key is unknown.
        // Buffs are not touched here; znPortraitActivePacket adds the one for an unlocked
        // portrait.
        foreach (var record in data.list) Player.GetPortraitGroupInfo(record.type)?.GetInfo(record.key)?.UpdateData(record);
        WithPanel<znUILobby>(lobby => lobby.SetRedDot(znLobbyMenuType.Portrait));
    }
}

/// <summary>Unlocks a portrait or frame whose quest is done.</summary>
public sealed class znPortraitActivePacket()
    : znWebPacket<znPortraitActivePacket.RequestData, znPortraitActivePacket.ResponseData>("/PortraitActive", server => server.PortraitActive)
{
    public class RequestData : znwRequest
    {
        public int key;
        public znE_PORTRAIT_TYPE type;
    }

    public class ResponseData : znwResponse
    {
        public int key;
        public znE_PORTRAIT_TYPE type;
    }

    /// <summary>
    /// A key is looked up within the group of its type, so both must be sent to name one portrait
    /// or frame.
    /// </summary>
    public static void Request(znPortraitInfo info) => new znPortraitActivePacket().Send(new() { key = info.key, type = info.param.type });

    public static void Response(ResponseData data)
    {
        WithPanel<znUILobby>(lobby => lobby.SetRedDot(znLobbyMenuType.Portrait));
        // An unknown portrait ends the handling here, after the lobby's red dot has been
        // refreshed.
        if (Player.GetPortraitGroupInfo(data.type)?.GetInfo(data.key) is not { } portrait) return;
        WithPopup<znUIPortraitPopup>(portraits => portraits.SetData(portrait, updateRedDot: true));
        // The answer carries no isOn, so this reads the state that Player already holds; it must
        // have been updated before this point for the buff to be added. A portrait with no data or
        // with a buffkey of 0 stops here, and no power notice appears.
        if (portrait is not { param.isOn: true, data.buffkey: > 0 and var buff }) return;
        // Notes the power before the buff is added, so that Show can present the difference;
        // swapping the two would hide the gain.
        znCombatPowerNotice.SetPrev();
        AddBuff(znAddBuffType.Portrait, buff, 1);
        znCombatPowerNotice.Show();
    }
}

/// <summary>Shows a portrait or frame on the player's profile.</summary>
public sealed class znPortraitSelectPacket()
    : znWebPacket<znPortraitSelectPacket.RequestData, znPortraitSelectPacket.ResponseData>("/PortraitSelect", server => server.PortraitSelect)
{
    public class RequestData : znwRequest
    {
        public int key;
        public znE_PORTRAIT_TYPE type;
    }

    public class ResponseData : znwResponse
    {
        public int key;
        public znE_PORTRAIT_TYPE type;
    }

    public static void Request(znPortraitInfo info) => new znPortraitSelectPacket().Send(new() { key = info.key, type = info.param.type });

    public static void Response(ResponseData data)
    {
        // Frame has its own field; any other type is stored as the portrait.
        if (data.type == znE_PORTRAIT_TYPE.Frame) Player.portraitFrameId = data.key;
        else Player.portraitId = data.key;
        // The choice above is kept even if the portrait is not found; only the popup refresh is
        // skipped. Selecting unlocks nothing, so the popup is told to leave its red dot alone.
        if (Player.GetPortraitGroupInfo(data.type)?.GetInfo(data.key) is { } portrait) WithPopup<znUIPortraitPopup>(portraits => portraits.SetData(portrait, updateRedDot: false));
        WithPanel<znUILobby>(lobby => lobby.SetPortrait());
        // Runs after the new id is stored, so that the profile is synced with the new choice.
        znSyncUserDataPacket.RequestProfile();
    }
}
