#include "engine/net/Conversation.h"

#include <gtest/gtest.h>

#include <random>

namespace {
constexpr size_t longest = 100'000;

// Two sides and the network between them, on a clock of their own.
struct Talk {
    struct Side {
        Conversation conversation{longest};
        std::multimap<double, Bytes> coming;  // by the time at which they arrive
        std::vector<Bytes> reliable, unreliable;
        int datagrams = 0;  // sent by this side
    };

    double loss = 0, delay = 0.05, moreAtMost = 0;  // in each direction
    double now = 60;                                // the 16 bits of milliseconds in a datagram soon wrap
    Side sides[2];
    std::mt19937 random{1};

    double Chance() { return double(random()) / std::mt19937::max(); }

    void Run(double seconds) {
        for (const double end = now + seconds; now < end; now += 0.005)
            for (const int i : {0, 1}) Step(sides[i], sides[1 - i]);
    }

    void Step(Side& side, Side& other) {
        while (!side.coming.empty() && side.coming.begin()->first <= now) {
            const auto datagram = side.coming.extract(side.coming.begin());
            side.conversation.Read(datagram.mapped(), now);
            while (const auto message = side.conversation.Next())
                (message->reliable ? side.reliable : side.unreliable).emplace_back(message->bytes.begin(), message->bytes.end());
        }
        for (; side.conversation.Due() <= now; ++side.datagrams) {
            Bytes datagram;
            side.conversation.Write(datagram, now);
            ASSERT_LE(datagram.size(), Conversation::mostInDatagram);
            if (Chance() >= loss) other.coming.emplace(now + delay + moreAtMost * Chance(), datagram);
        }
    }

    Bytes Noise(size_t size) {
        Bytes bytes(size);
        for (uint8_t& byte : bytes) byte = uint8_t(random());
        return bytes;
    }
};
}

TEST(Conversation, ReliableMessagesComeOnceAndInOrderOnAnyNetwork) {
    const struct {
        const char* network;
        double loss, delay, moreAtMost;
    } cases[] = {{"perfect", 0, 0, 0}, {"mobile", 0.05, 0.1, 0.05}, {"dreadful", 0.3, 0.2, 0.3}, {"slower than expected", 0, 0.7, 0}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.network);
        Talk talk{one.loss, one.delay, one.moreAtMost};
        std::vector<Bytes> sent[2];
        for (int turn = 0; turn < 400; ++turn) {
            for (const int i : {0, 1}) {
                // Some are empty, and three have the greatest length allowed.
                sent[i].push_back(talk.Noise(turn % 150 == 7 ? longest : turn % 9 == 0 ? 0 : talk.random() % 1500));
                talk.sides[i].conversation.Send(sent[i].back(), /*reliable=*/true);
                talk.sides[i].conversation.Send(Bytes(turn % 2 ? Conversation::mostUnreliable : 60), /*reliable=*/false);
            }
            talk.loss = turn >= 200 && turn < 250 ? 1 : one.loss;  // a tunnel
            talk.Run(0.04);
        }
        talk.Run(200);
        for (const int i : {0, 1}) {
            EXPECT_TRUE(talk.sides[1 - i].reliable == sent[i]);
            const double outsideTheTunnel = 400 - 50, chance = one.loss * 150;  // how far the number may be off the average
            EXPECT_NEAR(double(talk.sides[i].unreliable.size()), outsideTheTunnel * (1 - one.loss), chance);
            EXPECT_EQ(talk.sides[i].conversation.WaitingBytes(), 0u);
            EXPECT_EQ(talk.sides[i].conversation.Due(), INFINITY);
        }
    }
}

// The number of datagrams determines how much a room server can do.
TEST(Conversation, NothingGoesTwiceOrAloneWithoutNeed) {
    for (const double delay : {0.0, 0.05, 0.4}) {
        SCOPED_TRACE(delay);
        Talk talk{.delay = delay};
        auto& [server, client] = talk.sides;
        server.conversation.Send(Bytes(1), /*reliable=*/true);  // from this, it learns the round-trip time
        talk.Run(5);
        server.datagrams = client.datagrams = 0;
        for (int turn = 0; turn < 100; ++turn) {
            for (const bool reliable : {true, true, false, false}) server.conversation.Send(Bytes(120), reliable);
            client.conversation.Send(Bytes(60), /*reliable=*/false);
            talk.Run(0.06);
        }
        talk.Run(5);
        EXPECT_EQ(server.datagrams, 100);
        EXPECT_LE(client.datagrams, 101 + delay / 0.06);  // the last confirmations have no message to go with
    }
}

TEST(Conversation, ALossIsRepairedSoonAndHoldsUpOnlyReliableMessages) {
    Talk talk;
    auto& [sender, receiver] = talk.sides;
    const auto say = [&](double loss, double thenWait) {
        for (const bool reliable : {true, false}) sender.conversation.Send(Bytes(1), reliable);
        talk.loss = loss;
        talk.Run(0.004);  // one step, in which both are sent
        talk.loss = 0;
        talk.Run(thenWait);
    };
    for (int i = 0; i < 20; ++i) say(0, 0.5);
    sender.datagrams = 0;

    say(1, 0);
    say(0, 0.1);
    EXPECT_EQ(receiver.unreliable.size(), 21u);
    EXPECT_EQ(receiver.reliable.size(), 20u);
    talk.Run(0.1);  // a round trip and a half since the loss, and a little
    EXPECT_EQ(receiver.reliable.size(), 22u);
    talk.Run(5);
    EXPECT_EQ(sender.datagrams, 3) << "only the lost one goes again";
}

TEST(Conversation, WhatWasLostComesWithTheNextDatagramThatHasRoom) {
    Talk talk{.loss = 1, .delay = 1};
    auto& [sender, receiver] = talk.sides;
    sender.conversation.Send(Bytes(100), /*reliable=*/true);
    talk.Run(0.1);
    talk.loss = 0;
    sender.conversation.Send(Bytes(100), /*reliable=*/false);
    talk.Run(1.01);
    EXPECT_EQ(receiver.reliable.size(), 1u);
}

TEST(Conversation, MessagesWithoutConfirmationAreRepeatedLessAndLess) {
    Talk talk{.loss = 1};
    auto& [sender, receiver] = talk.sides;
    for (int i = 0; i < 50; ++i) sender.conversation.Send(talk.Noise(1000), /*reliable=*/true);
    talk.Run(60);
    EXPECT_LT(sender.datagrams, 200);  // less than four times each in that minute

    // Once the receiver hears again, it soon has all of them.
    talk.loss = 0;
    talk.Run(4);
    EXPECT_EQ(receiver.reliable.size(), 50u);
}

TEST(Conversation, ASenderThatBreaksTheRulesIsFoundOut) {
    const struct {
        const char* what;
        // A datagram begins with these, after its clocks. 32 pieces may be on their way, here 0 to 31.
        uint32_t confirmed, further, piece;
        Bytes stream, rest;
    } cases[] = {
        {"confirms more than was sent", 2, 0, 0, {}, {}},
        {"confirms more after a gap", 0, 0b10, 0, {}, {}},
        {"a piece from far ahead, to be kept", 0, 0, 32, {1}, {}},
        {"a message without end", 0, 0, 0, {0xff, 0xff, 0xff, 0xff}, {}},
        {"an unreliable message that breaks off", 0, 0, 0, {}, {5, 0, 1}},
    };
    for (const auto& one : cases) {
        Conversation conversation(longest);  // it reads its own datagram, of which only the clocks are left
        Bytes datagram;
        conversation.Send(Bytes(1), /*reliable=*/true);
        conversation.Write(datagram, 1);

        datagram.resize(4);  // the clocks
        ByteWriter to(datagram);
        for (const uint32_t number : {one.confirmed, one.further, one.piece}) to.UInt32(number);
        to.Block(one.stream);
        to.Raw(one.rest);
        EXPECT_THROW((conversation.Read(datagram, 1), conversation.Next()), BadBytes) << one.what;
    }
}
