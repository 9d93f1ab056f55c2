#include "game/shop/lots/OfferCheck.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <fstream>
#include <set>

#include "engine/content/Assets.h"
#include "engine/content/ContentBundle.h"
#include "engine/content/Resources.h"
#include "engine/device/Device.h"
#include "engine/device/UnexpectedErrors.h"
#include "engine/objects/Frame.h"
#include "harness/TemporaryFolder.h"

TEST(OfferCheck, NamesWhatAnOfferLacksOrLeavesBehind) {
    Device::ContentFolder(std::filesystem::path(PACKED_CONTENT).filename());
    Resources::Open(PACKED_CONTENT "/resources");
    // The minimaps' bundle isn't open, so even the arena lacks its own.
    for (const std::string bundle : {"common/localization", "drovane/vehicles", "drovane/vehicleshangar", "drovane/battle_scifiarena"})
        Assets::Open(bundle, ContentBundle::Open(PACKED_CONTENT "/Linux/" + bundle));

    const TemporaryFolder own;
    const std::filesystem::path& folder = own.path;
    const auto write = [&](const std::string& name, const std::string& entries) {
        std::ofstream(folder / (name + ".json")) << "{ \"" << name << "\": [" << entries << "] } // a comment";
    };
    write("vehicles", R"({"id": 1, "name": "Finch"}, {"id": 98, "name": "Draft", "released": false}, {"id": 99, "name": "Puma"})");
    write("maps", R"({"id": 2, "scene": "Battle_SciFiArena"}, {"id": 999, "scene": "Nowhere"})");
    write("consumables", R"({"id": 4, "name": "Mine", "icon": "consumable_mine", "item": {"template": "Landmine", "value": 1}},
                            {"id": 1, "name": "Dud", "icon": "consumable_repair", "item": {"template": "Ladnmine"},
                             "effects": [{"parameter": "Armor"}, {"parameter": "RocketAttack"}, {"parameter": "Shield"}]},
                            {"id": 3, "name": "Torch", "icon": "consumable_speed", "item": {"template": "Nitro", "value": 1}})");
    for (const char* name : {"camouflages", "decals"}) write(name, "");

    Log::MayTell({"vehicles.json", "maps.json", "consumables.json"});
    const Log::Record log;
    CheckOffers(folder);
    std::set<std::string> lines;
    for (const auto& line : log.Lines())  // 12 stands for all of the edition's vehicles that the list lacks
        if (!line.text.starts_with("vehicles.json has no vehicle") || line.text.find(" 12,") != std::string::npos) lines.insert(line.text);
    EXPECT_EQ(lines, (std::set<std::string>{"vehicles.json: Puma has no picture unit_99 in VehicleIcons",
                                            "vehicles.json: Puma has no drovane/vehicleshangar:99_DV_hangar.template",
                                            "vehicles.json: Puma has no drovane/vehicles:99_DV_battle.template",
                                            "vehicles.json: Puma has no drovane/vehicles:99_DV_bot.template",
                                            "vehicles.json has no vehicle 12, but VehicleIcons still has unit_12",
                                            "vehicles.json has no vehicle 12, but drovane/vehicles still has 12_DV_battle",
                                            "vehicles.json has no vehicle 12, but drovane/vehicles still has 12_DV_bot",
                                            "vehicles.json has no vehicle 12, but drovane/vehicleshangar still has 12_DV_hangar",
                                            "maps.json: Battle_SciFiArena has no drovane/minimap:minimap_Battle_SciFiArena.png",
                                            "maps.json: Nowhere isn't number 999 in MapId.h", "maps.json: Nowhere has no text Nowhere",
                                            "maps.json: Nowhere has no picture Map_Selection_Nowhere in SplashScreens",
                                            "maps.json: Nowhere has no drovane/nowhere:Nowhere.scene",
                                            "maps.json: Nowhere has no drovane/minimap:minimap_Nowhere.png",
                                            "maps.json: Nowhere has no music in Common/MusicBox.template under 999",
                                            "consumables.json: Dud has an effect on RocketAttack, which does nothing",
                                            "consumables.json: Dud has an effect on Shield, which does nothing",
                                            "consumables.json: Dud has no drovane/vehicles:Ladnmine.template",
                                            "consumables.json: Torch hurts nobody: ItemKinds.h doesn't say what hits of Nitro count as"}));
    Frame::DestroyEverything();
}
