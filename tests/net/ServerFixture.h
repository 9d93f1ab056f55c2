#pragma once

#include <gtest/gtest.h>

#include <ranges>

#include "engine/net/RealtimeClient.h"
#include "servers/roomserver/RoomServer.h"

// A message to the server.
struct Request {
    Bytes bytes;
    ByteWriter to{bytes};
    explicit Request(ToServer type) { to.Byte(uint8_t(type)); }
    Request(const Request&) = delete;
};

Bytes Greeting(const std::string& token);
std::string TokenOf(int peer);
std::vector<Bytes> GoodRequests(const std::string& room);  // all that a battle's players say
std::vector<Bytes> GoodMessages();                         // and what the server says, except its longest messages

// The room server's own code without a network: what it sends is kept here.
struct ServerWithoutNetwork : RoomServer::Network {
    RoomServer server;
    double now = 1;
    std::map<int, std::vector<Bytes>> sent;  // by peer
    std::set<int> dropped;
    std::map<int, uint32_t> hosts;  // the addresses of some peers; each other one has its own
    std::map<int, size_t> waiting;  // bytes on their way to each

    explicit ServerWithoutNetwork(int places = 8) : server(*this, places, [](const std::string&) {}) { server.Tick(now); }

    void Send(int peer, ByteView message, bool) override { sent[peer].emplace_back(message.begin(), message.end()); }
    void Close(int peer) override { dropped.insert(peer); }
    void Drop(int peer) override { dropped.insert(peer); }
    size_t WaitingBytes(int peer) const override { return waiting.contains(peer) ? waiting.at(peer) : 0; }

    void Say(int peer, const Request& request) { Say(peer, request.bytes); }
    void Say(int peer, ByteView message) {
        const bool mayBeLost = !message.empty() && (message[0] == uint8_t(ToServer::Ping) || message[0] == uint8_t(ToServer::States));
        server.Received(peer, message, !mayBeLost);
    }
    void Enter(int peer);  // the lobby
    struct Access {
        bool open = true;
        uint8_t places = 4;
    };
    // Makes a room on map 3 for vehicles of level 1. Returns its name, or "" if there is none. (`Access{}` can't be the default: inside
    // this class, C++ doesn't know its members' defaults yet.)
    std::string Create(int peer, const NetValue::Table& properties = {{"mp", 3}, {"lv", 1}}, Access access = Access(true, 4));
    // `lost`: the peer that the same player was in this room before their game crashed.
    void Join(int peer, const std::string& room, int lost = -1);
    NetValue::Table PropertiesOfRoom(int peer) const;  // as it heard them when it last joined a room
    int Heard(int peer, ToClient type) const;          // how often
};

// Reads all values that a client gets, because some damaged ones would do harm only then.
struct ReaderOfAll : RealtimeListener, ViewListener {
    size_t read = 0;
    void RoomPropertiesChanged(const NetValue::Table& changed, int) override { read += NetValue(changed).ToString().size(); }
    void EventRaised(uint8_t, const NetValue& content, CallInfo) override { read += content.ToString().size(); }
    void Called(ViewId, const std::string&, const NetValue::Array& arguments, CallInfo) override { read += arguments.size(); }
    void StateReceived(ViewId, double, const NetValue::Array& state) override { read += state.size(); }
    void ViewDestroyed(ViewId) override {}
    void DestroyViewsOf(int) override {}
    void DestroyAllViews() override {}
};
