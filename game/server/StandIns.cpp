// What the server link and the profile don't have yet, in the simplest form that is true to its header. Whoever writes one
// of these takes it out of here.

#include <cmath>

#include "game/foundation/GameData.h"
#include "game/foundation/JsonPrefs.h"
#include "game/foundation/MiscTools.h"
#include "game/hangar/UserVehicle.h"
#include "game/hangar/VehicleUpgrades.h"
#include "game/server/HttpManager.h"
#include "game/server/HttpResponse.h"
#include "game/server/Localizer.h"
#include "game/server/ProfileOperations.h"
#include "game/server/ProfileSaving.h"
#include "game/shop/BankKits.h"
#include "game/shop/ConsumableProfileData.h"
#include "game/social/Clan.h"

bool Localizer::Loaded() {
    return true;
}

Task<> Localizer::LoadServerLocalization() {
    co_return;
}

bool Localizer::ContainsKey(const std::string&) {
    return false;
}

std::string Localizer::GetText(const std::string& key, const std::vector<std::string>&) {
    return key;
}

Shared<Http::Request> Http::Manager::CreateRequest(const std::string& path) {
    return Shared<Request>::Make(path);
}

void Http::Manager::SessionToken(const std::string&) {}
void Http::Manager::ReportException(const std::string&, const std::exception&) {}

WebRequest Http::Request::CreateWWW() {
    throw std::runtime_error("the game can't talk to its server yet");
}

const Shared<Http::Response>& Http::Request::GetResponse() {
    return m_response;
}

namespace ProfileInfo {
std::string countryCode, version, marketURL;
std::map<int, Shared<VehicleUpgrades>> vehicleUpgrades;
Shared<UserVehicle> InstalledUserVehicle;
OrderedMap<int, ConsumableProfileData> consumableInventory;
std::map<Tutorials, bool> accomplishedTutorials;

Task<> Load() {
    co_return;
}

void CountryCode(const std::string& value) {
    if (countryCode.empty()) countryCode = value;
}

void SetPlayerPrivilege(int value) {
    playerPrivilege = value;
}

bool IsBattleTutorialCompleted() {
    return accomplishedTutorials[Tutorials::battleTutorial];
}

Shared<VehicleUpgrades> InstalledVehicleUpgrades() {
    const auto found = vehicleUpgrades.find(currentVehicle);
    return found == vehicleUpgrades.end() ? Shared<VehicleUpgrades>() : found->second;
}

Shared<VehicleInfo> InstalledVehicleInfo() {
    const auto found = GameData::vehicleInfos.find(currentVehicle);
    return found == GameData::vehicleInfos.end() ? Shared<VehicleInfo>() : found->second;
}

Price Price::FromDictionary(const Json& dict) {
    const JsonPrefs prefs(dict);
    const std::string name = prefs.ValueString("currency");
    const bool isGold = FromString<PriceCurrency>(name) == PriceCurrency::Gold || name == "1";
    return {prefs.ValueInt("value"), isGold ? PriceCurrency::Gold : PriceCurrency::Silver};
}

std::string Price::LocalizedValue() const {
    return MiscTools::GetCultureSpecificFormatOfNumber(value);
}

std::string Price::GetBankSpriteByPriceRange() const {
    return currency == PriceCurrency::Gold ? "gold_0" : "silver_0";
}

Colour Price::MoneySpecificColor() const {
    return {};
}
}

PurchasedPattern::PurchasedPattern(int id, double lifetime)
    : id(id), lifetime(lifetime), deathTime(GameData::CurrentTimeStamp() + lifetime * 3600) {}

float PurchasedPattern::RemainingTimeInSecondsFloat() const {
    return static_cast<float>(deathTime - GameData::CurrentTimeStamp());
}

Json PurchasedPattern::ToDictionary() const {
    return {{"id", id}, {"lifetime", lifetime}, {"deathTime", deathTime}};
}

void PurchasedPattern::Read(const Json& dict) {
    const JsonPrefs prefs(dict);
    prefs.Read("id", id);
    prefs.Read("lifetime", lifetime);
    prefs.Read("deathTime", deathTime);
}
