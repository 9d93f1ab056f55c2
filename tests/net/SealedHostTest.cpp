#include "engine/net/SealedHost.h"

#include "engine/net/Conversation.h"
#include "tests/net/RoomFixture.h"

namespace {
constexpr char letters[] = "OMC";  // of the server's events: a connection opened, a message, a connection closed

// A server with one place, and a client whose datagrams the test sends by hand. The client knocks, gets a ticket, knocks again with it, and
// is admitted. From then on, both seal what they say.
struct HostByHand : testing::Test {
    SealedHost server{"127.0.0.1", 0, 1};
    Caller caller{server.PublicKey()};
    UdpSocket socket{{}, 1}, elsewhere{{}, 1};  // batches of one go at once
    std::string events;                         // by their letters

    void Send(UdpSocket& from, ByteView datagram) { from.Send(UdpAddress::Of("127.0.0.1", server.Port()), datagram); }

    // The next datagram that the client gets.
    Bytes Answer() { return AnswerAt(socket); }
    Bytes AnswerAt(UdpSocket& socket) {
        Bytes answer;
        EXPECT_TRUE(Until(/*clients=*/{}, [&] {
            server.Receive();
            while (const auto event = server.Next()) events += letters[event->kind];
            server.Flush();
            socket.Receive();
            if (const auto datagram = socket.Next()) answer.assign(datagram->bytes.begin(), datagram->bytes.end());
            return !answer.empty();
        }));
        return answer;
    }

    Bytes Admission() {
        Bytes answer;
        do Send(socket, caller.Knock());
        while (caller.TakeTicket(answer = Answer()));
        return answer;
    }

    static constexpr size_t header = 3;  // bytes before what is sealed: the kind, and the client's place, which is 0
    static Bytes Sealed(Agreement& agreement, ByteView plain) {
        Bytes datagram{uint8_t(DatagramKind::Sealed), 0, 0};
        agreement.sealer.Seal(plain, datagram);
        return datagram;
    }
    Bytes Said(Agreement& agreement, uint8_t message) {
        Bytes plain;
        conversation.Send(Bytes{message}, /*reliable=*/true);
        conversation.Write(plain, 0);
        return Sealed(agreement, plain);
    }
    Conversation conversation{/*mostToReceive=*/1000};
};
}

TEST_F(HostByHand, AClientThatKnocksAgainKeepsItsPlaceAndNobodyElseCanEndIt) {
    // 1. The client knocks again, as if the first admission had been lost.
    const Bytes admission = Admission();
    EXPECT_EQ(Admission(), admission);
    Agreement agreement = caller.TakeAdmission(admission).value();

    // 2. Somebody forges the last words of a connection, which are nothing, sealed. Then comes a real message, which is confirmed. A client
    // that has spoken needs no admission any more.
    Bytes forged = Sealed(agreement, {}), plain;
    forged.back() ^= 1;
    Send(socket, forged);
    Send(elsewhere, forged);
    Send(socket, Said(agreement, 1));
    Answer();
    Send(socket, caller.Knock());
    // Another thread of the server hears the knocks, in their order. Once it answers a stranger's knock, it has heard the client's last
    // one. Before the second answer, the server has dealt with that.
    for (int i = 0; i < 2; ++i) {
        Send(elsewhere, Caller(server.PublicKey()).Knock());
        AnswerAt(elsewhere);
    }
    EXPECT_EQ(events, "OM");

    // 3. A genuine datagram that holds no conversation is answered with the server's last words.
    Send(socket, Sealed(agreement, Bytes{1}));
    Bytes last;
    do last = Answer();
    while (last[0] != uint8_t(DatagramKind::Sealed));  // the client's last knock may have been answered with a new ticket
    EXPECT_TRUE(agreement.opener.Open(ByteView(last).subspan(header), plain) && plain.empty());
    EXPECT_EQ(events, "OMC");
}

TEST_F(HostByHand, AClientIsFollowedToANewAddressOnceItHearsWhatGoesThere) {
    Agreement agreement = caller.TakeAdmission(Admission()).value();
    const Bytes first = Said(agreement, 1), second = Said(agreement, 2);
    const auto kindAt = [&](UdpSocket& place) { return static_cast<DatagramKind>(AnswerAt(place)[0]); };

    // 1. The client is heard from another address. What it is sent still goes to the old one. The new one only gets a ticket to answer.
    Send(elsewhere, second);
    EXPECT_EQ(kindAt(socket), DatagramKind::Sealed);
    EXPECT_TRUE(caller.TakeTicket(AnswerAt(elsewhere)));

    // 2. The connection follows when the client answers from there. An older datagram that somebody has copied doesn't turn it back.
    Send(elsewhere, caller.Knock());
    server.Send(0, Bytes{1}, /*reliable=*/true);  // again and again, because nobody confirms it
    EXPECT_EQ(kindAt(elsewhere), DatagramKind::Sealed);
    Send(socket, first);
    EXPECT_EQ(kindAt(elsewhere), DatagramKind::Sealed);
    EXPECT_EQ(events, "OMM");
}

TEST_F(HostByHand, AClientThatFloodsLosesItsConnectionEvenWithoutAMessage) {
    Agreement agreement = caller.TakeAdmission(Admission()).value();
    Bytes nothing;
    Conversation(/*mostToReceive=*/0).Write(nothing, /*now=*/0);
    for (int i = 0; i < 20'000 && events == "O"; ++i) {
        Send(socket, Sealed(agreement, nothing));
        server.Receive();
        while (const auto event = server.Next()) events += letters[event->kind];
    }
    EXPECT_EQ(events, "OC");
}

TEST_F(HostByHand, StrangersTakeNeitherThePlayersTimeNorTheirPlaceInTheQueue) {
    Agreement agreement = caller.TakeAdmission(Admission()).value();

    // Nobody calls server.Receive(), as if its thread were busy, and somebody knocks more often than the system can keep datagrams.
    Caller newcomer(server.PublicKey());
    Bytes ticket;
    for (int i = 0; i < 40'000; ++i) Send(elsewhere, newcomer.Knock());
    EXPECT_TRUE(Until(/*clients=*/{}, [&] {
        elsewhere.Receive();
        if (const auto datagram = elsewhere.Next()) ticket.assign(datagram->bytes.begin(), datagram->bytes.end());
        return newcomer.TakeTicket(ticket);
    }));
    Send(socket, Said(agreement, 1));
    Answer();
    EXPECT_EQ(events, "OM");
}

// Patience limits what a server does for strangers in a turn, a tenth of a second: so much for all, and so much for one address.
TEST(Patience, NoAddressUsesItUp) {
    constexpr int most = 3000, mostOfHost = 400;
    Patience patience(most, mostOfHost);
    patience.Begin(1);
    int used = 0;
    for (int i = 0; i < 10'000; ++i) used += patience.With(1);
    EXPECT_EQ(used, mostOfHost);
    EXPECT_TRUE(patience.With(2));
    patience.Begin(1.2);
    EXPECT_TRUE(patience.With(1));

    // Nor do several addresses use it up together, once it has seen how many they are.
    for (int turn = 0; turn < 100; ++turn) {
        patience.Begin(2 + turn);
        for (uint32_t host = 1; host <= 40u; ++host)
            for (int i = 0; i < 1000; ++i) patience.With(host);
        if (turn > 1) EXPECT_TRUE(patience.With(99)) << turn;
    }

    // Nor do more addresses than it has room for. After some turns, each of them has had something. From then on, new addresses get in at
    // once, and returning ones soon.
    int again = 0;
    for (int turn = 0; turn < 200; ++turn) {
        patience.Begin(200 + 0.2 * turn);
        for (uint32_t host = 0; host < 10'000; ++host) patience.With(1000 + host);
        if (turn > 10) EXPECT_TRUE(patience.With(100 + uint32_t(turn))) << turn;
        if (turn > 50) again += patience.With(99);
    }
    EXPECT_GE(again, 5);  // in half a minute
}
