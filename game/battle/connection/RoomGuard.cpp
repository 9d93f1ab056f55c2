#include "game/battle/connection/RoomGuard.h"

#include <algorithm>
#include <set>

#include "engine/net/RealtimeClient.h"
#include "engine/objects/Now.h"
#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/foundation/events/Refusals.h"

namespace {
std::optional<NetValue::Table> properties;  // the accepted ones
std::set<std::string> forged;               // keys whose value in the room was written by somebody who may not do so
double nextPutBack = 0;

// Unknown keys are left alone: a newer game may use them.
bool IsKnown(const std::string& key) {
    using namespace RoomKey;
    static const std::set<std::string_view> fixed = {
        map,     level, mode,       reservedPlaces,  teams,      bots,         created,  nextBonuses,   bonuses,
        always1, stake, goldLeader, awardPermission, lastMaster, pointsOfGone, busyList, brokenScenery, ofBeginner};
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
    if (const Room* room = Realtime().CurrentRoom()) properties = room->properties;
}

void RoomGuard::End() {
    properties.reset();
    forged.clear();
    nextPutBack = 0;
}

const NetValue::Table* RoomGuard::Accepted() {
    return properties ? &*properties : nullptr;
}

NetValue::Table RoomGuard::Accept(const NetValue::Table& changed, int sender) {
    NetValue::Table accepted;
    for (const auto& [key, value] : changed) {
        if (sender == Realtime().MasterNumber() || !IsKnown(key) || GoldRush::MayWrite(sender, key, value)) {
            accepted[key] = value;
            forged.erase(key);
            if (properties) Set(*properties, key, value);
            continue;
        }
        Refusals::Log(sender, "Player {0} may not write the room's '{1}'", sender, key);
        // Nobody reads the values of bots that don't exist, and the sender could make up any number of such keys.
        if (!key.starts_with(RoomKey::ofBot) || (properties && properties->contains(key))) forged.insert(key);
    }
    return accepted;
}

// At most once a second. Otherwise, a player who forges without pause would make the master send so much that the server
// disconnects the master.
void RoomGuard::PutBack() {
    constexpr double interval = 1;
    if (forged.empty() || !properties || Now::time < nextPutBack || !Realtime().IsMaster()) return;
    nextPutBack = Now::time + interval;
    NetValue::Table right;
    for (const std::string& key : forged) {
        const auto found = properties->find(key);
        right[key] = found == properties->end() ? NetValue() : found->second;
    }
    Realtime().SetRoomProperties(right);
}
