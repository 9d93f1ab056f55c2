#include "engine/net/Sealing.h"

#include "engine/net/Digest.h"
#include "engine/net/Handshake.h"
#include "tests/net/RoomFixture.h"

TEST(Sealing, OpensEachDatagramOnceAndNoForgedOne) {
    const Bytes key(16, 7), text{1, 2, 3};
    Sealer sealer(key);
    Opener opener(key);
    Bytes opened;
    std::vector<Bytes> sealed(100);
    for (Bytes& one : sealed) sealer.Seal(text, one);

    // Datagrams may be late, but never count twice.
    for (int i : {1, 0, 50, 49}) EXPECT_TRUE(opener.Open(sealed[i], opened)) << i;
    EXPECT_EQ(opened, text);
    for (int i : {1, 0, 50, 49}) EXPECT_FALSE(opener.Open(sealed[i], opened)) << i;
    EXPECT_TRUE(opener.Open(sealed[99], opened));
    EXPECT_FALSE(opener.Open(sealed[2], opened)) << "too old to tell";

    // A forged datagram doesn't use up the genuine one's number.
    for (size_t i = 0; i < sealed[98].size(); ++i) {
        Bytes forged = sealed[98];
        forged[i] ^= 2;
        EXPECT_FALSE(opener.Open(forged, opened)) << i;
    }
    EXPECT_TRUE(opener.Open(sealed[98], opened));
    EXPECT_FALSE(opener.Open({}, opened));
}

TEST(Sealing, OnlyACallerWhoGetsTheAnswerAtTheirAddressIsAdmitted) {
    const Doorman doorman(RandomKey());
    Caller caller(doorman.PublicKey()), other(doorman.PublicKey());
    const UdpAddress address{1, 2};

    // 1. A ticket is for one caller at one address, and for a limited time. A caller who knocks without the right one gets another.
    const Bytes ticket = doorman.Hear(caller.Knock(), address, /*now=*/0)->ticket;
    EXPECT_LE(ticket.size(), caller.Knock().size()) << "the server would serve to flood others";
    EXPECT_FALSE(other.TakeTicket(ticket));
    ASSERT_TRUE(caller.TakeTicket(ticket));
    EXPECT_FALSE(doorman.Hear(caller.Knock(), {3, 2}, /*now=*/0)->ticket.empty());
    EXPECT_FALSE(doorman.Hear(caller.Knock(), address, /*now=*/60)->ticket.empty());
    const auto knock = doorman.Hear(caller.Knock(), address, /*now=*/1);
    ASSERT_TRUE(knock->ticket.empty());

    // 2. A datagram from one connection can't be opened in the other direction, or after somebody has replayed the knock.
    Bytes admission, sealed, opened;
    Agreement again = doorman.Admit(knock->caller, /*place=*/8, admission), server = doorman.Admit(knock->caller, /*place=*/7, admission);
    EXPECT_FALSE(other.TakeAdmission(admission));
    Agreement client = caller.TakeAdmission(admission).value();
    EXPECT_EQ(client.place, 7);
    // The second datagram is tried: the client has opened the admission, and so would refuse the first one for its number alone.
    for (int i = 0; i < 2; ++i) client.sealer.Seal(Bytes{1}, sealed = {});
    EXPECT_FALSE(client.opener.Open(sealed, opened));
    EXPECT_FALSE(again.opener.Open(sealed, opened));
    EXPECT_TRUE(server.opener.Open(sealed, opened));
    EXPECT_THROW(doorman.Admit(CryptoKey{}, 9, admission), BadBytes) << "with this key anybody knows the secret";
}

TEST(Sealing, AServerWithAnotherKeyIsNotTheServer) {
    const ServerProcess server;
    RegionServer impostor = server.region;
    impostor.key = ToHex(KeyPair().PublicKey());
    for (const std::string& key : {impostor.key, std::string("no key")}) {
        impostor.key = key;
        TestClient client(impostor);
        client.Connect("v1");
        ASSERT_TRUE(Until({&client}, [&] { return !client.heard.empty(); }));
        EXPECT_EQ(client.All(), "connecting failed: ServerUnreachable");
    }
}
