#include "servers/roomserver/HostedRoom.h"

#include "engine/net/Digest.h"
#include "engine/net/ViewId.h"

namespace {
// Bytes that a room's players may make the server remember. "Others" are all players but the master.
constexpr size_t mostRoomProperties = 16 * 1024, mostListed = 256, mostInChangeByOthers = 256, mostPlayerProperties = 2 * 1024;
constexpr size_t mostKeptOfRoom = 64 * 1024, mostKeptOfPlayer = 16 * 1024;

// How often one session may enter a room: a few times at once, and then now and again. Each entry sends one of the battle's bots away.
constexpr double entriesAtOnce = 15, entriesPerSecond = 0.1;
constexpr double strangersAtOnce = 5, strangersPerSecond = 0.05;  // new sessions from an address that has used up its numbers
constexpr double usualStay = 5;    // seconds. Players who stayed longer on average may return, whatever others at their address do
constexpr double timeToOpen = 10;  // seconds. A room is closed until the game server has accepted its battle

constexpr double emptyRoomWaits = 10;  // seconds, for players who lost the connection

size_t SizeOf(const NetValue::RawTable& table) {
    size_t size = 0;
    for (auto& [key, value] : table) size += key.size() + value.size() + 4;
    return size;
}

// Applies changes, and returns those that undo them. A property that is set to none is deleted.
NetValue::RawTable Apply(const NetValue::RawTable& changed, NetValue::RawTable& properties) {
    static const Bytes none = NetValue().ToBytes();
    NetValue::RawTable before;
    for (auto& [key, value] : changed) {
        const auto found = properties.find(key);
        before[key] = found == properties.end() ? none : found->second;
        if (value != none)
            properties[key] = value;
        else if (found != properties.end())
            properties.erase(found);
    }
    return before;
}

bool Holds(const NetValue::RawTable& content, const NetValue::RawTable& wanted) {
    return std::ranges::all_of(wanted, [&](auto& entry) {
        const auto found = content.find(entry.first);
        return found != content.end() && found->second == entry.second;
    });
}
}

size_t HostedRoom::Kept::Size() const {
    return sizeof(Kept) + message.size() + SizeOf(content);
}

HostedRoom::HostedRoom(HostedRoomOptions options, Outlet send) : options(std::move(options)), send(std::move(send)) {}

std::string HostedRoom::NameFor(const std::string& key) {
    return Digest({"room ", key}).substr(0, 16);
}

Session* HostedRoom::Find(int number) const {
    const auto found = std::ranges::find(players, number, &Session::number);
    return found == players.end() ? nullptr : *found;
}

void HostedRoom::WriteEntry(ByteWriter& to) const {
    to.Bool(IsOpen());
    to.Byte(uint8_t(players.size()));
    to.Byte(uint8_t(options.mostPlayers));
    NetValue::WriteRawTable(to, Listed());
}

NetValue::RawTable HostedRoom::Listed() const {
    NetValue::RawTable listed;
    for (auto& key : options.lobbyProperties)
        if (const auto found = options.properties.find(key); found != options.properties.end()) listed.insert(*found);
    listed[ServerRoomKey::host] = NetValue(options.hostNumber).ToBytes();
    return listed;
}

bool HostedRoom::IsTooLarge() const {
    return SizeOf(options.properties) > mostRoomProperties || SizeOf(Listed()) > mostListed;
}

bool HostedRoom::Look(double now) {
    if (players.empty()) emptySince = std::min(emptySince, now);
    const bool wasAway = std::exchange(isAway, players.size() == 1 && now - players.front()->lastHeard > mostSilence);
    return isAway != wasAway;
}

// Rooms that players can still enter come first, and among them the newest.
std::pair<bool, uint64_t> HostedRoom::ListingRank(double now) const {
    const bool takesOthers = IsOpen() && std::ssize(players) < options.mostPlayers;
    return {options.visible && (takesOthers || now - options.opened < timeToOpen), options.order};
}

bool HostedRoom::MayTellLobby(double now) {
    constexpr double atOnce = 20, perSecond = 0.5;
    return lobbyNews.Take(1, perSecond, atOnce, now);
}

// A player who was alone in a battle doesn't return to it.
bool HostedRoom::IsOver(double now) const {
    return players.empty() && (known.size() < 2 || now - emptySince > emptyRoomWaits);
}

std::string HostedRoom::RefusalFor(const Session& newcomer, bool returns, double now) const {
    const auto member = known.find(newcomer.token);
    if (!returns && !IsOpen() && member == known.end()) return "closed";
    const bool hasPlace = member != known.end() && member->second.placeUntil > now;
    const auto taken = std::ssize(players) + (hasPlace ? 0 : PlacesKept(now));
    if (taken >= options.mostPlayers || lastNumber >= RoomLimits::lastPlayerNumber) return "full";
    if (!MayHaveNumber(newcomer, now)) return "full";
    const auto found = refused.find(newcomer.token);
    return found != refused.end() && found->second > now ? "put out by the master" : "";
}

// Each entry takes a player number, and numbers are never reused. So each session may only enter so often, and an address gets another
// number while it has used fewer than are left. Beyond that, a few sessions may still enter that come for the first time.
bool HostedRoom::MayHaveNumber(const Session& newcomer, double now) const {
    if (const auto member = known.find(newcomer.token); member != known.end()) {
        const auto& [entries, stayed, placeUntil] = member->second;
        if (placeUntil > now && stayed > usualStay * entries) return true;
        if (entries >= entriesAtOnce + (now - options.opened) * entriesPerSecond) return false;
    }
    const auto used = numbersOf.find(newcomer.host);
    if (used == numbersOf.end() || used->second < RoomLimits::lastPlayerNumber - lastNumber) return true;
    Meter copy = strangers.at(newcomer.host);  // a copy, because only Enter counts the newcomer
    return !known.contains(newcomer.token) && copy.Take(1, strangersPerSecond, strangersAtOnce, now);
}

void HostedRoom::Recognize(const Session& newcomer, const std::string& lostSession) {
    if (auto member = known.extract(lostSession)) known[newcomer.token] = member.mapped();
}

int HostedRoom::PlacesKept(double now) const {
    return int(std::ranges::count_if(known, [&](auto& one) { return one.second.placeUntil > now; }));
}

void HostedRoom::Enter(Session& player, bool created) {
    // 1. The others learn of the newcomer before anything that the newcomer does.
    player.room = this;
    Meter& neighbours = strangers[player.host];
    if (!known.contains(player.token)) neighbours.Take(1, strangersPerSecond, strangersAtOnce, player.entered);
    known[player.token].placeUntil = 0;
    ++known[player.token].entries;
    player.number = ++lastNumber;
    ++numbersOf[player.host];
    emptySince = INFINITY;
    player.properties.clear();
    Message news(ToClient::PlayerJoined);
    news.to.UInt16(uint16_t(player.number));
    news.to.Text(player.name);
    TellOthers(player, news.bytes);
    players.push_back(&player);
    player.isAway = false;
    if (!master) master = &player;

    // 2. Send the newcomer the state of the room.
    Message welcome(ToClient::Joined);
    welcome.to.Bool(created);
    welcome.to.Text(options.name);
    welcome.to.UInt16(uint16_t(player.number));
    welcome.to.UInt16(uint16_t(master->number));
    welcome.to.Bool(options.open);
    welcome.to.Bool(options.visible);
    welcome.to.Byte(uint8_t(options.mostPlayers));
    NetValue::RawTable properties = options.properties;
    properties[ServerRoomKey::again] = NetValue(options.key).ToBytes();
    NetValue::WriteRawTable(welcome.to, properties);
    welcome.to.Byte(uint8_t(players.size()));
    for (const Session* one : players) {
        welcome.to.UInt16(uint16_t(one->number));
        welcome.to.Text(one->name);
        NetValue::WriteRawTable(welcome.to, one->properties);
    }
    if (options.openProperties) {
        welcome.to.Byte(uint8_t(options.openProperties->size()));
        for (auto& key : *options.openProperties) welcome.to.Text(key);
    }
    send(player, welcome.bytes);

    // 3. Send everything that was kept, in its order.
    for (const Kept& one : kept) send(player, one.message);
    if (master->isAway) {
        ChooseMaster();
        TellMaster();
    }
}

// While the master is away, the bots and everything that the room owns stand still. So another player takes over, unless all are away.
void HostedRoom::ChooseMaster() {
    if (master && !master->isAway) return;
    const auto here = std::ranges::find(players, false, &Session::isAway);
    if (here != players.end())
        master = *here;
    else if (!master && !players.empty())
        master = players.front();
}

void HostedRoom::TellMaster() {
    Message news(ToClient::MasterChanged);
    news.to.UInt16(uint16_t(master->number));
    for (Session* player : players) send(*player, news.bytes);
}

// A game stops being master as soon as its player turns away, and then waits for the server to name one. So it gets an answer even if it
// stays the master.
void HostedRoom::SetAway(Session& player, bool away) {
    player.isAway = away;
    const Session* before = master;
    ChooseMaster();
    if (master != before || (away && IsMaster(player))) TellMaster();
}

void HostedRoom::Leave(Session& player, double now) {
    std::erase(players, &player);
    if (IsMaster(player)) master = nullptr;
    ChooseMaster();
    Member& member = known[player.token];
    member.stayed += now - player.entered;
    // The server didn't end the connection, and has heard from the player until now.
    const bool isOnPurpose = player.endBy == INFINITY && now - player.lastHeard < mostSilence;
    member.placeUntil = isOnPurpose ? 0 : now + std::min(options.timeToReturn, member.stayed);  // for no longer than the player was here
    player.room = nullptr;
    RemoveKept([&](const Kept& one) { return one.sender == player.number; });
    if (players.empty()) return;
    Message news(ToClient::PlayerLeft);
    news.to.UInt16(uint16_t(player.number));
    news.to.UInt16(uint16_t(master->number));
    TellOthers(player, news.bytes);
}

bool HostedRoom::MayWrite(const Session& sender, const NetValue::RawTable& changed) const {
    if (changed.contains(ServerRoomKey::level)) return false;
    if (IsMaster(sender) || !options.openProperties) return true;
    const auto isOpen = [&](auto& entry) { return std::ranges::count(*options.openProperties, entry.first) > 0; };
    return SizeOf(changed) <= mostInChangeByOthers && std::ranges::all_of(changed, isOpen);
}

bool HostedRoom::SetProperties(Session& sender, ByteReader& from) {
    const NetValue::RawTable changed = NetValue::ReadRawTable(from);
    bool accepted = MayWrite(sender, changed);
    if (accepted) {
        const NetValue::RawTable before = Apply(changed, options.properties);
        accepted = !IsTooLarge();
        if (!accepted) Apply(before, options.properties);
    }
    Message news(ToClient::RoomProperties);
    news.to.UInt16(uint16_t(sender.number));
    NetValue::WriteRawTable(news.to, changed);
    if (accepted) TellOthers(sender, news.bytes);
    // The sender gets it even if it was refused: its game has already made the change, and learns from this which changes by
    // others came first.
    send(sender, news.bytes);
    return accepted;
}

bool HostedRoom::SetPlayerProperties(Session& sender, ByteReader& from) {
    const NetValue::RawTable changed = NetValue::ReadRawTable(from);
    const NetValue::RawTable before = Apply(changed, sender.properties);
    if (SizeOf(sender.properties) > mostPlayerProperties) {
        Apply(before, sender.properties);
        return false;
    }
    Message news(ToClient::PlayerProperties);
    news.to.UInt16(uint16_t(sender.number));
    NetValue::WriteRawTable(news.to, changed);
    TellOthers(sender, news.bytes);
    return true;
}

bool HostedRoom::SetAccess(Session& sender, ByteReader& from) {
    if (!IsMaster(sender)) return false;
    options.open = from.Bool();
    options.visible = from.Bool();
    Message news(ToClient::RoomAccess);
    news.to.Bool(options.open);
    news.to.Bool(options.visible);
    TellOthers(sender, news.bytes);
    return true;
}

bool HostedRoom::MayMove(const Session& sender, int view) const {
    const int owner = ViewIds::Owner(view);
    return view > 0 && (owner ? owner == sender.number : IsMaster(sender));
}

bool HostedRoom::Call(Session& sender, ByteReader& from) {
    const double sentAt = from.Double();
    const int view = from.Int32();
    const std::string_view name = from.Text();
    const bool buffered = from.Bool();
    const ByteView arguments = NetValue::Skip(from);
    // Everybody may make calls on objects that are part of the scene: that is how players announce their vehicles.
    if (name.size() > RoomLimits::text || (!ViewIds::IsPartOfScene(view) && !MayMove(sender, view))) return false;

    Message call(ToClient::Called);
    call.to.UInt16(uint16_t(sender.number));
    call.to.Double(sentAt);
    call.to.Int32(view);
    call.to.Text(name);
    call.to.Raw(arguments);
    if (buffered && !Keep({sender.number, view, 0, {}, call.bytes})) return false;
    TellOthers(sender, call.bytes);
    return true;
}

bool HostedRoom::Raise(Session& sender, ByteReader& from) {
    // 1. Read and check.
    const double sentAt = from.Double();
    const uint8_t code = from.Byte();
    const auto receivers = static_cast<Receivers>(from.Byte());
    const auto caching = static_cast<Caching>(from.Byte());
    std::vector<int> listed(from.Byte());
    for (int& number : listed) number = from.UInt16();
    const ByteView content = NetValue::Skip(from);
    if (receivers > Receivers::Listed || caching > Caching::Remove) throw BadBytes("unknown receivers or caching");
    if (caching == Caching::AddForRoom && !IsMaster(sender)) return false;

    // 2. Remove kept events. The master may remove anybody's, other players only their own. Each client in a battle asks for the removal of
    //    an object that it saw end, so finding nothing is no error.
    NetValue::RawTable table;
    if (caching != Caching::None) {
        ByteReader again(content);
        table = NetValue::ReadRawTable(again);
    }
    if (caching == Caching::Remove) {
        RemoveKept([&](const Kept& one) {
            return one.view == 0 && one.code == code && (IsMaster(sender) || one.sender == sender.number) && Holds(one.content, table);
        });
        return true;
    }

    // 3. Keep the event for players who join later. What the master keeps for the room has the sender 0.
    const auto write = [&](Message& event, int from) {
        event.to.UInt16(uint16_t(from));
        event.to.Double(sentAt);
        event.to.Byte(code);
        event.to.Raw(content);
    };
    if (caching != Caching::None) {
        Message later(ToClient::Raised);
        const int owner = caching == Caching::AddForRoom ? 0 : sender.number;
        write(later, owner);
        if (!Keep({owner, 0, code, std::move(table), std::move(later.bytes)})) return false;
    }

    // 4. Send it to its receivers.
    Message event(ToClient::Raised);
    write(event, sender.number);
    for (Session* player : players) {
        const bool meant = receivers == Receivers::All || (receivers == Receivers::Others && player != &sender) ||
                           (receivers == Receivers::Master && IsMaster(*player)) ||
                           (receivers == Receivers::Listed && std::ranges::count(listed, player->number));
        if (!meant) continue;
        send(*player, event.bytes);
        // Players who are addressed directly may answer at length.
        if (receivers == Receivers::Master || receivers == Receivers::Listed) player->AllowAnswer(event.bytes.size());
    }
    return true;
}

bool HostedRoom::DestroyView(Session& sender, ByteReader& from) {
    const int view = from.Int32();
    // Players announce their vehicles by calls on the scene's own views. Destroying such a view would remove the calls kept for it, and
    // players who join later would see no vehicles.
    if (ViewIds::IsPartOfScene(view) || !MayMove(sender, view)) return false;
    RemoveKept([&](const Kept& one) { return one.view == view; });
    Message news(ToClient::ViewDestroyed);
    news.to.Int32(view);
    TellOthers(sender, news.bytes);
    return true;
}

void HostedRoom::TellOthers(const Session& sender, ByteView message) {
    for (Session* player : players)
        if (player != &sender) send(*player, message);
}

bool HostedRoom::Keep(Kept one) {
    keptRead += kept.size();
    size_t ofSender = one.Size();
    for (const Kept& old : kept)
        if (old.sender == one.sender) ofSender += old.Size();
    if (ofSender > (one.sender ? mostKeptOfPlayer : mostKeptOfRoom)) return false;
    kept.push_back(std::move(one));
    return true;
}

void HostedRoom::RemoveKept(const std::function<bool(const Kept&)>& which) {
    keptRead += kept.size();
    kept.remove_if(which);
}
