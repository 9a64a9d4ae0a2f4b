/*
 * Answers the game's packets about accounts, profiles, names and contests. Connect makes a Session
 * for each connection; its Receive builds the reply under the server's one lock and hands the
 * finished frame to the session's send action. A login ties the session to an account, and until
 * then other requests are refused. Open supplies the simulated players and starts the timer that
 * moves the contests on, after which logged-in sessions also get frames they did not ask for.
 */
using MessagePack;

namespace Wardens.Services;

/// <summary>
/// A small contents server: it knows who is logged in, what players show of themselves and which names are taken, and holds the contests.
/// When its conduct refuses, the refusal names the <see cref="ContentsErrorCode"/> of all replies.
/// </summary>
public sealed partial class ContentsServer : LocalService
{
    /// <summary>The most places that the list of a ranking can have.</summary>
    const int LongestList = 100;

    /// <summary>
    /// Guards the sessions, profiles and contests, which the tasks of several connections and the
    /// contest timer use at the same time.
    /// </summary>
    readonly Lock _gate = new();
    readonly LocalServerClock _clock;
    /// <summary>
    /// Holds real players only, by account; simulated ones are worked out anew in Profiles.
    /// </summary>
    readonly SavedValue<Dictionary<string, UserInfoPacket>> _users;
    /// <summary>
    /// Sessions are listed from Connect on, so some may not have logged in yet; SendStandings
    /// passes over those.
    /// </summary>
    readonly List<Session> _sessions = [];
    bool _isOpen;

    /// <summary>
    /// The contests get a function for the simulated players, because these are known only once
    /// Open is called. With a first start on a Wednesday, the first strength season began two days
    /// earlier, on Monday, and the first castle season six days earlier, on Thursday.
    /// </summary>
    public ContentsServer(DatabaseFile file, LocalServerClock clock, ServiceContext context) : base(context)
    {
        _clock = clock;
        _users = new(file, "contents users", []);
        _strength = new(new(file, "strength contest", new()), clock.FirstStart, DayOfWeek.Monday, [DamageRanking], () => OtherPlayers);
        _castles = new(new(file, "castle contest", new()), clock.FirstStart, DayOfWeek.Thursday, Castles, () => OtherPlayers);
    }

    /// <summary>Simulated players in the contests, if the program supplies any.</summary>
    public IOtherPlayers? OtherPlayers { get; private set; }

    /// <summary>Opens the contests, with these simulated players in them, and ends the seasons that are over.</summary>
    public void Open(IOtherPlayers? otherPlayers)
    {
        lock (_gate)
        {
            // Must be set before seasons are ended, since the final rankings count the simulated
            // players too.
            OtherPlayers = otherPlayers;
            EndPastSeasons();
            // A second call replaces the simulated players but must not start a second chain of
            // updates beside the first.
            if (_isOpen) return;
            _isOpen = true;
        }
        ScheduleNextUpdate();
    }

    /// <summary>Connects a player. The server's frames go to <paramref name="send"/>, on any thread.</summary>
    public Session Connect(Action<byte[]> send)
    {
        var session = new Session(this, send);
        lock (_gate) _sessions.Add(session);
        return session;
    }

    /// <summary>The profiles of all players by account, simulated ones included.</summary>
    Dictionary<string, UserInfoPacket> Profiles()
    {
        // Ids of simulated players must differ from each other, or ToDictionary throws. Stored
        // profiles are entered afterwards and win if an id is in both. The dictionary is new on
        // each call, but the stored profiles in it are the server's own objects, so a change to
        // one would change the stored player.
        var profiles = (OtherPlayers?.At(_clock.Now) ?? []).ToDictionary(profile => profile.userUUID!);
        foreach (var (user, profile) in _users.Value) profiles[user] = profile;
        return profiles;
    }

    /// <summary>One connected player.</summary>
    public sealed class Session(ContentsServer server, Action<byte[]> send) : IDisposable
    {
        /// <summary>
        /// Null until a login succeeds. All later requests act for this account, whatever id they
        /// carry.
        /// </summary>
        string? _user;

        public void Dispose()
        {
            // Waits for an update that is walking through the list; afterwards the contests no
            // longer send to this session.
            lock (server._gate) server._sessions.Remove(this);
        }

        /// <summary>Tells unasked how the contests and the player's places in them stand.</summary>
        internal void SendStandings()
        {
            // Callers hold the lock, as the contests are read here. A server told to refuse or
            // stay silent sends nothing unasked either.
            if (_user is null || server.Conduct is { Silent: true } or { Refusal: not null }) return;
            var strength = server.EnterStrength(_user);
            Push(PacketType.RANKING_CONTEST_UPDATE, new PKResRankingContestUpdate
            {
                errorCode = ContentsErrorCode.SUCCESS,
                rankingContestDataPacket = strength.rankingContestDataPacket,
            });
            Push(PacketType.RANKING_CONTEST_USER_UPDATE, new PKResRankingContestUserUpdate
            {
                errorCode = ContentsErrorCode.SUCCESS,
                rankingContestUserPacket = strength.rankingContestUserPacket,
            });
            // Castle 0 reads the standing without choosing a castle for the player.
            var castles = server.EnterCastle(_user, 0);
            Push(PacketType.CASTLE_CONTEST_UPDATE, new PKResCastleContestUpdate
            {
                errorCode = ContentsErrorCode.SUCCESS,
                rankingType = Castles[0], castleContestDataPacket = castles.castleContestDataPacket,
            });
            Push(PacketType.CASTLE_CONTEST_USER_UPDATE, new PKResCastleContestUserUpdate
            {
                errorCode = ContentsErrorCode.SUCCESS,
                rankingType = Castles[0], rankingContestUserPacket = castles.castleContestUserDataPacket,
            });

            void Push<T>(PacketType type, T record) => send(Packet.Frame(type, record));
        }

        /// <summary>
        /// Applies the conduct itself instead of through Accepts and Answer, because replies here
        /// are frames passed to send and not answers on the main thread.
        /// </summary>
        public void Receive(Packet packet)
        {
            var type = (PacketType)packet.Id;
            // A heartbeat gets no reply and needs no login.
            if (server.Conduct.Silent || type == PacketType.HEART_BEAT) return;
            byte[] reply;
            // The reply is turned into bytes under the lock, so another player's request cannot
            // change a profile while it is being written, and the sending can happen outside.
            lock (server._gate) reply = Reply(type, packet);
            // Only the reply waits; what was asked has already been done.
            if (server.Conduct.Delay > TimeSpan.Zero) server.Context.PostAfter(server.Conduct.Delay, () => send(reply));
            else send(reply);
            if (type != PacketType.LOGIN) return;
            // After a first login that failed, the account is still null and nothing is sent.
            lock (server._gate) SendStandings();
        }

        byte[] Reply(PacketType type, Packet packet)
        {
            // A refusal carries the type of the request it answers.
            byte[] Refuse(ContentsErrorCode code) => Packet.Frame(type, new PKResBase { errorCode = code });

            // The refusal text is read as the name of an error code: DUPLICATE_NICK_NAME makes
            // each request fail with that code, while a text that is no code gives INVALID_PACKET.
            // It is checked before the login, so a refused login leaves no account behind.
            if (server.Conduct.Refusal is { } refusal) return Refuse(Enum.TryParse<ContentsErrorCode>(refusal, out var code) ? code : ContentsErrorCode.INVALID_PACKET);
            try
            {
                // The methods below rely on this check when they use the account without a test
                // for null.
                if (type != PacketType.LOGIN && _user is null) return Refuse(ContentsErrorCode.NOT_LOGIN_USER);
                // A request may arrive after a season's end but before the timer has run, and must
                // not count for the old season.
                server.EndPastSeasons();
                return type switch
                {
                    PacketType.LOGIN => Packet.Frame(type, Login(packet.Read<PKReqLogin>())),
                    PacketType.USER_INFO => Packet.Frame(type, UserInfo(packet.Read<PKReqGetUserInfo>())),
                    PacketType.NICK_NAME_DUPLICATE => Packet.Frame(type, TakeName(packet.Read<PKReqDuplicateNickName>())),
                    PacketType.SYNC_ACCOUNT => Packet.Frame(type, Sync(packet.Read<PKReqSyncAccount>())),
                    PacketType.RANKING_SCORE_UPDATE => Packet.Frame(type, server.TakeScore(_user!, packet.Read<znRankingScoreRequest>())),
                    PacketType.RANKING_RANKER_LIST_GET => Packet.Frame(type, server.ListRanking(_user!, packet.Read<znRankingScoreRequest>())),
                    PacketType.RANKING_CONTEST_ENTRANCE => Packet.Frame(type, server.EnterStrength(_user!)),
                    PacketType.CASTLE_CONTEST_ENTRANCE => Packet.Frame(type, server.EnterCastle(_user!, packet.Read<PKReqCastleContestEntrance>()?.castleType ?? -1)),
                    PacketType.CASTLE_CONTEST_SUPPLY_LEVEL_UP => Refuse(ContentsErrorCode.INVALID_CONDITION_UPGRADE_SUPPLY),
                    PacketType.CASTLE_CONTEST_CHANGE_CASTLE => Refuse(ContentsErrorCode.INVALID_CONDITION_CHANGE_CASTLE),
                    _ => Refuse(ContentsErrorCode.INVALID_PACKET),
                };
            }
            catch (MessagePackSerializationException)
            {
                // A body that cannot be read costs the player only this request; the session goes
                // on.
                return Refuse(ContentsErrorCode.INVALID_PACKET);
            }
        }

        PKResLogin Login(PKReqLogin? request)
        {
            if (string.IsNullOrEmpty(request?.userUUID)) return new() { errorCode = ContentsErrorCode.LOGIN_INVALID_AUTHTOKEN };
            // Set first, because Change finds the profile by this account. A first login creates
            // the profile; a later one renews only the name and game id.
            _user = request.userUUID;
            Change(profile => (profile.nick, profile.gameID) = (request.userNick, request.gameID));
            return new() { errorCode = ContentsErrorCode.SUCCESS };
        }

        PKResGetUserInfo UserInfo(PKReqGetUserInfo? request) =>
            server.Profiles().TryGetValue(request?.targetUserUUID ?? "", out var profile)
                ? new() { errorCode = ContentsErrorCode.SUCCESS, userInfo = profile }
                : new() { errorCode = ContentsErrorCode.INVALID_USER_INFO };

        PKResDuplicateNickName TakeName(PKReqDuplicateNickName? request)
        {
            var name = request?.requestNickName;
            if (string.IsNullOrWhiteSpace(name)) return new() { errorCode = ContentsErrorCode.INVALID_PACKET };
            // Letter case is ignored, so Anna blocks ANNA, and names of simulated players count as
            // taken. The player's own account is left out, so he can ask for his present name
            // again.
            if (server.Profiles().Any(other => other.Key != _user && string.Equals(other.Value.nick, name, StringComparison.OrdinalIgnoreCase)))
                return new() { errorCode = ContentsErrorCode.DUPLICATE_NICK_NAME, nickName = name };
            // Taken at once, or two players who ask at the same time would both get it.
            Change(profile => profile.nick = name);
            return new() { errorCode = ContentsErrorCode.SUCCESS, nickName = name };
        }

        /// <summary>Updates the player's profile. A player who gives up his name leaves the contests.</summary>
        PKResBase Sync(PKReqSyncAccount? request)
        {
            if (request?.userInfo is not { } news) return new() { errorCode = ContentsErrorCode.INVALID_PACKET };
            // Leave also strikes the player from the best of the season before. The profile itself
            // stays and is updated below.
            if (string.IsNullOrEmpty(news.nick))
                foreach (var contest in (Contest[])[server._strength, server._castles]) contest.Leave(_user!);
            Change(profile =>
            {
                (profile.nick, profile.gameID, profile.selfIntroduce) = (news.nick, news.gameID, news.selfIntroduce);
                (profile.portraitID, profile.portraitFrameID, profile.accountLevel) = (news.portraitID, news.portraitFrameID, news.accountLevel);
                // Decks are merged, unlike the fields above, which are overwritten even with null.
                // If decks 1 and 2 are stored and 2 and 3 arrive, deck 1 stays, 2 is replaced and
                // 3 is added.
                foreach (var (deck, characters) in news.deckDic ?? []) profile.deckDic![deck] = characters;
            });
            return new() { errorCode = ContentsErrorCode.SUCCESS };
        }

        /// <summary>Players change their own profile only, even if the request names another id.</summary>
        void Change(Action<UserInfoPacket> change)
        {
            // Needs the lock and a known account. An account without a profile gets one here, so
            // callers need not check.
            var users = server._users.Value;
            if (!users.TryGetValue(_user!, out var profile)) users.Add(_user!, profile = new() { userUUID = _user });
            change(profile);
            // Comes after the change, so that the dictionary handed over already holds the new
            // values.
            server._users.Set(users);
        }
    }
}
