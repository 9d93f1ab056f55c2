#pragma once

#include <gtest/gtest.h>

#include "servers/roomserver/RoomServer.h"

// A message to the server.
struct Request {
    Bytes bytes;
    ByteWriter to{bytes};
    explicit Request(ToServer type) { to.Byte(static_cast<uint8_t>(type)); }
    Request(const Request&) = delete;
};

Bytes Greeting(const std::string& token);

// The room server's own code without a network: what it sends is kept here.
struct ServerWithoutNetwork : RoomServer::Network {
    RoomServer server{*this, 8, [](const std::string&) {}};
    double now = 1;
    std::map<int, std::vector<Bytes>> sent;  // by peer
    std::set<int> dropped;
    size_t waiting = 0;

    ServerWithoutNetwork() { server.Tick(now); }

    void Send(int peer, ByteView message, bool) override { sent[peer].emplace_back(message.begin(), message.end()); }
    void Close(int peer) override { dropped.insert(peer); }
    void Drop(int peer) override { dropped.insert(peer); }
    size_t WaitingBytes(int) const override { return waiting; }

    void Say(int peer, const Request& request) {
        const auto type = static_cast<ToServer>(request.bytes[0]);
        server.Received(peer, request.bytes, type != ToServer::States && type != ToServer::Ping);
    }
    void Enter(int peer);          // the lobby
    std::string Create(int peer);  // a room; gives its name
    void Join(int peer, const std::string& room);
    int Heard(int peer, ToClient type) const;  // how often
};
