#include <gtest/gtest.h>

#include "engine/device/UnexpectedErrors.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "game/battle/bonuses/BonusAmounts.h"
#include "game/battle/connection/GameDataBots.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/catalogue/BravikProduct.h"
#include "game/link/catalogue/DecalData.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/catalogue/MapInfo.h"
#include "game/link/catalogue/ModuleData.h"
#include "game/link/catalogue/PatternData.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/UserVehicle.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/options/GameData.h"
#include "game/progress/rewards/DailyBonusInfo.h"
#include "game/progress/rewards/GameDataRewards.h"
#include "game/progress/wheel/RoulettItemInfo.h"
#include "game/services/GameDataServices.h"
#include "game/shop/bank/BankOffer.h"
#include "game/shop/bank/VIPOffer.h"
#include "game/shop/consumables/ConsumableKitInfo.h"
#include "game/shop/lots/GameDataSales.h"
#include "game/social/networks/GameDataSocial.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/looks/SpecialObject.h"
#include "tests/game/link/Texts.h"

using ProfileInfo::Price;

namespace {
// A small document with every section.
const Json document = ParseJson(R"({
    "GameData": {"maxPlayers": 8, "isProlongTimeEnabled": true, "rateGame": {"enabled": true, "price": {"currency": "Gold", "value": 3}},
        "gameModes": {"Team": true, "Deathmatch": false, "Unknown": true, "team": true}},
    "BonusesData": {"goldChance": 150, "amountDividers": [{"tankGroupDelta": 1, "silverPlayer": 4}]},
    "SocialSettings": {"groups": {"fb": "12"}},
    "DiscountOfferItems": {"endTime": 4000000000, "isNewYear": true, "isFair": true, "note": 1,
        "TankOffers": [{"id": 2, "endTime": 4000000000, "discount": 33}, {"id": 6, "endTime": 4000000000, "discount": 50}, {"id": 9}, {"discount": 5}],
        "PatternOffers": [{"id": 5, "endTime": 4000000000, "discount": 10}],
        "KitOffers": [{"id": 1, "endTime": 1, "discount": 10}],
        "BankOffers": [{"id": "gold", "price": {"currency": "Gold", "value": 60}}, {"id": "old"}, {"id": "unknown"}],
        "VIPOffers": [{"id": "vip", "durationDiff": 3}, {"id": "vip"}]},
    "BotSettings": {"isBotsEnabled": true, "minBotCount": 2},
    "TanksData": {
        "tanks": [{"id": 1, "position": 5, "tankName": "First", "tankGroup": 1, "baseArmor": 100, "baseSpeed": 10, "price": {"value": 100},
                "armorUpgrades": [{"primaryGain": 10}, {"primaryGain": 25}, {"primaryGain": 30}]},
            {"id": 2, "position": 1, "tankName": "Second", "tankGroup": 2, "tankType": "heavy", "price": {"value": 100, "currency": "gold"}},
            {"id": 6, "position": 9, "tankName": "Given with gold", "tankGroup": 2}],
        "modules": [{"speedupPrices": [5, 20, 40], "inventionTime": [10, 60, 240],
            "cannonInfo": {"type": "Cannon", "primaryParameter": "Damage", "secondaryParameter": "None", "priceRatio": 1.5, "prices": [1000, 2000]},
            "armorInfo": {"type": "ARMOR", "primaryParameter": "Armor", "secondaryParameter": "None"},
            "engineInfo": {"type": "Engine", "primaryParameter": "Speed", "secondaryParameter": "None"},
            "tracksInfo": {"type": "3", "primaryParameter": "Speed", "secondaryParameter": "None"}, "reloaderInfo": {}}],
        "patterns": [{"id": 5, "armorGain": 0.05, "damageGain": 0.1, "lifetime": 2, "pricesToGroups": [{"value": 10}]},
            {"id": 11, "damageGain": 0.02}],
        "decals": [{"id": 4}],
        "consumables": [{"id": 3, "position": 1, "name": "Kit", "isHidden": false, "isVip": true, "price": {"value": 5}, "countToBuy": 2,
            "maxInBattle": 3, "firstDelay": 1, "reloadTime": 2.5, "duration": 4, "icon": "kit", "target": "enemy", "lifetime": 0, "isSuperWeapon": true,
            "effects": [{"parameter": "Armor", "modifier": "Product", "value": 0.3, "duration": 99}], "prefabName": "Missile",
            "item": {"enabled": true, "radius": 5, "parameter": "Damage", "context": 1}}],
        "kits": [{"id": 1, "position": 1, "price": {"value": 9}, "icon": "i", "localizationKey": "l",
            "items": [{"type": "consumable", "consumable": {"id": 3, "amount": 2}}]}]},
    "DailyBattleBonus": {"days": [{"day": 1, "type": "money", "money": {"value": 5, "currency": "gold"}}]},
    "WheelOfFortune": {"attempts": 3, "sectors": [{"sector": 2, "type": "cam", "camouflage": {"id": 7, "lifetime": 86400}}]},
    "MatchmakerSettings": {"rules": [{"battlesLimit": 10, "normalRoomChance": 5, "fighterBotNextRoomChance": 7}], "specialCountries": ["RU"]},
    "TournamentAwards": {"endTime": 77},
    "Chat": {"minAccessLevel": 2},
    "ProfileInfo": {},
    "Maps": [{"mapId": 1000, "isEnabled": true, "mapLevel": 0, "tutorMap": false, "fuelRequired": 1},
        {"mapId": 201, "isEnabled": true, "mapLevel": 9, "tutorMap": false, "fuelRequired": 1},
        {"mapId": 202, "isEnabled": true, "mapLevel": 1, "tutorMap": true, "fuelRequired": 1}, {"mapId": 203}],
    "AdsServices": {"ChartBoost": {"freeAdsDays": 4}},
    "ClanSettings": {"maxMembers": 30},
    "BravikOffer": {"games": {"g1": {"enabled": true, "price": {"value": 1}}}},
    "DonateCatalog": [{"id": "gold", "type": "gold", "isActive": true, "aliases": [{"market": "google", "alias": "a"}, {"market": "google", "alias": "b"}]},
        {"id": "vip", "type": "VIP", "isActive": true, "costForPlayer": "4,99"}, {"id": "old"}, {"id": "old", "isActive": true}, {}]
})");

struct Options : testing::Test {
    Options() {
        UseKeysAsTexts({"TimeHours", "ForArmorGain", "ForDamageGain", "lblWithValue"});
        Log::MayTell({"A product without an id of its own is left out: '", "Duplicate alias found: b", "Hangar maps parsing errors!!!",
                      "Dictionary parsing error. No value with key 'isEnabled'", "Can't parse value "});  // mistakes in the document above
    }
    ~Options() override { Frame::DestroyEverything(); }
    Log::Record log;
    Ref<GameData::GameData> data = SceneObject::Create("GameData")->Add<GameData::GameData>();

    bool Load(const Json& from) { return GameData::LoadServerOptions(JsonPrefs(from)); }
};
}

TEST_F(Options, AreReadIntoTheGameData) {
    ProfileInfo::countryCode = "ru";
    ASSERT_TRUE(Load(document));
    EXPECT_EQ(GameData::maxPlayers, 8);
    EXPECT_EQ(GameData::respawnTime, 10) << "what the document doesn't name keeps its default";
    EXPECT_TRUE(GameData::IsGoldRushEnabled);  // its default is isProlongTimeEnabled
    EXPECT_EQ(GameData::gameModes, std::vector{GameData::GameMode::Team});
    EXPECT_EQ(GameData::awardForRateGame, Price::Gold(3));
    EXPECT_FALSE(GameData::changeNickPrice);
    EXPECT_EQ(GameData::refuellingTime, 60);
    EXPECT_EQ(GameData::minBotCount, 2);
    EXPECT_EQ(GameData::maxBotCount, 0);
    EXPECT_EQ(GameData::BonusChancesData.goldChance, 150);
    EXPECT_EQ(GameData::BonusAmountsData.GetDividerValue(1, BonusType::Silver, /*forBot=*/false, /*instant=*/false), 4);
    EXPECT_EQ(GameData::BonusAmountsData.GetDividerValue(7, BonusType::Silver, /*forBot=*/false, /*instant=*/false), 1);
    EXPECT_EQ(GameData::offerCheckboxes, (std::map<std::string, bool>{{"isNewYear", true}, {"isFair", true}}));
    EXPECT_EQ(GameData::HangarSceneName(), "scnh_dv_standart_ny");
    EXPECT_EQ(GameData::roulettAttemptsCount, 3);
    EXPECT_EQ(GameData::weeklyTournamentEndTime, 77);
    EXPECT_TRUE(ProfileInfo::fromSpecialCountry);
    EXPECT_EQ(Matchmaking::MatchMaker::matchmakerRules.at(0).botTypeChances.at(/*groupMinusLevel=*/1).at(BotBehaviours::Fighter), 7);
    EXPECT_FALSE(GameData::adsFree);
    EXPECT_EQ(GameData::adsFreeDaysQuantity, 4);

    // Offers count only for products that are on sale.
    EXPECT_EQ(GameData::productCatalog.size(), 3u);
    EXPECT_EQ(GameData::productCatalog["gold"]->Aliases, (std::map<Store, std::string>{{Store::GooglePlay, "a"}}));
    EXPECT_EQ(GameData::productCatalog["vip"]->CostForPlayer, 4.99);
    ASSERT_EQ(GameData::bankOffers.size(), 1u);
    EXPECT_TRUE(GameData::IsGoldSaleGoing());
    EXPECT_FALSE(GameData::IsSilverSaleGoing());
    EXPECT_EQ(GameData::vipOffers.size(), 1u);

    EXPECT_EQ(GameData::availableMapsDic.size(), 1u);           // only 202: 1000 stands for any map, and 201 needs level 9
    EXPECT_EQ(GameData::GetTutorialMapId(), MapId::scnb_city);  // 202, too
    EXPECT_TRUE(log.Has(Log::Level::Error, "Hangar maps parsing errors!!!"));

    // A page that nothing leads to isn't made.
    EXPECT_FALSE(GUIPager::disabledDynamicPages.contains("ConsumablesPage"));
    Log::MayTell({"A second "});  // because everything is loaded twice
    Json withoutConsumables = document;
    withoutConsumables["GameData"]["isConsumableEnabled"] = false;
    ASSERT_TRUE(Load(withoutConsumables));
    EXPECT_TRUE(GUIPager::disabledDynamicPages.contains("ConsumablesPage"));
}

TEST_F(Options, HoldTheCatalogues) {
    ASSERT_TRUE(Load(document));
    EXPECT_EQ(GameData::vehiclesSortedByPosition.at(0)->vehicleName, "Second");
    EXPECT_EQ(GameData::vehicleInfos[2]->tankType, VehicleInfo::TankType::Heavy);
    EXPECT_EQ(GameData::vehicleInfos[2]->TemplateNameBattle(), "02_DV_battle");
    EXPECT_EQ(GameData::vehicleInfos[2]->DiscountedPrice(), Price::Gold(66));  // 67 in exact numbers, 66 in single precision
    EXPECT_EQ(GameData::MaxVehicleDiscount(), 33);                             // the vehicle with 50 comes with gold, and is never sold
    ProfileInfo::vehicleUpgrades[2] = Shared<VehicleUpgrades>::Make(2);
    EXPECT_FALSE(GameData::IsVehicleSaleGoing()) << "the player has that vehicle now";
    EXPECT_FALSE(GameData::IsConsumableKitsSaleGoing());
    EXPECT_FLOAT_EQ(GameData::FreeVehicleCamoGain, 2);  // percent, by pattern 11, which comes with that vehicle
    EXPECT_EQ(GameData::GetShopItems(ShopItemType::Vehicle).size(), 3u);
    EXPECT_TRUE(GameData::GetShopItems(ShopItemType::Module).empty());

    // Minutes, and the price in gold: a share of what the next longer `inventionTime` costs.
    const std::pair<float, int> deliveries[] = {{7.f, 4}, {0.1f, 1}, {30.f, 10}, {300.f, 50}};
    for (auto& [minutes, gold] : deliveries) EXPECT_EQ(GameData::GetQuickDeliveryPrice(minutes), gold) << minutes;
    EXPECT_EQ(GameData::moduleInfos[ModuleType::Cannon]->GetPrice(1), Price::Silver(1500));
    EXPECT_FALSE(GameData::moduleInfos[ModuleType::Cannon]->GetPrice(3));
    EXPECT_TRUE(log.Has(Log::Level::Error, "Can't parse value 3 to enum of type ModuleType"));

    const ConsumableInfo& kit = *GameData::consumableInfos[3];
    EXPECT_EQ(kit.targetType, ConsumableTargetType::Enemy);
    EXPECT_EQ(kit.effects.at(0).Duration(), 4);                           // the consumable's, whatever the effect says
    EXPECT_EQ(kit.powerParameter, VehicleEffect::ParameterType::Attack);  // which the item calls "Damage"
    EXPECT_EQ(kit.powerContext, DamageCalcContext::Owner);
    EXPECT_EQ(kit.SuperWeaponType(), SuperWeaponType::ATGW);  // by its prefabName
    EXPECT_EQ(kit.LocalizedDescription(), "Kit");
    EXPECT_FALSE(kit.IsEnabledByVipStatus());
    EXPECT_EQ(GameData::consumableKitInfos[1]->items.at(0).Text(), "2 TimeHours");  // a super weapon comes for hours
    EXPECT_EQ(GameData::dailyBonusInfos->at(0).entity.Text(), "5");
    EXPECT_EQ(GameData::roulettItems->at(0).entity.GetSprite(false), "07");
}

TEST_F(Options, GiveVehiclesTheirParameters) {
    ASSERT_TRUE(Load(document));
    using Parameter = VehicleInfo::VehicleParameter;
    auto upgrades = Shared<VehicleUpgrades>::Make(1);
    EXPECT_EQ(UserVehicle(1, upgrades).Armor(), 100);
    upgrades->SetModuleLevel(ModuleType::Armor, 2);
    upgrades->SetCamouflageById(5);
    const UserVehicle vehicle(1, upgrades);
    EXPECT_FLOAT_EQ(vehicle.Armor(), 130);  // 100 + 25 + 0.05 * 100
    EXPECT_EQ(vehicle.GetParameters(ModuleType::Armor, 2)[Parameter::Armor], 125);
    EXPECT_EQ(vehicle.GetParameters(ModuleType::Armor, 0)[Parameter::Armor], 100);
    EXPECT_EQ(vehicle.GetParameters(ModuleType::Armor, 5)[Parameter::Armor], 130);
    EXPECT_TRUE(log.Has(Log::Level::Error, "First moduleUpgrades[Armor].Count 3 is less than 5"));
    EXPECT_EQ(UserVehicle(77).Armor(), 0);

    // A pattern's price depends on the vehicle; one without a price isn't free.
    PatternData& pattern = *GameData::patternInfos[5];
    EXPECT_EQ(pattern.Price(), Price::Gold(0));  // no vehicle is installed yet
    ProfileInfo::currentVehicle = 1;
    EXPECT_EQ(pattern.Price(), Price::Silver(10));
    ProfileInfo::currentVehicle = 2;
    EXPECT_FALSE(pattern.Price());
    EXPECT_FALSE(pattern.DiscountedPrice());
    EXPECT_EQ(pattern.GetBonusesText(), "+5% ForArmorGain\n+10% ForDamageGain");
}

TEST_F(Options, ComeWithTheUpgradesOfOwnedVehicles) {
    ASSERT_TRUE(Load(document));
    const auto upgrades = VehicleUpgrades::FromDictionary(ParseJson(R"({"tankId": 1, "awaitedModule": "Cannon", "moduleReadyTime": 100,
        "camouflageId": 5, "decalId": 4, "ownedDecals": [{"id": 4, "lifetime": 2, "deathTime": 50}, 7], "moduleLevels": {"cannon": "1", "Hat": 1}})"));
    EXPECT_EQ(upgrades.CamouflageId(), 0);  // it isn't among the owned ones
    EXPECT_EQ(upgrades.DecalId(), 4);
    EXPECT_EQ(upgrades.AwaitedModuleLevel(), 1);  // which the cannon has until the new one comes
    EXPECT_EQ(upgrades.GetModuleLevel(ModuleType::Tracks), 0);
    EXPECT_TRUE(log.Has(Log::Level::Warning, "Can't parse module level: Hat - 1"));
    EXPECT_EQ(upgrades.ModuleReadyTimeCeiling(), 100 + 31'536'000) << "the game server's stamps count from 1971";
    // The share of the time that is left: 100 s of 60 minutes, which is the `inventionTime` of a module of level 1.
    EXPECT_NEAR(upgrades.AwaitedModuleDeliveryProgress(), 100 / 3600.f, 0.0001f);
    EXPECT_EQ(upgrades.GetQuickDeliveryPrice(), Price::Gold(1));
    EXPECT_EQ(VehicleUpgrades::FromDictionary(upgrades.ToDictionary()).ToDictionary(), upgrades.ToDictionary());
    EXPECT_EQ(VehicleUpgrades::FromDictionary(Json()).awaitedModule, ModuleType::None);
}

TEST_F(Options, MustHaveTheirSections) {
    for (const char* section : {"GameData", "SocialSettings", "BotSettings", "TanksData", "MatchmakerSettings", "TournamentAwards", "Chat",
                                "ProfileInfo", "Maps", "ClanSettings", "DonateCatalog"}) {
        Json without = document;
        without.erase(section);
        EXPECT_FALSE(Load(without)) << section;
        EXPECT_TRUE(log.Has(Log::Level::Error, std::string("'") + section + "'")) << section;
    }
    Log::MayTell({"A second "});
    Json without = document;
    for (const char* section :
         {"BonusesData", "HangarController", "DiscountOfferItems", "Kits", "DailyBattleBonus", "WheelOfFortune", "AdsServices",
          "TapjoySettings", "PushwooshSettings", "BravikOffer", "PhotonSettings", "ClientLocalization"})
        without.erase(section);
    EXPECT_TRUE(Load(without));
    EXPECT_TRUE(GameData::adsFree) << "no service shows any";
}

// Puts something unexpected in each place of the document in turn.
TEST_F(Options, OfAnyContentDoNoHarm) {
    Log::MayTell({""});  // any error
    const Json strangers[] = {nullptr, -1, 1e300, "x", true, Json::array({1, nullptr, "a"}), {{"a", 1}}};
    const std::function<void(Json&, Json&)> spoil = [&](Json& whole, Json& part) {
        for (const Json& stranger : strangers) {
            const Json kept = std::exchange(part, stranger);
            Load(whole);
            part = kept;
        }
        if (part.is_structured())
            for (Json& child : part) spoil(whole, child);
    };
    Json spoilt = document;
    spoil(spoilt, spoilt);
    SUCCEED();
}
