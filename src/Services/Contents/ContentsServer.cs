using MessagePack;

namespace Wardens.Services;

/// <summary>
/// A small contents server: it knows who is logged in, what players show of themselves and which names are taken.
/// A conduct that refuses names the <see cref="ContentsErrorCode"/> of all replies.
/// </summary>
public sealed class ContentsServer(DatabaseFile file, ServiceContext context) : LocalService(context)
{
    readonly Lock _gate = new();
    readonly Kept<Dictionary<string, UserInfoPacket>> _users = new(file, "contents users", []);

    /// <summary>Lets a player in who hears the server's frames, on any thread.</summary>
    public Session Connect(Action<byte[]> send) => new(this, send);

    /// <summary>One connected player.</summary>
    public sealed class Session(ContentsServer server, Action<byte[]> send)
    {
        string? _user;

        public void Receive(Packet packet)
        {
            var type = (PacketType)packet.Id;
            if (server.Conduct.Silent || type == PacketType.HEART_BEAT) return;
            byte[] reply;
            lock (server._gate) reply = Reply(type, packet);
            if (server.Conduct.Delay > TimeSpan.Zero) server.Context.PostAfter(server.Conduct.Delay, () => send(reply));
            else send(reply);
        }

        byte[] Reply(PacketType type, Packet packet)
        {
            byte[] Refuse(ContentsErrorCode code) => Packet.Frame(type, new PKResBase { errorCode = code });

            if (server.Conduct.Refusal is { } refusal) return Refuse(Enum.TryParse<ContentsErrorCode>(refusal, out var code) ? code : ContentsErrorCode.INVALID_PACKET);
            try
            {
                if (type != PacketType.LOGIN && _user is null) return Refuse(ContentsErrorCode.NOT_LOGIN_USER);
                return type switch
                {
                    PacketType.LOGIN => Packet.Frame(type, Login(packet.Read<PKReqLogin>())),
                    PacketType.USER_INFO => Packet.Frame(type, UserInfo(packet.Read<PKReqGetUserInfo>())),
                    PacketType.NICK_NAME_DUPLICATE => Packet.Frame(type, TakeName(packet.Read<PKReqDuplicateNickName>())),
                    PacketType.SYNC_ACCOUNT => Packet.Frame(type, Sync(packet.Read<PKReqSyncAccount>())),
                    >= PacketType.RANKING_SCORE_UPDATE and <= PacketType.RANKING_CONTEST_ENTRANCE => Refuse(ContentsErrorCode.RANKING_CONTEST_NOT_ING),
                    >= PacketType.CASTLE_CONTEST_ENTRANCE and <= PacketType.CASTLE_CONTEST_CHANGE_CASTLE => Refuse(ContentsErrorCode.CASTLE_CONTEST_NOT_ING),
                    _ => Refuse(ContentsErrorCode.INVALID_PACKET),
                };
            }
            catch (MessagePackSerializationException)
            {
                return Refuse(ContentsErrorCode.INVALID_PACKET);
            }
        }

        PKResLogin Login(PKReqLogin? request)
        {
            if (string.IsNullOrEmpty(request?.userUUID)) return new() { errorCode = ContentsErrorCode.LOGIN_INVALID_AUTHTOKEN };
            _user = request.userUUID;
            Change(profile => (profile.nick, profile.gameID) = (request.userNick, request.gameID));
            return new() { errorCode = ContentsErrorCode.SUCCESS };
        }

        PKResGetUserInfo UserInfo(PKReqGetUserInfo? request) =>
            server._users.Value.TryGetValue(request?.targetUserUUID ?? "", out var profile)
                ? new() { errorCode = ContentsErrorCode.SUCCESS, userInfo = profile }
                : new() { errorCode = ContentsErrorCode.INVALID_USER_INFO };

        PKResDuplicateNickName TakeName(PKReqDuplicateNickName? request)
        {
            var name = request?.requestNickName;
            if (string.IsNullOrWhiteSpace(name)) return new() { errorCode = ContentsErrorCode.INVALID_PACKET };
            if (server._users.Value.Any(other => other.Key != _user && string.Equals(other.Value.nick, name, StringComparison.OrdinalIgnoreCase)))
                return new() { errorCode = ContentsErrorCode.DUPLICATE_NICK_NAME, nickName = name };
            // Taken at once, or two players who ask at the same time would both get it.
            Change(profile => profile.nick = name);
            return new() { errorCode = ContentsErrorCode.SUCCESS, nickName = name };
        }

        PKResBase Sync(PKReqSyncAccount? request)
        {
            if (request?.userInfo is not { } news) return new() { errorCode = ContentsErrorCode.INVALID_PACKET };
            Change(profile =>
            {
                (profile.nick, profile.gameID, profile.selfIntroduce) = (news.nick, news.gameID, news.selfIntroduce);
                (profile.portraitID, profile.portraitFrameID, profile.accountLevel) = (news.portraitID, news.portraitFrameID, news.accountLevel);
                foreach (var (deck, characters) in news.deckDic ?? []) profile.deckDic![deck] = characters;
            });
            return new() { errorCode = ContentsErrorCode.SUCCESS };
        }

        /// <summary>Players change their own profile only, whatever id the request names.</summary>
        void Change(Action<UserInfoPacket> change)
        {
            var users = server._users.Value;
            if (!users.TryGetValue(_user!, out var profile)) users.Add(_user!, profile = new() { userUUID = _user });
            change(profile);
            server._users.Set(users);
        }
    }
}
