#include "game/link/profile/ProfileOperations.h"

#include <cmath>

#include "engine/device/Preferences.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/Format.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/profile/BattleCounters.h"
#include "game/link/profile/Clan.h"
#include "game/link/profile/ConsumableProfileData.h"
#include "game/link/profile/HangarEvents.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/options/GameData.h"
#include "game/options/GameDataClock.h"
#include "game/options/GameDataEditions.h"
#include "rules/GameRules.h"

std::string GameData::HangarSceneName() {
    return GetHangarSceneName(ProfileInfo::IsPlayerVIP());
}

namespace ProfileInfo {
namespace {
// Fuel is rounded to single precision, as in the gauges and on the game server.
double WithinTank(double cans) {
    return std::clamp(float(cans), 0.f, float(maxFuel));
}

// Null for a number from outside that isn't a currency.
int* BalanceOf(PriceCurrency currency) {
    return currency == PriceCurrency::Gold ? &gold : currency == PriceCurrency::Silver ? &silver : nullptr;
}

// Always returns true, so that its callers can return it.
bool Add(const Price& price, int sign) {
    if (int* balance = BalanceOf(price.currency)) *balance += sign * price.value;
    Dispatcher::Send(EventId::ProfileMoneyChange, Money{gold, silver});
    return true;
}
}

int GetMoneyValue(PriceCurrency currency) {
    const int* balance = BalanceOf(currency);
    return balance ? *balance : 0;
}

bool CanBuy(const std::optional<Price>& price) {
    return price && BalanceOf(price->currency) && GetMoneyValue(price->currency) >= price->value;
}

bool ReplenishBalance(const Price& price) {
    return !IsBattleTutorial() && Add(price, 1);  // money from the tutorial isn't kept
}

bool WriteoffBalance(const Price& price) {
    return CanBuy(price) && Add(price, -1);
}

void Experience(int value) {
    const int oldLevel = level;
    experience = value;
    CalcLevel();
    if (level == oldLevel) return;
    GameData::UpdateAvailableMaps();
    Dispatcher::Send(EventId::PlayerLevelChanged);
}

void CalcLevel() {
    level = std::clamp(LevelForExperience(experience), 1, GameRules::highestLevel);
    prevExperience = ExperienceForLevel(level);
    nextExperience = ExperienceForLevel(level + 1);
}

int LevelForExperience(int experience) {
    return GameRules::LevelForExperience(experience);
}

// The inverse of GameRules::LevelForExperience, except that level 1 begins at 0.
int ExperienceForLevel(int level) {
    if (level < 2) return 0;
    return int(std::min(std::pow(2, level * 0.5 - 1) * 1000, 2147483647.0)) - 500;
}

void Fuel(double value) {
    fuel = WithinTank(value);
    Dispatcher::Send(EventId::FuelUpdated, EventInfo_I(int(fuel)));
}

void MaxFuel(int value) {
    maxFuel = std::clamp(value, 1, 20);  // 20 cans are more than any tank holds
    fuel = WithinTank(fuel);
    Dispatcher::Send(EventId::MaxFuelUpdated, EventInfo_I(maxFuel));
}

bool HasRoomForExtraCans() {
    return isPlayerVIP || vehicleUpgrades.contains(GameData::EXTRA_FUEL_VEHICLE_ID);
}

void IsPlayerVIP(bool value) {
    if (value == isPlayerVIP) return;
    isPlayerVIP = value;
    Dispatcher::Send(EventId::VipStatusUpdated, EventInfo_B(value));
    MaxFuel(HasRoomForExtraCans() ? GameData::MAX_GAME_FUEL_AMOUNT : GameData::STANDART_FUEL_CAN_AMOUNT);
}

void VIPExpirationDate(int unixSecond) {
    vipExpirationDate = unixSecond;
    const double now = GameData::CorrectedCurrentTimeStamp();
    const bool isTimeKnown = now > GameData::TIME_BUGFIX_1970_SECONDS;  // the clock stands there until the server's time is known
    IsPlayerVIP(isTimeKnown && now < unixSecond);
}

void InstalledVehicle(int id) {
    currentVehicle = id;
    Dispatcher::Send(EventId::VehicleSelected, EventInfo_I(id));
}

Shared<VehicleUpgrades> InstalledVehicleUpgrades() {
    const auto found = vehicleUpgrades.find(currentVehicle);
    return found == vehicleUpgrades.end() ? Shared<VehicleUpgrades>() : found->second;
}

Shared<VehicleInfo> InstalledVehicleInfo() {
    return CollectionExtensions::GetValueOrDefault(GameData::vehicleInfos, currentVehicle);
}

bool IsWaitingForModuleForInstalledVehicle() {
    const auto upgrades = InstalledVehicleUpgrades();
    return upgrades && upgrades->IsWaitingForAnyModule();
}

bool IsOwnFreeVehicle() {
    return vehicleUpgrades.contains(GameData::CurGameFreeVehicleId());
}

namespace {
int BattlesCount() {
    const auto& stats = BattleCounters::OverallBattleStats();
    const auto found = stats.find("BattlesCount");
    return found == stats.end() ? 0 : found->second;
}
}

bool HasFoughtLittle() {
    return BattlesCount() < NEWBIE_BATTLES_AMOUNT;
}

bool IsNewbie() {
    return HasFoughtLittle() && currentVehicle == NEWBIE_VEHICLE_ID;
}

void RemoveExpiredBodykits() {
    const auto isDead = [](const auto& owned) { return owned.second.IsDead(); };
    for (auto& [id, upgrades] : vehicleUpgrades) {
        std::erase_if(upgrades->ownedCamouflages, isDead);
        std::erase_if(upgrades->ownedDecals, isDead);
    }
}

void PlayerName(const std::string& value) {
    playerName = value;
    Dispatcher::Send(EventId::NickNameChanged);
}

void CountryCode(const std::string& value) {
    if (countryCode.empty()) countryCode = value;
}

std::string FlagSprite() {
    const std::string code = Lowered(countryCode);
    return code.empty() || code == "unknown" ? GameData::UNKNOWN_FLAG_NAME : code;
}

PlayerPrivileges PlayerPrivilege() {
    return static_cast<PlayerPrivileges>(playerPrivilege);
}
void SetPlayerPrivilege(int value) {
    playerPrivilege = value;
}

const std::optional<Tanks::Models::Clan>& Clan() {
    return clan;
}
void Clan(const std::optional<Tanks::Models::Clan>& value) {
    if (value == clan) return;
    clan = value;
    Dispatcher::Send(EventId::ClanChanged);
}

bool WasInBattle() {
    if (!Preferences::Has("WasInBattle")) WasInBattle(BattlesCount() > 0);
    return Preferences::GetInt("WasInBattle") != 0;
}
void WasInBattle(bool value) {
    Preferences::SetInt("WasInBattle", value);
}

int TutorialIndex() {
    int done = 0;
    for (const auto& [tutorial, isDone] : accomplishedTutorials) {
        if (!isDone) break;
        ++done;
    }
    return done;
}

bool IsBattleTutorialCompleted() {
    return accomplishedTutorials[Tutorials::battleTutorial];
}
bool IsEnterNickTutorialCompleted() {
    return accomplishedTutorials[Tutorials::enterName];
}

bool HaveConsumable(int id) {
    const auto found = consumableInventory.find(id);
    if (found == consumableInventory.end() || found->second.count <= 0) return false;
    return found->second.deathTime == 0 /* it isn't rented */ || found->second.deathTime > GameData::CurrentTimeStamp();
}

}
