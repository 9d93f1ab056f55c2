#include "game/server/StandIns.h"

#include "game/server/ProfileOperations.h"

namespace StandIns {
Event<> OnLastInviteChanged;

std::vector<std::pair<std::string, std::string>> GetAuthParams() {
    return {};
}
bool HasAvailableSocialServices() {
    return false;
}

bool ServiceHasAds() {
    return false;
}
}

Ref<HangarVehicle> ProfileInfo::InstalledHangarVehicle() {
    return {};
}
