#pragma once

#include <memory>
#include <set>

#include "servers/roomserver/HostedRoom.h"

// The rooms of one application in one version, and the clients that look for one.
class Lobby {
public:
    Lobby(std::string name, HostedRoom::Outlet send) : name(std::move(name)), send(std::move(send)) {}

    const std::string& Name() const { return name; }
    const std::map<std::string, std::unique_ptr<HostedRoom>>& Rooms() const { return rooms; }
    bool Empty() const { return rooms.empty() && visitors.empty(); }

    void Enter(Session& visitor);  // it hears the whole list at once, even an empty one
    void Leave(Session& visitor) { std::erase(visitors, &visitor); }

    HostedRoom& Open(HostedRoomOptions options);
    void Close(const HostedRoom& room);
    HostedRoom* Find(const std::string& room) const;

    void Changed(const HostedRoom& room) { changed.insert(room.Name()); }
    void TellChanges(double now);

private:
    Bytes EntryOf(const std::string& room) const;  // its name, whether it is there for the visitors, and what they see of it
    void Tell(const std::vector<Session*>& whom, const std::vector<Bytes>& entries, bool anew);

    std::string name;
    HostedRoom::Outlet send;
    std::map<std::string, std::unique_ptr<HostedRoom>> rooms;
    std::vector<Session*> visitors;
    std::set<std::string> changed;      // rooms of which the visitors may not know the newest yet
    std::map<std::string, Bytes> told;  // what they know
    double nextNews = 0;
};
