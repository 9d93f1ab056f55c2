#include "game/battle/connection/RoomGuard.h"

#include <algorithm>
#include <set>

#include "engine/net/RealtimeClient.h"
#include "engine/objects/Now.h"
#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/foundation/events/Refusals.h"

namespace {
std::optional<NetValue::Table> heeded;
std::set<std::string> forged;  // keys whose value in the room doesn't count
double nextPutBack = 0;

// Unknown keys are left alone: a newer game may use them.
bool IsKnown(const std::string& key) {
    using namespace RoomKey;
    static const std::set<std::string_view> fixed = {
        map,     level,   mode,  reservedPlaces, teams,           bots,       created,      nextBonuses,
        bonuses, always1, stake, goldLeader,     awardPermission, lastMaster, pointsOfGone, busyList};
    return fixed.contains(key) || key.starts_with(ofBot);
}

void Set(NetValue::Table& table, const std::string& key, const NetValue& value) {
    if (value.IsNone())
        table.erase(key);
    else
        table[key] = value;
}
}

void RoomGuard::Begin() {
    End();
    if (const Room* room = Realtime().CurrentRoom()) heeded = room->properties;
}

void RoomGuard::End() {
    heeded.reset();
    forged.clear();
    nextPutBack = 0;
}

const NetValue::Table* RoomGuard::Heeded() {
    return heeded ? &*heeded : nullptr;
}

NetValue::Table RoomGuard::Heed(const NetValue::Table& changed, int sender) {
    NetValue::Table counting;
    for (const auto& [key, value] : changed) {
        if (sender == Realtime().MasterNumber() || !IsKnown(key) || GoldRush::MayWrite(sender, key, value)) {
            counting[key] = value;
            forged.erase(key);
            if (heeded) Set(*heeded, key, value);
            continue;
        }
        Refusals::Log(sender, "Player {0} may not write the room's '{1}'", sender, key);
        // Nobody reads the values of bots that don't exist, and the sender could make up any number of such keys.
        if (!key.starts_with(RoomKey::ofBot) || (heeded && heeded->contains(key))) forged.insert(key);
    }
    return counting;
}

// At most once a second. Otherwise, a player who forges without pause would make the master send so much that the server
// disconnects the master.
void RoomGuard::PutBack() {
    constexpr double interval = 1;
    if (forged.empty() || !heeded || Now::time < nextPutBack || !Realtime().IsMaster()) return;
    nextPutBack = Now::time + interval;
    NetValue::Table right;
    for (const std::string& key : forged) {
        const auto found = heeded->find(key);
        right[key] = found == heeded->end() ? NetValue() : found->second;
    }
    Realtime().SetRoomProperties(right);
}
