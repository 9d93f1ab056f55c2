#include "servers/roomserver/Lobby.h"

#include <openssl/rand.h>

// Never the same again, in any run of any server: clients remember rooms by name over a lost connection.
static std::string NewName() {
    uint8_t random[8];
    RAND_bytes(random, sizeof random);
    std::string name;
    for (uint8_t byte : random)
        for (int digit : {byte >> 4, byte & 15}) name += "0123456789abcdef"[digit];
    return name;
}

void Lobby::Enter(Session& visitor) {
    visitors.push_back(&visitor);
    std::vector<Bytes> entries;
    for (auto& [name, room] : rooms)
        if (room->Visible()) entries.push_back(EntryOf(name));
    Tell({&visitor}, entries, true);
}

HostedRoom& Lobby::Open(HostedRoomOptions options) {
    options.name = NewName();
    auto& room = rooms[options.name];
    room = std::make_unique<HostedRoom>(std::move(options), send);
    return *room;
}

void Lobby::Close(const HostedRoom& room) {
    changed.insert(room.Name());
    rooms.erase(std::string(room.Name()));
}

HostedRoom* Lobby::Find(const std::string& room) const {
    const auto found = rooms.find(room);
    return found == rooms.end() ? nullptr : found->second.get();
}

Bytes Lobby::EntryOf(const std::string& name) const {
    const HostedRoom* room = Find(name);
    const bool shown = room && room->Visible();
    Bytes entry;
    ByteWriter to(entry);
    to.Text(name);
    to.Bool(shown);
    if (shown) room->WriteEntry(to);
    return entry;
}

void Lobby::TellChanges(double now) {
    // The more listen, the longer the news are gathered: a crowd must not cost the battles their time.
    constexpr double perVisitor = 0.0005;
    if (changed.empty() || now < nextNews) return;
    nextNews = now + perVisitor * static_cast<double>(visitors.size());

    std::vector<Bytes> entries;
    for (const std::string& name : std::exchange(changed, {})) {
        Bytes entry = EntryOf(name);
        if (told[name] != entry) entries.push_back(told[name] = std::move(entry));  // much that changes in a room isn't listed
        if (!Find(name)) told.erase(name);
    }
    if (!entries.empty() && !visitors.empty()) Tell(visitors, entries, false);
}

void Lobby::Tell(const std::vector<Session*>& whom, const std::vector<Bytes>& entries, bool anew) {
    auto next = entries.begin();
    do {
        // As many rooms as fit well into a message.
        uint16_t count = 0;
        Bytes part;
        for (; next != entries.end() && part.size() < RoomLimits::fromServer / 2; ++next, ++count)
            part.insert(part.end(), next->begin(), next->end());
        Message message(ToClient::Rooms);
        message.to.Bool(anew);
        message.to.Bool(next == entries.end());
        message.to.UInt16(count);
        message.to.Raw(part);
        for (Session* visitor : whom) send(*visitor, message.bytes);
        anew = false;
    } while (next != entries.end());
}
