#include "engine/net/SealedHost.h"

#include "engine/net/Conversation.h"
#include "tests/net/RoomFixture.h"

namespace {
// A server with one place, and a client whose datagrams the test sends by hand.
struct HostByHand : testing::Test {
    SealedHost server{"127.0.0.1", 0, 1};
    Caller caller{server.PublicKey()};
    UdpSocket socket{{}, 1}, elsewhere{{}, 1};  // batches of one go at once
    std::string events;

    void Send(UdpSocket& from, ByteView datagram) { from.Send(UdpAddress::Of("127.0.0.1", server.Port()), datagram); }

    // The next datagram that the client gets.
    Bytes Answer() {
        Bytes answer;
        EXPECT_TRUE(Until({}, [&] {
            server.Receive();
            while (const auto event = server.Next()) events += "OMC"[event->kind];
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

    static Bytes Sealed(Agreement& agreement, ByteView plain) {
        Bytes datagram{static_cast<uint8_t>(DatagramKind::Sealed), 0, 0};
        agreement.sealer.Seal(plain, datagram);
        return datagram;
    }
};
}

TEST_F(HostByHand, WhoKnocksAgainKeepsHisPlaceAndOnlyHeCanEndIt) {
    // 1. As if the first admission had been lost.
    const Bytes admission = Admission();
    EXPECT_EQ(Admission(), admission);
    Agreement agreement = caller.TakeAdmission(admission).value();

    // 2. Last words that are forged or come from elsewhere; then a message, which is confirmed.
    Bytes forged = Sealed(agreement, {}), plain;
    Send(elsewhere, forged);
    forged.back() ^= 1;
    Send(socket, forged);
    Conversation conversation(0);
    conversation.Send(Bytes{1}, true);
    conversation.Write(plain, 0);
    Send(socket, Sealed(agreement, plain));
    Answer();
    EXPECT_EQ(events, "OM");

    // 3. What is genuine but no conversation gets the server's last words.
    Send(socket, Sealed(agreement, Bytes{1}));
    const Bytes last = Answer();
    EXPECT_TRUE(agreement.opener.Open(ByteView(last).subspan(3), plain) && plain.empty());
    EXPECT_EQ(events, "OMC");
}
