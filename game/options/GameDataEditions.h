#pragma once

#include <string>

#include "rules/GameRules.h"

enum class Game;
enum class Interface;

// Which edition this is. What an edition has of its own is in Edition.h.
namespace GameData {
extern const Game CurrentGame;  // the edition that the program is linked with

bool IsGame(Game required);  // whether this build has one of these bits: of an edition, or of a store's builds
bool IsGame(Game source, Game required);
Game ClearGameFlags(Game game);  // without the bits that mark a store's build

Interface CurInterface();
std::string InterfaceShortName();

int CurGameFreeVehicleId();      // of the free vehicle, which is never sold
int CurGameFreeVehicleCamoId();  // of the camouflage that comes with it
int CurrentTutorialVehicleId();
int CurrentTutorialCamoId();
std::string CurrentVehicleTypeString();  // "tank", part of the names of bots' objects

std::string GetBundleId();       // of the installed package
std::string GetBundleVersion();  // the version that players see
bool IsPackageIntalled(const std::string& packageId);

// Players who own this vehicle, or are VIP, have room for the extra cans of fuel.
inline constexpr int EXTRA_FUEL_VEHICLE_ID = GameRules::vehicleWithMostFuel;
inline constexpr int STANDART_FUEL_CAN_AMOUNT = GameRules::fuelCans, MAX_GAME_FUEL_AMOUNT = GameRules::mostFuelCans,
                     EXTRA_FUEL_CAN_AMOUNT = MAX_GAME_FUEL_AMOUNT - STANDART_FUEL_CAN_AMOUNT;
inline constexpr int TUTORIAL_BOT_VEHICLE_ID = 1;
inline constexpr int LINK_SUGGESTION_BATTLES_COUNT = 3;  // spare: nothing reads it
inline constexpr const char* UNKNOWN_FLAG_NAME = "xx";   // the picture for an unknown country
inline constexpr const char* NEW_YEAR_SUFFIX = "_ny";    // of hangar scenes
inline constexpr const char* CONSUMABLES_SPRITE_FRAMED_VERSION_SUFFIX = "_square";

// Spare: only spare functions call these.
Interface GameToInterface(Game game);                    // `game` must be a single edition
std::string GetInterfaceShortName(Interface interface);  // "DV", part of template and scene names
}
