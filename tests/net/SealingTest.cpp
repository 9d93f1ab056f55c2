#include "engine/net/Sealing.h"

#include "engine/net/Digest.h"
#include "tests/net/RoomFixture.h"

TEST(Sealing, OpensEachMessageOnceAndNoForgedOne) {
    const Bytes key(16, 7), text{1, 2, 3};
    Sealer sealer(key);
    Opener opener(key);
    Bytes opened;
    const auto seal = [&](bool reliable) {
        Bytes sealed(sealer.SealedSize(text.size(), reliable));
        sealer.Seal(text, reliable, sealed.data());
        return sealed;
    };

    // The unreliable ones may be late, but never come twice.
    std::vector<Bytes> sealed;
    for (int i = 0; i < 100; ++i) sealed.push_back(seal(false));
    for (int i : {1, 0, 50, 49}) EXPECT_TRUE(opener.Open(sealed[i], false, opened)) << i;
    EXPECT_EQ(opened, text);
    for (int i : {1, 0, 50, 49}) EXPECT_FALSE(opener.Open(sealed[i], false, opened)) << i;
    EXPECT_TRUE(opener.Open(sealed[99], false, opened));
    EXPECT_FALSE(opener.Open(sealed[2], false, opened)) << "too old to tell";

    // The reliable ones come in order.
    const Bytes first = seal(true), second = seal(true);
    EXPECT_FALSE(opener.Open(second, true, opened));
    EXPECT_TRUE(opener.Open(first, true, opened));
    EXPECT_FALSE(opener.Open(first, true, opened));
    Bytes forged = second;
    forged[0] ^= 1;
    EXPECT_FALSE(opener.Open(forged, true, opened));
    EXPECT_TRUE(opener.Open(second, true, opened));
    EXPECT_FALSE(opener.Open({}, false, opened));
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
