#pragma once

#include <string>

#include "rules/GameRules.h"

enum class Game;
enum class Interface;

// Which edition this is. Part of GameData. What an edition has of its own is in Edition.h.
struct GameDataEditions {
    static const Game CurrentGame;  // the edition that the program is linked with

    static bool IsGame(Game required);  // whether this build has one of these bits: of an edition, or of a store's builds
    static bool IsGame(Game source, Game required);
    static Game ClearGameFlags(Game game);

    static Interface CurInterface();
    static std::string InterfaceShortName();

    static int CurGameFreeVehicleId();      // of the vehicle that is a gift and never sold
    static int CurGameFreeVehicleCamoId();  // of the camouflage that comes with it
    static int CurrentTutorialVehicleId();
    static int CurrentTutorialCamoId();
    static std::string CurrentVehicleTypeString();  // "tank", part of older template names

    static std::string GetBundleId();       // of the installed package
    static std::string GetBundleVersion();  // the version that players see
    static bool IsPackageIntalled(const std::string& packageId);

    // Players who own this vehicle, or are VIP, have room for the extra cans.
    static constexpr int EXTRA_FUEL_VEHICLE_ID = GameRules::vehicleWithLargeTank;
    static constexpr int STANDART_FUEL_CAN_AMOUNT = GameRules::tank, MAX_GAME_FUEL_AMOUNT = GameRules::largeTank,
                         EXTRA_FUEL_CAN_AMOUNT = MAX_GAME_FUEL_AMOUNT - STANDART_FUEL_CAN_AMOUNT;
    static constexpr int TUTORIAL_BOT_VEHICLE_ID = 1;
    static constexpr int LINK_SUGGESTION_BATTLES_COUNT = 3;  // spare: nothing reads it
    static constexpr const char* UNKNOWN_FLAG_NAME = "xx";
    static constexpr const char* NEW_YEAR_SUFFIX = "_ny";  // of hangar scenes
    static constexpr const char* CONSUMABLES_SPRITE_FRAMED_VERSION_SUFFIX = "_square";

    // Spare: nothing calls these.
    static bool IsGameWithoutFlags(Game source);  // has no store's bit
    static Game GetGameForPlatform(Game source, Game platform);
    static Game InterfaceToGame(Interface interface);
    static Interface GameToInterface(Game game);                    // of one edition
    static std::string GetInterfaceShortName(Interface interface);  // "DV", part of template and scene names
};
