#include "game/options/GameDataEditions.h"

#include <span>

#include "engine/device/Device.h"
#include "game/foundation/tools/DT.h"
#include "game/options/Edition.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"
#include "game/options/Interface.h"
#include "rules/GameVersion.h"

namespace {
constexpr Colour Bytes(float r, float g, float b) {
    return {r / 255, g / 255, b / 255};
}

// A missing value is a compile error. A build with the bits of several editions would count as the first of them.
#pragma GCC diagnostic error "-Wmissing-field-initializers"
constexpr Edition editions[] = {
    {.game = Game::Quillon,
     .interface = Interface::Quillon,
     .shortName = "QL",
     .vehicleType = "SFTank",
     .controls = "Tank",
     .templates{.vehicle = "{0:D2}_SFTank_{1}", .prefix = ""},
     .pictures{.coins = "{0}_b", .levelAward = "{0}_2", .part = "Module_{0}"},
     .models{.decals = Decals::HaveKits, .areCentred = true, .haveQualityVariants = false},
     .achievementPost = "text{0}Post",
     .battle{.bots = HasBots::Always, .tankSpeedRatio = 8, .hearing = 65, .dropHeight = 0.5f, .mileageRatio = 1},
     .ids{.learnersVehicle = 15, .learnersCamouflage = 0, .halloweenCamouflage = 0, .victoryDayDecal = 12},
     .money{.gold{}, .silver{}},
     .looks{.isOwnScoreWhite = false, .doChatFramesMatchNames = false, .hasRussianTutor = false, .weekAwardRegionHeight = 85}},
    {.game = Game::Drovane,
     .interface = Interface::Drovane,
     .shortName = "DV",
     .vehicleType = "tank",
     .controls = "Tank",
     .templates{.vehicle = "", .prefix = ""},
     .pictures{.coins = "{0}", .levelAward = "bonus_{0}", .part = "Module_{0}{1}"},
     .models{.decals = Decals::AreLoaded, .areCentred = true, .haveQualityVariants = false},
     .achievementPost = "text{0}Post",
     .battle{.bots = HasBots::Always, .tankSpeedRatio = 10, .hearing = 65, .dropHeight = -2, .mileageRatio = 1},
     .ids{.learnersVehicle = 15, .learnersCamouflage = 0, .halloweenCamouflage = 0, .victoryDayDecal = 11},
     .money{.gold{}, .silver{}},
     .looks{.isOwnScoreWhite = false, .doChatFramesMatchNames = false, .hasRussianTutor = false, .weekAwardRegionHeight = 66}},
    {.game = Game::Pemzik,
     .interface = Interface::Pemzik,
     .shortName = "PZ",
     .vehicleType = "tank",
     .controls = "Tank",
     .templates{.vehicle = "{0:D2}_tank_{1}", .prefix = ""},
     .pictures{.coins = "{0}", .levelAward = "{0}_2", .part = "Module_{0}"},
     .models{.decals = Decals::HaveKits, .areCentred = true, .haveQualityVariants = true},
     .achievementPost = "text{0}Post",
     .battle{.bots = HasBots::Always, .tankSpeedRatio = 12, .hearing = 65, .dropHeight = 0.5f, .mileageRatio = 1},
     .ids{.learnersVehicle = 15, .learnersCamouflage = 0, .halloweenCamouflage = 0, .victoryDayDecal = 11},
     .money{.gold{}, .silver{}},
     .looks{.isOwnScoreWhite = false, .doChatFramesMatchNames = false, .hasRussianTutor = false, .weekAwardRegionHeight = 85}},
    {.game = Game::Orvalis,
     .interface = Interface::Orvalis,
     .shortName = "OV",
     .vehicleType = "ship",
     .controls = "Space Ship",
     .templates{.vehicle = "OV_{0:D2}_ship_{1}", .prefix = "OV_"},
     .pictures{.coins = "{0}", .levelAward = "{0}_2", .part = "Module_{0}"},
     .models{.decals = Decals::HaveKits, .areCentred = true, .haveQualityVariants = false},
     .achievementPost = "textOV{0}Post",
     .battle{.bots = HasBots::InTutorial, .tankSpeedRatio = 0, .hearing = 200, .dropHeight = 0.5f, .mileageRatio = 25},
     .ids{.learnersVehicle = 15, .learnersCamouflage = 0, .halloweenCamouflage = 0, .victoryDayDecal = 11},
     .money{.gold{}, .silver{}},
     .looks{.isOwnScoreWhite = true, .doChatFramesMatchNames = true, .hasRussianTutor = false, .weekAwardRegionHeight = 85}},
    {.game = Game::Zentrik,
     .interface = Interface::Zentrik,
     .shortName = "ZK",
     .vehicleType = "AC_car",
     .controls = "Car",
     .templates{.vehicle = "{0:D2}_AC_car_{1}", .prefix = ""},
     .pictures{.coins = "{0}", .levelAward = "{0}_2", .part = "Module_{0}"},
     .models{.decals = Decals::HaveKits, .areCentred = true, .haveQualityVariants = false},
     .achievementPost = "text{0}Post",
     .battle{.bots = HasBots::Never, .tankSpeedRatio = 0, .hearing = 65, .dropHeight = 0.5f, .mileageRatio = 1},
     .ids{.learnersVehicle = 15, .learnersCamouflage = 0, .halloweenCamouflage = 0, .victoryDayDecal = 11},
     .money{.gold{}, .silver{}},
     .looks{.isOwnScoreWhite = false, .doChatFramesMatchNames = false, .hasRussianTutor = false, .weekAwardRegionHeight = 85}},
    {.game = Game::Halvren,
     .interface = Interface::Halvren,
     .shortName = "HV",
     .vehicleType = "aircraft",
     .controls = "Aircraft",
     .templates{.vehicle = "{0:D2}_aircraft_{1}", .prefix = ""},
     .pictures{.coins = "{0}", .levelAward = "{0}_2", .part = "Module_{0}"},
     .models{.decals = Decals::HaveKits, .areCentred = true, .haveQualityVariants = true},
     .achievementPost = "textHV{0}Post",
     .battle{.bots = HasBots::Always, .tankSpeedRatio = 0, .hearing = 65, .dropHeight = 0.5f, .mileageRatio = 25},
     .ids{.learnersVehicle = 15, .learnersCamouflage = 0, .halloweenCamouflage = 0, .victoryDayDecal = 11},
     .money{.gold = Bytes(255, 194, 95), .silver = Bytes(206, 206, 206)},
     .looks{.isOwnScoreWhite = true, .doChatFramesMatchNames = true, .hasRussianTutor = true, .weekAwardRegionHeight = 85}},
    {.game = Game::Kestrane,
     .interface = Interface::Kestrane,
     .shortName = "KS",
     .vehicleType = "aircraft",
     .controls = "Aircraft",
     .templates{.vehicle = "{0:D2}_KS_{1}", .prefix = ""},
     .pictures{.coins = "{0}", .levelAward = "{0}_2", .part = "Module_{0}"},
     .models{.decals = Decals::HaveKits, .areCentred = true, .haveQualityVariants = true},
     .achievementPost = "textHV{0}Post",
     .battle{.bots = HasBots::Always, .tankSpeedRatio = 0, .hearing = 65, .dropHeight = 0.5f, .mileageRatio = 25},
     .ids{.learnersVehicle = 15, .learnersCamouflage = 0, .halloweenCamouflage = 0, .victoryDayDecal = 11},
     .money{.gold = Bytes(245, 225, 135), .silver = Bytes(206, 206, 206)},
     .looks{.isOwnScoreWhite = true, .doChatFramesMatchNames = true, .hasRussianTutor = true, .weekAwardRegionHeight = 85}},
    {.game = Game::Morkane,
     .interface = Interface::Morkane,
     .shortName = "MK",
     .vehicleType = "Helicopter",
     .controls = "Helicopter",
     .templates{.vehicle = "{0:D2}_Helicopter_{1}", .prefix = ""},
     .pictures{.coins = "{0}", .levelAward = "{0}_2", .part = "armory_{2}"},
     .models{.decals = Decals::HaveKits, .areCentred = true, .haveQualityVariants = true},
     .achievementPost = "textHV{0}Post",
     .battle{.bots = HasBots::Always, .tankSpeedRatio = 0, .hearing = 65, .dropHeight = 0.5f, .mileageRatio = 40},
     .ids{.learnersVehicle = 15, .learnersCamouflage = 0, .halloweenCamouflage = 0, .victoryDayDecal = 11},
     .money{.gold{1, 0.64f, 0.2f}, .silver{}},
     .looks{.isOwnScoreWhite = false, .doChatFramesMatchNames = false, .hasRussianTutor = false, .weekAwardRegionHeight = 85}},
    {.game = Game::Yselle,
     .interface = Interface::Yselle,
     .shortName = "YS",
     .vehicleType = "Tank",
     .controls = "Tank",
     .templates{.vehicle = "", .prefix = ""},
     .pictures{.coins = "{0}", .levelAward = "{0}_2", .part = "Module_{0}"},
     .models{.decals = Decals::AreLoaded, .areCentred = false, .haveQualityVariants = true},
     .achievementPost = "text{0}Post",
     .battle{.bots = HasBots::Always, .tankSpeedRatio = 10, .hearing = 65, .dropHeight = 0.5f, .mileageRatio = 1},
     .ids{.learnersVehicle = 9, .learnersCamouflage = 0, .halloweenCamouflage = 0, .victoryDayDecal = 11},
     .money{.gold = Bytes(210, 135, 55), .silver = Bytes(130, 175, 175)},
     .looks{.isOwnScoreWhite = true, .doChatFramesMatchNames = false, .hasRussianTutor = true, .weekAwardRegionHeight = 85}},
    {.game = Game::Nortage,
     .interface = Interface::Nortage,
     .shortName = "NG",
     .vehicleType = "Tank",
     .controls = "Nortage",
     .templates{.vehicle = "", .prefix = ""},
     .pictures{.coins = "{0}", .levelAward = "{0}_2", .part = "Module_{0}"},
     .models{.decals = Decals::HaveNames, .areCentred = false, .haveQualityVariants = true},
     .achievementPost = "text{0}Post",
     .battle{.bots = HasBots::Always, .tankSpeedRatio = 2, .hearing = 65, .dropHeight = 0.5f, .mileageRatio = 1},
     .ids{.learnersVehicle = 8, .learnersCamouflage = 14, .halloweenCamouflage = 16, .victoryDayDecal = 11},
     .money{.gold = Bytes(191, 151, 107), .silver = Bytes(184, 177, 158)},
     .looks{.isOwnScoreWhite = true, .doChatFramesMatchNames = false, .hasRussianTutor = true, .weekAwardRegionHeight = 85}},
};

constexpr Game AllOf(std::span<const Edition> some) {
    Game found{};
    for (const Edition& one : some) found = found | one.game;
    return found;
}
static_assert(AllOf(editions) == Game::All, "`All` of Game.h has other editions than this table");
static_assert((Game::Tanks | Game::Cars | flying) == Game::All, "An edition is neither among the Tanks or Cars of Game.h nor `flying`");

// The package id of a build, if the device doesn't know it. Only a few store builds have their own.
std::string UsualBundleId(Game game) {
    std::string id = "com.bravik." + Lowered(ToString(GameData::ClearGameFlags(game)));
    if (game == Game::DrovaneAmazon || game == Game::QuillonAmazon || game == Game::PemzikAmazon) id += "am";
    if (game == Game::YselleXiaomi) id += ".mi";
    return id;
}
}

bool GameData::IsGame(Game required) {
    return IsGame(CurrentGame, required);
}

bool GameData::IsGame(Game source, Game required) {
    return bool(source & required);
}

Game GameData::ClearGameFlags(Game game) {
    return static_cast<Game>(int(game) & ~int(otherStores));
}

Interface GameData::GameToInterface(Game game) {
    return FromString<Interface>(ToString(ClearGameFlags(game))).value();
}

const Edition& Edition::Current() {
    for (const Edition& edition : editions)
        if (GameData::IsGame(edition.game)) return edition;
    DT::LogError("Unknown Interface!!!");
    return editions[0];
}

Interface GameData::CurInterface() {
    return Edition::Current().interface;
}

std::string GameData::InterfaceShortName() {
    return Edition::Current().shortName;
}

std::string GameData::GetInterfaceShortName(Interface interface) {
    for (const Edition& edition : editions)
        if (edition.interface == interface) return edition.shortName;
    return {};
}

int GameData::CurGameFreeVehicleId() {
    return EXTRA_FUEL_VEHICLE_ID;  // the free vehicle is also the one that brings room for more fuel
}

int GameData::CurGameFreeVehicleCamoId() {
    return 11;  // the pattern Tiger
}

int GameData::CurrentTutorialVehicleId() {
    return Edition::Current().ids.learnersVehicle;
}

int GameData::CurrentTutorialCamoId() {
    return Edition::Current().ids.learnersCamouflage;
}

std::string GameData::CurrentVehicleTypeString() {
    return Edition::Current().vehicleType;
}

std::string GameData::GetBundleId() {
    static const std::string id = Device::PackageId().value_or(UsualBundleId(CurrentGame));
    return id;
}

std::string GameData::GetBundleVersion() {
    if (const auto version = Device::PackageVersion()) return *version;
    const bool hasOwn = instance && !instance->playerBundleVersion.empty();
    return hasOwn ? instance->playerBundleVersion : gameVersion;
}

bool GameData::IsPackageIntalled(const std::string& packageId) {
    return Device::PackageInstalled(packageId);
}
