#include "servers/roomserver/Lobby.h"

#include <openssl/rand.h>

#include <cstddef>
#include <cstdlib>

#include "engine/net/Digest.h"

namespace {
constexpr size_t mostInPart = 32 * 1024;  // bytes of the list at once. The next part follows when this one has nearly arrived
constexpr size_t mostWaiting = 4 * 1024;  // bytes. A visitor for whom more is waiting gets the news later
constexpr size_t mostGoneRooms = 1000;    // whose end is remembered, for visitors with slow connections
constexpr size_t mostListedOfHost = 64;   // rooms. Otherwise players might find only those of one hostile machine

// Unique across all runs of all servers, because clients remember rooms when they lose the connection. It ends with the room's number of
// places. Otherwise whoever makes a lost room again first could make it for one player.
std::string NewKey(int places) {
    uint8_t random[16];
    RAND_bytes(random, sizeof random);
    return ToHex(random) + "-" + std::to_string(places);
}
}

void Lobby::Enter(Session& visitor) {
    visitors.push_back(&visitor);
    Gather();
    visitor.newsHeard = 0;
    visitor.listEnd = lastNews;
    Tell(visitor, PartAfter(0));
}

HostedRoom& Lobby::Open(HostedRoomOptions options) {
    if (options.key.empty()) options.key = NewKey(options.mostPlayers);
    if (const size_t places = options.key.rfind('-'); places != std::string::npos)
        options.mostPlayers = std::clamp(std::atoi(options.key.c_str() + places + 1), 1, RoomLimits::mostPlayers);
    options.name = HostedRoom::NameFor(options.key);
    options.order = ++lastOpened;
    changedHosts.insert(options.host);
    auto& room = rooms[options.name];
    room = std::make_unique<HostedRoom>(std::move(options), send);
    return *room;
}

void Lobby::Close(const HostedRoom& room) {
    Changed(room);
    changedHosts.insert(room.Host());
    rooms.erase(std::string(room.Name()));
}

HostedRoom* Lobby::Find(const std::string& room) const {
    const auto found = rooms.find(room);
    return found == rooms.end() ? nullptr : found->second.get();
}

// Only so many rooms of an address are listed. New ones always are, because a phone company's customers may all share one address.
void Lobby::ChooseListed(uint32_t host) {
    std::vector<HostedRoom*> ofHost;
    for (auto& [name, room] : rooms)
        if (room->Host() == host) ofHost.push_back(room.get());
    const auto end = ofHost.begin() + std::ptrdiff_t(std::min(mostListedOfHost, ofHost.size()));
    std::ranges::nth_element(ofHost, end, std::greater(), [&](const HostedRoom* room) { return room->ListingRank(time); });
    for (auto room = ofHost.begin(); room != ofHost.end(); ++room)
        if ((*room)->SetListed(room < end)) Changed(**room);
}

Lobby::News Lobby::NewsOf(const std::string& name) const {
    const HostedRoom* room = Find(name);
    News news{room && room->Visible()};
    ByteWriter to(news.entry);
    to.Text(name);
    to.Bool(news.isThere);
    if (news.isThere) room->WriteEntry(to);
    return news;
}

void Lobby::Gather() {
    for (const uint32_t host : std::exchange(changedHosts, {})) ChooseListed(host);

    // 1. Find what has really changed in the list. Most changes in a room aren't shown there.
    for (const std::string& room : std::exchange(changed, {})) {
        News now = NewsOf(room);
        const auto last = newest.find(room);
        const bool isUnchanged = last == newest.end() ? !now.isThere : news[last->second].entry == now.entry;
        if (isUnchanged) continue;
        if (now.isThere && !Find(room)->MayTellLobby(time)) {
            changed.insert(room);  // it has changed too often lately, and gets its turn later
            continue;
        }
        if (last != newest.end()) news.erase(last->second);
        newest[room] = ++lastNews;
        if (!now.isThere) gone.push_back({lastNews, room});
        news[lastNews] = std::move(now);
    }

    // 2. Drop old news about rooms that are gone. Visitors who haven't received them yet get the whole list again.
    for (; gone.size() > mostGoneRooms; gone.pop_front()) {
        const auto& [number, room] = gone.front();
        if (news.erase(number) == 0) continue;  // the room has been listed again
        newest.erase(room);
        forgotten = number;
    }
}

void Lobby::TellChanges(double now) {
    // 1. The more visitors there are, the longer news are collected: a crowd must not take time from the battles.
    constexpr double perVisitor = 0.0005;  // seconds
    time = now;
    if (now < nextNews) return;
    nextNews = now + perVisitor * double(visitors.size());
    Gather();

    // 2. Most visitors have received the same so far, and share the next part.
    std::map<uint64_t, Part> parts;
    for (Session* visitor : visitors) {
        if (visitor->newsHeard == lastNews || waiting(*visitor) > mostWaiting) continue;
        // A visitor must learn of each room's end, except for rooms that were gone before the visitor's list began.
        if (std::max(visitor->newsHeard, visitor->listEnd) < forgotten) {
            visitor->newsHeard = 0;
            visitor->listEnd = lastNews;
        }
        const auto [part, isNew] = parts.try_emplace(visitor->newsHeard);
        if (isNew) part->second = PartAfter(visitor->newsHeard);
        Tell(*visitor, part->second);
    }
}

void Lobby::TellAll(Session& visitor) {
    Gather();
    while (visitor.newsHeard != lastNews) Tell(visitor, PartAfter(visitor.newsHeard));
}

Lobby::Part Lobby::PartAfter(uint64_t number) const {
    Part part{number};
    for (auto next = news.upper_bound(number); next != news.end(); ++next) {
        const News& one = next->second;
        if (part.entries.size() + one.entry.size() > mostInPart) return part;
        part.end = next->first;
        if (number == 0 && !one.isThere) continue;  // a new list leaves out what is gone
        part.entries.insert(part.entries.end(), one.entry.begin(), one.entry.end());
        ++part.count;
    }
    part.end = lastNews;
    return part;
}

void Lobby::Tell(Session& visitor, const Part& part) {
    Message message(ToClient::Rooms);
    message.to.Bool(visitor.newsHeard == 0);       // a new list begins
    message.to.Bool(part.end >= visitor.listEnd);  // the list is complete
    message.to.UInt16(part.count);
    message.to.Raw(part.entries);
    visitor.newsHeard = part.end;
    send(visitor, message.bytes);
}
