#pragma once

#include <deque>
#include <memory>
#include <set>

#include "servers/roomserver/HostedRoom.h"

// The rooms of one application in one version, and the clients that are looking for one.
class Lobby {
public:
    // How many bytes are waiting for a client.
    using Waiting = std::function<size_t(const Session&)>;

    Lobby(std::string name, HostedRoom::Outlet send, Waiting waiting)
        : name(std::move(name)), send(std::move(send)), waiting(std::move(waiting)) {}

    const std::string& Name() const { return name; }
    const std::map<std::string, std::unique_ptr<HostedRoom>>& Rooms() const { return rooms; }
    bool Empty() const { return rooms.empty() && visitors.empty(); }

    void Enter(Session& visitor);  // sends it the list at once, even an empty one
    void Leave(Session& visitor) { std::erase(visitors, &visitor); }

    // With the key of a lost room, this makes that room again. Check with Find that nobody else has.
    HostedRoom& Open(HostedRoomOptions options);
    void Close(const HostedRoom& room);
    HostedRoom* Find(const std::string& room) const;

    void Changed(const HostedRoom& room) { changed.insert(room.Name()); }
    void TellChanges(double now);
    void TellAll(Session& visitor);  // all news at once, however much is waiting for it

private:
    // The latest state of a room.
    struct News {
        bool isThere;  // the list shows it
        Bytes entry;   // as visitors are sent it
    };

    // News for one message.
    struct Part {
        uint64_t end = 0;  // number of the last of them
        uint16_t count = 0;
        Bytes entries;
    };

    void ChooseListed(uint32_t host);
    News NewsOf(const std::string& room) const;
    void Gather();
    Part PartAfter(uint64_t number) const;
    void Tell(Session& visitor, const Part& part);

    std::string name;
    HostedRoom::Outlet send;
    Waiting waiting;
    std::map<std::string, std::unique_ptr<HostedRoom>> rooms;
    std::vector<Session*> visitors;
    uint64_t lastOpened = 0;
    std::set<uint32_t> changedHosts;  // addresses whose rooms have come or gone since the last news

    // A visitor with a slow connection gets the latest state, not everything that has happened.
    std::set<std::string> changed;                      // rooms whose latest state isn't among the news yet
    std::map<uint64_t, News> news;                      // the latest of each room, in the order in which they came
    std::map<std::string, uint64_t> newest;             // their numbers, by room
    std::deque<std::pair<uint64_t, std::string>> gone;  // those that report the end of a room
    uint64_t lastNews = 0, forgotten = 0;               // numbers of the latest news, and of the last that was dropped from `gone`
    double time = 0, nextNews = 0;
};
