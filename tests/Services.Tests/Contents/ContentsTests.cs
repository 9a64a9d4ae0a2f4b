/*
 * Tests the contents server together with its clients, over TCP or inside the process. Each test
 * gets a fresh world, database file, server and host; Open connects a player and collects the
 * packets heard, and Next waits for the next answer, checks its type and reads it. Packets reach
 * the heard list only while the world's Main queue is delivered, so a test must call Next or pass
 * time before it looks for an answer. The tests cover names and profiles, reconnecting after
 * damaged frames, the server's conduct on demand, and the byte format of frames and records.
 */
using System.Net;
using System.Net.Sockets;
using MessagePack;

namespace Wardens.Services.Tests;

public sealed class ContentsTests : IDisposable
{
    readonly World _world = new();
    readonly DatabaseFile _file;
    readonly ContentsServer _server;
    readonly ContentsHost _host;
    readonly List<IDisposable> _opened = [];

    public ContentsTests()
    {
        _file = DatabaseFile.Open(_world.File("save.db"), new Dictionary<string, string>(), _world.Context).Value!;
        _server = new(_file, new LocalServerClock(_file, _world.Context), _world.Context);
        // Port 0 lets the system choose a free port, which Open reads back from the host.
        _host = new(_server, IPAddress.Loopback, 0);
    }

    public void Dispose()
    {
        // Connections close before the host, and the host before the file that its server works
        // on.
        foreach (var connection in _opened) connection.Dispose();
        _host.Dispose();
        _file.Dispose();
        _world.Dispose();
    }

    (IContentsConnection Line, List<Packet> Heard) Open(bool tcp, string user, string nick, int? port = null)
    {
        IContentsConnection line = tcp ? new TcpConnection("127.0.0.1", port ?? _host.Port, _world.Context) : new InProcessConnection(_server, _world.Context);
        var heard = new List<Packet>();
        _opened.Add(line);
        // The login is passed as a function, not as a finished frame, because the connection needs
        // it again after each reconnect.
        line.Open(() => Packet.Frame(PacketType.LOGIN, new PKReqLogin { userUUID = user, userNick = nick, gameID = "-1" }), heard.Add);
        return (line, heard);
    }

    T Next<T>(List<Packet> heard, PacketType type) where T : PKResBase
    {
        // Skips what the server sends without a request.
        _world.Main.DeliverUntil(() =>
        {
            // Drops packets with ids from RANKING_CONTEST_UPDATE upwards, unless the awaited type
            // lies in that range itself. Any other unexpected packet stays and fails the type
            // check below.
            heard.RemoveAll(packet => packet.Id >= (short)PacketType.RANKING_CONTEST_UPDATE && type < PacketType.RANKING_CONTEST_UPDATE);
            return heard.Count > 0;
        });
        var packet = heard[0];
        heard.RemoveAt(0);
        Assert.Equal(type, (PacketType)packet.Id);
        return packet.Read<T>();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Players_log_in_see_profiles_and_choose_unused_names(bool tcp)
    {
        var (ann, annHears) = Open(tcp, "ann", "Ann");
        Assert.Equal(ContentsErrorCode.SUCCESS, Next<PKResLogin>(annHears, PacketType.LOGIN).errorCode);
        Assert.True(ann.Connected);
        var (ben, benHears) = Open(tcp, "ben", "Ben");
        Assert.Equal(ContentsErrorCode.SUCCESS, Next<PKResLogin>(benHears, PacketType.LOGIN).errorCode);

        ann.Send(Packet.Frame(PacketType.HEART_BEAT, new PKReqBase()));
        // Ann names ben as the user here, yet the data must be filed under the player who logged
        // in: Ben's profile still shows level 0 below.
        ann.Send(Packet.Frame(PacketType.SYNC_ACCOUNT, new PKReqSyncAccount
        {
            userUUID = "ben",
            userInfo = new() { userUUID = "ben", nick = "Ann", accountLevel = 7, deckDic = new() { [0] = [new() { key = 12, level = 3 }] } },
        }));
        ann.Send(Packet.Frame(PacketType.SYNC_ACCOUNT, new PKReqSyncAccount { userInfo = new() { nick = "Ann", accountLevel = 8, deckDic = new() { [1] = [] } } }));
        for (var i = 0; i < 2; i++) Assert.Equal(ContentsErrorCode.SUCCESS, Next<PKResBase>(annHears, PacketType.SYNC_ACCOUNT).errorCode);

        PKResGetUserInfo Show(string user)
        {
            ben.Send(Packet.Frame(PacketType.USER_INFO, new PKReqGetUserInfo { targetUserUUID = user }));
            return Next<PKResGetUserInfo>(benHears, PacketType.USER_INFO);
        }
        var shown = Show("ann").userInfo!;
        // The two syncs are merged: level 8 comes from the second, while deck 0 with key 12
        // survives from the first, because the second only sent deck 1.
        Assert.Equal(("ann", "Ann", 8, 12), (shown.userUUID, shown.nick, shown.accountLevel, shown.deckDic![0]![0].key));
        Assert.Empty(shown.deckDic[1]!);
        Assert.Equal(("Ben", 0), (Show("ben").userInfo!.nick, Show("ben").userInfo!.accountLevel));
        Assert.Equal(ContentsErrorCode.INVALID_USER_INFO, Show("nobody").errorCode);

        ContentsErrorCode Take(string? name)
        {
            ben.Send(Packet.Frame(PacketType.NICK_NAME_DUPLICATE, new PKReqDuplicateNickName { requestNickName = name }));
            return Next<PKResDuplicateNickName>(benHears, PacketType.NICK_NAME_DUPLICATE).errorCode;
        }
        // Names are compared without regard to case, so "ann" collides with "Ann".
        Assert.Equal(ContentsErrorCode.DUPLICATE_NICK_NAME, Take("ann"));
        // A free name is not just reported as unused but taken at once, as the profile shows
        // below.
        Assert.Equal(ContentsErrorCode.SUCCESS, Take("Benno"));
        Assert.Equal(ContentsErrorCode.INVALID_PACKET, Take(null));
        Assert.Equal("Benno", Show("ben").userInfo!.nick);

        // MessagePack never uses the byte 0xC1, so this body cannot be read. The server must still
        // answer under the request's type.
        ben.Send(Packet.Frame((short)PacketType.USER_INFO, [0xC1]));
        Assert.Equal(ContentsErrorCode.INVALID_PACKET, Next<PKResBase>(benHears, PacketType.USER_INFO).errorCode);
    }

    /// <summary>
    /// A frame's length counts its 7 header bytes, so 6 is one too small; the others are negative
    /// or too large.
    /// </summary>
    [Theory]
    [InlineData(false, 6)]
    [InlineData(false, int.MaxValue)]
    [InlineData(true, 6)]
    [InlineData(true, -1)]
    [InlineData(true, Packet.LargestFrame + 1)]
    public void A_frame_with_a_damaged_length_makes_the_client_reconnect_and_log_in(bool tcp, int length)
    {
        var (line, heard) = Open(tcp, "ann", "Ann");
        Next<PKResLogin>(heard, PacketType.LOGIN);
        var damaged = Packet.Frame((short)PacketType.LOGIN, [1, 2, 3]);
        // Overwrites the first four bytes, which hold the length. The frame really has 10 bytes.
        BitConverter.TryWriteBytes(damaged, length);
        Assert.True(line.Send(damaged));
        _world.Main.DeliverUntil(() =>
        {
            // Moves the clock on in each round, so that a reconnect which waits for time can take
            // place.
            _world.Pass(0.1);
            return heard.Exists(packet => packet.Id == (short)PacketType.LOGIN);
        });
        // The first login answer was already taken above, so this one proves a second login.
        // LastError still tells of the failure after the recovery.
        Assert.Equal(ContentsErrorCode.SUCCESS, Next<PKResLogin>(heard, PacketType.LOGIN).errorCode);
        Assert.NotNull(line.LastError);
    }

    [Fact]
    public void The_client_reconnects_after_a_bad_frame_or_a_lost_connection_and_logs_in_first()
    {
        // This listener plays the server, so the test decides byte by byte what the client
        // receives.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var (line, heard) = Open(true, "ann", "Ann", ((IPEndPoint)listener.LocalEndpoint).Port);
        Assert.False(line.Send(Packet.Frame(7, [])));
        // First a length below the header size, then no bytes but a closed connection, and last a
        // sound frame. The first two must each lead to a new connection.
        byte[][] answers = [[6, 0, 0, 0], [], Packet.Frame(100, [1, 2])];
        foreach (var answer in answers)
        {
            using var client = _world.Await(listener.AcceptTcpClientAsync());
            // The login must be the first packet on every new connection, ahead of the frame 7
            // sent afterwards.
            Assert.Equal(PacketType.LOGIN, (PacketType)_world.Await(Packet.Receive(client.GetStream(), default)).Id);
            Assert.True(line.Send(Packet.Frame(7, [])));
            Assert.Equal(7, _world.Await(Packet.Receive(client.GetStream(), default)).Id);
            // In pieces, as a network may deliver it.
            foreach (var part in answer) client.GetStream().WriteByte(part);
            // Compares references, which picks out the last answer. It must be delivered before
            // the client is disposed at the end of this round.
            if (answer == answers[^1]) _world.Main.DeliverUntil(() => heard.Count > 0);
        }
        Assert.Equal([1, 2], Assert.Single(heard).Body);
    }

    [Fact]
    public void The_contents_server_can_refuse_stay_silent_or_answer_late_on_demand()
    {
        var (line, heard) = Open(false, "ann", "Ann");
        Next<PKResLogin>(heard, PacketType.LOGIN);
        void Ask() => line.Send(Packet.Frame(PacketType.USER_INFO, new PKReqGetUserInfo { targetUserUUID = "ann" }));

        _server.Conduct.Refusal = nameof(ContentsErrorCode.NOT_LOGIN_USER);
        Ask();
        // Even inside the process the answer waits in the Main queue, so nothing is heard yet.
        Assert.Empty(heard);
        Assert.Equal(ContentsErrorCode.NOT_LOGIN_USER, Next<PKResGetUserInfo>(heard, PacketType.USER_INFO).errorCode);
        _server.Conduct.Refusal = null;
        _server.Conduct.Silent = true;
        Ask();
        _world.Pass(30);
        Assert.Empty(heard);
        _server.Conduct.Silent = false;
        _server.Conduct.Delay = TimeSpan.FromSeconds(2);
        Ask();
        // With a delay of 2 seconds, 1.9 is too early; the next 0.2 bring the total to 2.1.
        _world.Pass(1.9);
        Assert.Empty(heard);
        _world.Pass(0.2);
        Assert.Single(heard);
        line.Dispose();
        // Sending on a disposed line returns false and does not throw.
        Assert.False(line.Connected || line.Send([]));
    }

    [Fact]
    public void Frames_and_records_keep_their_byte_format()
    {
        static string Hex(byte[] bytes) => Convert.ToHexString(bytes);
        // The length comes first, in four bytes with the lowest first, and includes the header: 7
        // for an empty body. Then 100 follows as 64 00, and one more header byte.
        Assert.Equal("07000000640000", Hex(Packet.Frame(100, [])));
        Assert.Equal("0A000000020000010203", Hex(Packet.Frame(2, [1, 2, 3])));
        // Cuts off the header to compare the record alone. Records are MessagePack arrays without
        // field names, so the order of fields is part of the format: 93 0C 03 00 is an array of
        // three, with key 12, level 3 and a default.
        static string Record<T>(T record) => Hex(Packet.Frame(PacketType.LOGIN, record)[Packet.HeaderSize..]);
        Assert.Equal("920001", Record(new PKResBase { errorCode = ContentsErrorCode.SUCCESS }));
        Assert.Equal("C0", Record<PKResBase?>(null));
        Assert.Equal("930C0300", Record(new DeckCharacterPacket { key = 12, level = 3 }));
        Assert.Equal("93A161A162A163", Record(new PKReqLogin { userUUID = "a", userNick = "b", gameID = "c" }));
        Assert.Equal("93C0C098C0C0C0C000000080", Record(new PKReqSyncAccount()));
    }

    /// <summary>Short bodies keep the defaults, long ones lose the rest, and nil replaces a default.</summary>
    [Theory]
    [InlineData("95A161C0C0C007", "a 7 0 0")]
    [InlineData("98C0C0C0C000000080", " 0 0 0")]
    [InlineData("98C0C0C0C0000000C0", " 0 0 none")]
    [InlineData("9AC0C0C0C00000CD03E8810093930C0300C0930D01019201C0C3", " 0 1000 3")]
    public void Records_of_older_and_newer_versions_can_be_read(string body, string expected)
    {
        // The last case has ten fields: CD03E8 is level 1000, deck 0 counts three entries
        // including a nil, and the two fields after the decks are skipped.
        var user = new Packet(3, 0, Convert.FromHexString(body)).Read<UserInfoPacket>();
        Assert.Equal(expected, $"{user.userUUID} {user.portraitID} {user.accountLevel} {(user.deckDic is null ? "none" : user.deckDic.Values.Sum(deck => deck!.Count))}");
        // Two hex digits fewer cut off the last byte. A body that ends too early must throw,
        // unlike an array that announces fewer fields.
        Assert.Throws<MessagePackSerializationException>(() => new Packet(3, 0, Convert.FromHexString(body[..^2])).Read<UserInfoPacket>());
    }
}
