#include "game/options/GameDataEditions.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "game/foundation/tools/DT.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"
#include "game/options/Interface.h"
#include "rules/GameVersion.h"

namespace {
// Bits that would mark a build for one store, besides its edition's bit. None of the ten editions is linked with one.
constexpr Game storeBuilds = Game::AmazonBuild | Game::XiaomiBuild;

constexpr Colour Bytes(float r, float g, float b) {
    return {r / 255, g / 255, b / 255};
}

// A build with the bits of several editions counts as the first of them.
constexpr Edition editions[] = {
    {Game::Quillon, Interface::Quillon, "QL", "SFTank", "Tank", 8},
    {Game::Drovane, Interface::Drovane, "DV", "tank", "Tank", 10},
    {Game::Pemzik, Interface::Pemzik, "PZ", "tank", "Tank", 12},
    {Game::Orvalis, Interface::Orvalis, "OV", "ship", "Space Ship"},
    {Game::Zentrik, Interface::Zentrik, "ZK", "AC_car", "Car"},
    {Game::Halvren, Interface::Halvren, "HV", "aircraft", "Aircraft", 0, Bytes(255, 194, 95), Bytes(206, 206, 206)},
    {Game::Kestrane, Interface::Kestrane, "KS", "aircraft", "Aircraft", 0, Bytes(245, 225, 135), Bytes(206, 206, 206)},
    {Game::Morkane, Interface::Morkane, "MK", "Helicopter", "Helicopter", 0, {1, 0.64f, 0.2f}},
    {Game::Yselle, Interface::Yselle, "YS", "Tank", "Tank", 10, Bytes(210, 135, 55), Bytes(130, 175, 175)},
    {Game::Nortage, Interface::Nortage, "NG", "Tank", "Nortage", 2, Bytes(191, 151, 107), Bytes(184, 177, 158)},
};

static_assert(std::ranges::all_of(editions, [](const Edition& one) { return bool(one.game & (Game::Tanks | Game::Cars | flying)); }),
              "An edition is neither among the Tanks or Cars of Game.h nor `flying`");

// The package id of a build, if the device doesn't know it. Only a few store builds have their own.
std::string UsualBundleId(Game game) {
    std::string id = "com.bravik." + Lowered(ToString(GameData::ClearGameFlags(game)));
    if (game == Game::DrovaneAmazon || game == Game::QuillonAmazon || game == Game::PemzikAmazon) id += "am";
    if (game == Game::YselleXiaomi) id += ".mi";
    return id;
}
}

bool GameDataEditions::IsGame(Game required) {
    return IsGame(CurrentGame, required);
}

bool GameDataEditions::IsGame(Game source, Game required) {
    return bool(source & required);
}

bool GameDataEditions::IsGameWithoutFlags(Game source) {
    return !IsGame(source, storeBuilds);
}

Game GameDataEditions::ClearGameFlags(Game game) {
    return static_cast<Game>(static_cast<int>(game) & ~static_cast<int>(storeBuilds));
}

Game GameDataEditions::GetGameForPlatform(Game source, Game platform) {
    const Game edition = ClearGameFlags(source);
    if (platform == Game::Undefined || platform == Game::AmazonBuild || platform == Game::XiaomiBuild) return edition | platform;
    DT::LogError("CANT ADD {0} to {1}. RESULT WILL BE MEANINGLESS!", platform, source);
    return edition;
}

Game GameDataEditions::InterfaceToGame(Interface interface) {
    return FromString<Game>(ToString(interface)).value_or(Game::Undefined);
}

Interface GameDataEditions::GameToInterface(Game game) {
    return FromString<Interface>(ToString(ClearGameFlags(game))).value();
}

const Edition& GameDataEditions::CurrentEdition() {
    for (const Edition& edition : editions)
        if (IsGame(edition.game)) return edition;
    DT::LogError("Unknown Interface!!!");
    return editions[0];
}

Interface GameDataEditions::CurInterface() {
    return CurrentEdition().interface;
}

std::string GameDataEditions::InterfaceShortName() {
    return CurrentEdition().shortName;
}

std::string GameDataEditions::GetInterfaceShortName(Interface interface) {
    for (const Edition& edition : editions)
        if (edition.interface == interface) return edition.shortName;
    return {};
}

int GameDataEditions::CurGameFreeVehicleId() {
    return EXTRA_FUEL_VEHICLE_ID;
}

int GameDataEditions::CurGameFreeVehicleCamoId() {
    return 11;
}

int GameDataEditions::CurrentTutorialVehicleId() {
    return IsGame(Game::Yselle) ? TUTORIAL_VEHICLE_ID_YS : IsGame(Game::Nortage) ? TUTORIAL_VEHICLE_ID_NG : TUTORIAL_VEHICLE_ID;
}

int GameDataEditions::CurrentTutorialCamoId() {
    return IsGame(Game::Nortage) ? TUTORIAL_CAMO_ID_NG : TUTORIAL_CAMO_ID;
}

std::string GameDataEditions::CurrentVehicleTypeString() {
    return CurrentEdition().vehicleType;
}

std::string GameDataEditions::GetBundleId() {
    static const std::string id = Device::PackageId().value_or(UsualBundleId(CurrentGame));
    return id;
}

std::string GameDataEditions::GetBundleVersion() {
    if (const auto version = Device::PackageVersion()) return *version;
    const bool hasOwn = GameData::instance && !GameData::instance->playerBundleVersion.empty();
    return hasOwn ? GameData::instance->playerBundleVersion : gameVersion;
}

bool GameDataEditions::IsPackageIntalled(const std::string& packageId) {
    return Device::PackageInstalled(packageId);
}
