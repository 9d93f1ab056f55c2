#include "game/battle/bonuses/Leavings.h"

#include <map>

#include "game/vehicles/base/Reach.h"
#include "game/vehicles/base/VehicleController.h"

namespace {
struct Wreck {
    Vec3 place;
    float reach = 0;  // its place differs so much between two devices
    int mostSilver = 0, mostExperience = 0;
};
std::map<int, Wreck> wrecks;  // by player
}

void Leavings::Note(VehicleController& victim, Vec3 place, int mostSilver, int mostExperience) {
    wrecks[victim.data->playerId] = {place, ReachOf(victim), mostSilver, mostExperience};
}

bool Leavings::Take(int victimId, const std::string& kind, Vec3 place, int amount) {
    const auto found = wrecks.find(victimId);
    if (found == wrecks.end()) return false;
    const Wreck& wreck = found->second;
    const bool isWorthIt = (kind != "Silver" || amount <= wreck.mostSilver) && (kind != "Experience" || amount <= wreck.mostExperience);
    if (!isWorthIt || Distance(place, wreck.place) > wreck.reach) return false;
    wrecks.erase(found);
    return true;
}

void Leavings::Forget() {
    wrecks.clear();
}
