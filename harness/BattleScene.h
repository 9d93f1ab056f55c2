#pragma once

#include <fstream>
#include <set>

#include "engine/navigation/NavigationSurface.h"
#include "engine/rooms/Rooms.h"
#include "game/battle/connection/GameDataBots.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/UserVehicle.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/options/GameData.h"
#include "harness/StartedGame.h"
#include "rules/Catalogues.h"

inline Json Catalogue(const std::string& name) {
    std::ifstream file(PACKED_CONTENT "/catalogues/" + name + ".json");
    return ReadCatalogue(std::string(std::istreambuf_iterator(file), {})).at(name);
}

// The scenes of the edition's maps.
inline std::vector<std::string> Maps() {
    std::vector<std::string> maps;
    for (const Json& map : Catalogue("maps"))
        if (map.at("released") == true && map.at("scene") != "random_map") maps.push_back(map.at("scene"));
    return maps;
}

#ifndef __has_feature  // only Clang knows it
#define __has_feature(feature) 0
#endif
#if __has_feature(address_sanitizer)
constexpr bool underSanitizers = true;
#else
constexpr bool underSanitizers = false;
#endif

// The ids of the edition's vehicles. They all run the same code, so under the slow sanitizers the first vehicle of each group is enough.
inline std::vector<int> Vehicles() {
    std::vector<int> ids;
    std::set<int> groups;
    for (const Json& vehicle : Catalogue("vehicles"))
        if (vehicle.at("released") == true && (groups.insert(vehicle.at("group").get<int>()).second || !underSanitizers))
            ids.push_back(vehicle.at("id"));
    return ids;
}

// Replaces the three plain tanks that a BattleScene starts with by the edition's own vehicles.
inline void TakeVehiclesOfEdition() {
    using enum VehicleInfo::VehicleParameter;
    GameData::vehicleInfos.clear();
    GameData::vehiclesSortedByPosition.clear();
    for (const Json& entry : Catalogue("vehicles")) {
        auto info = Shared<VehicleInfo>::Make();
        info->id = entry.at("id");
        info->vehicleGroup = entry.at("group");
        info->vehicleName = entry.at("name");
        // Only the helicopters have IRCMRoF, the number of flares per minute, in their catalogue.
        info->baseParams = {{Armor, entry.at("armor")}, {Damage, entry.at("damage")},  {RocketDamage, entry.at("rocketDamage")},
                            {Speed, entry.at("speed")}, {RoF, entry.at("rateOfFire")}, {IRCMRoF, 4.f}};
        GameData::vehicleInfos[info->id] = info;
        GameData::vehiclesSortedByPosition.push_back(info);
    }
    GameManager::SetMainVehicle({1, Shared<VehicleUpgrades>::Make(1)});
}

// A battle map as players get it, and a player who drives the first of three equal tanks.
struct BattleScene : StartedGame {
    static constexpr int fullArmor = 480, plainDamage = 80, plainSpeed = 110, plainRateOfFire = 26;  // of all three tanks

    BattleScene() {
        MiscTools::Random().seed(1);  // the same spawn points and bots in every run
        SceneObject::Create("Game")->Add<Dispatcher>()->object.Add<GameData::GameData>();
        Rooms::Start();

        using enum VehicleInfo::VehicleParameter;
        for (int id = 1; id <= 3; ++id) {
            auto info = Shared<VehicleInfo>::Make();
            info->id = info->vehicleGroup = id;
            info->baseParams = {{Armor, fullArmor}, {Damage, plainDamage}, {Speed, plainSpeed}, {RoF, plainRateOfFire}};
            GameData::vehicleInfos[id] = info;
            GameData::vehiclesSortedByPosition.push_back(info);
        }
        GameData::isBotsEnabled = true;
        GameData::minBotCount = GameData::maxBotCount = 3;
        GameData::minBotEngageDelay = GameData::maxBotEngageDelay = 5;
        GameData::targetHumanChance = 70;
        Matchmaking::MatchmakerRule rule;
        rule.normalChance = 1;
        for (int groupMinusLevel : {-2, 0})  // the player's vehicle is two groups below the room's level, or equal to it
            rule.botTypeChances[groupMinusLevel] = {{BotBehaviours::Target, 1}, {BotBehaviours::Fighter, 1}, {BotBehaviours::Agressor, 1}};
        Matchmaking::MatchMaker::matchmakerRules = {rule};
        ProfileInfo::accomplishedTutorials[Tutorials::battleTutorial] = true;
        ProfileInfo::playerName = "Anna";
        ProfileInfo::profileId = 7;
        GameManager::SetMainVehicle({1, Shared<VehicleUpgrades>::Make(1)});
    }

    void Load(const std::string& map = "Battle_SciFiArena") const {
        const auto loaded = ContentBundles::ContentBundleManager::LoadLevelAsync(HelpTools::GameBundle(map), map);
        while (loaded.Running()) BattleFrame();
        BattleFrame();  // for what the new objects put off until their second frame
        // Waits until the mesh is built. Bots need it, and these frames pass faster than the thread that builds it.
        if (NavigationSurface::Instance) NavigationSurface::Instance->Mesh();
    }

    static bool Within(double seconds, const std::function<bool()>& isSo) {
        for (const double end = Now::time + seconds; Now::time < end && !isSo();) BattleFrame();
        return isSo();
    }
    static void Pass(double seconds) {
        Within(seconds, [] { return false; });
    }
};
