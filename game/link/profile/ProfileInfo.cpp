#include "game/link/profile/ProfileInfo.h"

#include "game/link/catalogue/BankKits.h"
#include "game/link/profile/Clan.h"
#include "game/link/profile/ConsumableProfileData.h"
#include "game/link/profile/UserVehicle.h"
#include "game/link/profile/VehicleUpgrades.h"

namespace ProfileInfo {
std::string playerName = "Guest", playerEmail;
std::string countryCode;
std::string fbUserId;
std::string appGUID;
std::optional<Tanks::Models::Clan> clan;

std::string version, marketURL;

std::map<int, Shared<VehicleUpgrades>> vehicleUpgrades;
std::vector<int> doubleExpVehicles;
Shared<UserVehicle> InstalledUserVehicle;

OrderedMap<int, ConsumableProfileData> consumableInventory;
std::vector<int> consumableInventoryPanelItems, superWeaponsInventoryPanelItems;
std::map<BankKits::Type, OrderedMap<std::string, Shared<BankKits::NewbieKit>>> bankKits;

std::vector<SocialAction> socialActivity;
std::map<std::string, int> roulettParams;
OrderedMap<std::string, BravikOffersStates> bravikOffers;
std::map<Tutorials, bool> accomplishedTutorials = [] {
    std::map<Tutorials, bool> none;
    for (const EnumEntry& tutorial : EnumEntries(Tutorials{})) none[static_cast<Tutorials>(tutorial.value)] = false;
    return none;
}();

Json weeklyAwardsDict = Json::object(), clanInfoDict = Json::object(), savedAchievements = Json::object(),
     notificationsList = Json::array();

Vec3 initialAcceleration;
std::string adsPlatform = "ChartBoost";
}
