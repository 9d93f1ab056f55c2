#include <gtest/gtest.h>

#include "engine/device/Preferences.h"
#include "engine/device/UnexpectedErrors.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/catalogue/BankKits.h"
#include "game/link/catalogue/BravikProduct.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/profile/Clan.h"
#include "game/link/profile/ConsumableProfileData.h"
#include "game/link/profile/HangarEvents.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/profile/ProfileSections.h"
#include "game/link/profile/UserVehicle.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/options/GameData.h"

using namespace ProfileInfo;

namespace {
// Records the events that the profile sends.
struct Listener : Component {
    std::string heard;

    void WhenWoken() override {
        Dispatcher::Subscribe({EventId::ProfileMoneyChange, EventId::ShopInfoLoadedFromServer, EventId::PlayerLevelChanged,
                               EventId::VehicleSelected, EventId::FuelUpdated, EventId::MaxFuelUpdated, EventId::VipStatusUpdated,
                               EventId::NickNameChanged, EventId::ClanChanged, EventId::FriendInviteSuccess},
                              this, &Listener::Hear);
    }
    void Hear(EventId id, EventInfo* info) {
        heard += ToString(id);
        if (auto* one = info->As<EventInfo_I>()) heard += " " + std::to_string(one->int1);
        if (auto money = Money::Of(info)) heard += " " + std::to_string(money->gold) + "," + std::to_string(money->silver);
        heard += "; ";
    }
};

void SetClock(double unixSecond) {
    GameData::instance->currentTimeStamp = unixSecond - GameData::TIME_BUGFIX_1970_SECONDS;
}

struct Profile : testing::Test {
    Log::Record log;
    Ref<GameData::GameData> data = SceneObject::Create("GameData")->Add<GameData::GameData>();
    Ref<Listener> listener = SceneObject::Create("Listener")->Add<Listener>();

    Profile() {
        Log::MayTell({"cant parse socialactivity: \"flown\""});  // which `copy` holds
        SetClock(2'000'000'000);
        LoadDefaults();
        listener->heard.clear();
    }
    ~Profile() override { Frame::DestroyEverything(); }

    std::string Heard() { return std::exchange(listener->heard, ""); }
    std::string HeardAfter(const char* changes) {
        ApplyProfileChanges(Json::parse(changes));
        return Heard();
    }
};

const Json copy = Json::parse(R"({"Gold": 7, "Silver": 900, "NickName": "Ann", "Email": "a@b.c", "Experience": 1500, "Fuel": 7.5,
    "MaxFuel": 10, "LastVisit": 5, "CurrentTank": 2, "VipExpiration": 0, "Tanks": {"2": {"tankId": 2, "battlesCount": 3}},
    "DoubleExpTanks": [2, "3"], "Kits": {"Newbie": {}}, "InitialAcceleration": {"x": 1, "y": "2", "z": 3},
    "SocialActivity": ["joined", "flown"], "Achievements": {"a": 1}, "Quests": [], "GameMode": 2, "OverallBattleStatisticsJson": "{\"BattlesCount\": 4}",
    "LanguageIndex": 2, "DailyBattleBonus": {"day": 2, "missed": 1, "isAvailable": true}, "BravikOffers": {"g1": {"status": "installed"}},
    "Consumables": {"a": {"id": 4, "count": 2, "deathTime": 0}}, "ConsumableInventoryPanelItems": [4], "SuperWeaponsInventoryPanelItems": [],
    "WheelOfFortune": {"attempts": 1}, "weeklyAwards": {}, "ClanInfo": {}, "Notifications": [{}], "isServerLogsEnabled": false,
    "Ads": {"platform": "x"}, "CompletedTutorials": {"battleTutorial": true}, "EULA": true})");
}

TEST_F(Profile, LevelsFollowExperience) {
    const std::pair<int, int> cases[] = {{-2000000000, 1}, {0, 1}, {499, 1}, {500, 2}, {914, 2}, {915, 3}, {1500, 4}, {2147483647, 44}};
    for (auto [points, expected] : cases) {
        Experience(points);
        EXPECT_EQ(Level(), expected) << points;
    }
    Experience(500);
    EXPECT_EQ(PrevExperience(), 500);
    EXPECT_EQ(NextExperience(), 914);  // rounded down: 914 points are still level 2
    // Level 45 needs more than an int holds: from there on, each beginning is cut to the largest int less 500.
    const std::pair<int, int> beginnings[] = {{1, 0}, {10, 15500}, {44, 2097151500}, {45, 2147483147}, {51, 2147483147}};
    for (auto [level, points] : beginnings) EXPECT_EQ(ExperienceForLevel(level), points) << level;
}

TEST_F(Profile, FuelStaysInItsTankAndVipHasALargerOne) {
    Fuel(-3);
    MaxFuel(25);  // no tank holds more than 20
    Fuel(15);
    MaxFuel(10);
    EXPECT_EQ(Heard(), "FuelUpdated 0; MaxFuelUpdated 20; FuelUpdated 15; MaxFuelUpdated 10; ");
    EXPECT_TRUE(IsFullTank());

    VIPExpirationDate(2'000'000'001);
    VIPExpirationDate(2'000'000'002);
    EXPECT_EQ(Heard(), "VipStatusUpdated; MaxFuelUpdated 12; ");  // VIPs have 12 cans; a longer VIP status is no news
    VIPExpirationDate(2'000'000'000);
    EXPECT_FALSE(IsPlayerVIP());

    SetClock(GameData::TIME_BUGFIX_1970_SECONDS);  // the game server hasn't told the time yet
    VIPExpirationDate(2'000'000'001);
    EXPECT_FALSE(IsPlayerVIP());
}

TEST_F(Profile, MoneyIsCounted) {
    EXPECT_FALSE(ReplenishBalance(Price::Silver(50)));  // not in the tutorial
    accomplishedTutorials[Tutorials::battleTutorial] = true;
    EXPECT_TRUE(ReplenishBalance(Price::Silver(50)));
    gold = 9;
    EXPECT_FALSE(WriteoffBalance(Price::Gold(10)));
    EXPECT_TRUE(WriteoffBalance(Price::Gold(9)));
    EXPECT_EQ(Heard(), "ProfileMoneyChange 0,5050; ProfileMoneyChange 0,5050; ");  // a profile begins with 5000 silver
    EXPECT_FALSE(CanBuy({}));                                                      // what has no price isn't for sale

    // A sum below 0 has gold's smallest heap, in either currency.
    const std::pair<Price, const char*> heaps[] = {{Price::Gold(0), "gold_0"},        {Price::Gold(5), "gold_0"},
                                                   {Price::Gold(6), "gold_1"},        {Price::Gold(25), "gold_4"},
                                                   {Price::Gold(26), "gold_5"},       {Price::Gold(1000), "gold_5"},
                                                   {Price::Silver(1000), "silver_0"}, {Price::Silver(1001), "silver_1"},
                                                   {Price::Silver(5001), "silver_5"}, {Price::Silver(-1), "gold_0"}};
    for (auto& [price, sprite] : heaps) EXPECT_EQ(price.GetBankSpriteByPriceRange(), sprite) << price.ToString();
    for (const char* json : {R"({"value": "15", "currency": "gold"})", R"({"value": 15, "currency": 1})"})
        EXPECT_EQ(Price::FromDictionary(Json::parse(json)), Price::Gold(15));
    EXPECT_EQ(Price::FromDictionary(Price::Gold(15).ToDictionary()), Price::Gold(15));
    EXPECT_EQ(Price::FromDictionary(Json::parse(R"({"value": 7, "currency": "shells"})")), Price::Silver(7));
    EXPECT_EQ(Price::FromDictionary({}), Price::Silver(0));
}

TEST_F(Profile, TellsWhoThePlayerIs) {
    EXPECT_EQ(FlagSprite(), "xx");
    CountryCode("de");
    CountryCode("fr");  // the first one stays
    EXPECT_EQ(FlagSprite(), "de");

    Clan(Tanks::Models::Clan{1, "A"});
    Clan(Tanks::Models::Clan{1, "B"});  // the same clan, by its id
    Clan({});
    EXPECT_EQ(Heard(), "ClanChanged; ClanChanged; ");

    accomplishedTutorials[Tutorials::battleTutorial] = accomplishedTutorials[Tutorials::goToBattle] = true;
    EXPECT_EQ(TutorialIndex(), 1);  // enterName stands between the two, and isn't done
    EXPECT_FALSE(WasInBattle());
    EXPECT_TRUE(Preferences::Has("WasInBattle"));  // the first answer is kept
}

TEST_F(Profile, SectionsTakeWhatTheyCanRead) {
    Log::MayTell({"'x' can't be a vehicle's id", "Dictionary parsing error. No value with key", "Error while parsing inventory data",
                  "No user vehicles loaded", "Can't parse offer state for game g"});
    const auto read = [](auto reader, const char* json) {
        const Json section = Json::parse(json);
        reader(&section);
    };
    read(GetVehiclesFromDict, R"({"1": {}, "6": [], "x": {}})");
    EXPECT_EQ(vehicleUpgrades.size(), 2u);
    EXPECT_EQ(maxFuel, 12) << "vehicle 6 brings two more cans";
    read(GetVehiclesFromDict, "{}");
    EXPECT_EQ(vehicleUpgrades.size(), 2u);
    read(GetVehiclesFromDict, R"({"1": {"ownedCamouflages": [{"id": 1, "deathTime": 1}, {"id": 2, "deathTime": 3e9}]}})");
    EXPECT_EQ(maxFuel, 10);
    EXPECT_EQ(InstalledUserVehicle->Upgrades->ownedCamouflages.size(), 1u);

    const auto product = GameData::productCatalog["bravik.vip_kit"] = Shared<BravikProduct>::Make();
    const char* kits = R"({"Newbie": {"bravik.vip_kit": {"needToShow": 1, "availableFrom": 1, "availableTo": 2}}, "newbie": {}})";
    read(ParseKits, kits);
    EXPECT_TRUE(bankKits.empty());
    product->IsActive = true;
    read(ParseKits, kits);
    EXPECT_EQ(bankKits[BankKits::Type::Newbie].size(), 1u);

    // An id counts once, and a record without a count ends the reading.
    read(LoadInventory, R"([{"id": 1, "count": 2}, {"id": 1, "count": 3}, {"id": 2}, {"id": 3, "count": 1}])");
    EXPECT_EQ(consumableInventory.size(), 1u);
    EXPECT_TRUE(HaveConsumable(1));
    const Json two{3, 5}, many{1, 2, 3, 4, 5};
    EXPECT_EQ(ReadPanel(&two, 4), (std::vector{3, 5, -1, -1}));
    EXPECT_EQ(ReadPanel(&many, 4), (std::vector{1, 2, 3, 4}));

    level = 3;  // tutorials that the copy doesn't name depend on the level
    read(LoadTutorials, R"({"battleTutorial": true, "goToBattle": false})");
    EXPECT_EQ(accomplishedTutorials, (std::map<Tutorials, bool>{{Tutorials::battleTutorial, true},
                                                                {Tutorials::enterName, true},
                                                                {Tutorials::goToBattle, false},
                                                                {Tutorials::vehicleUpgrade, false},
                                                                {Tutorials::buyCamouflage, false},
                                                                {Tutorials::buyVehicle, false}}));
    read(LoadBravikOffers, R"({"g1": {"status": "installed"}, "g2": {"status": "done"}, "g3": 5})");
    EXPECT_EQ(bravikOffers.size(), 1u);
}

TEST_F(Profile, ACopyIsTakenWhole) {
    socialActivity = {SocialAction::bookmarked};  // left by the player who was here before
    ASSERT_TRUE(LoadProfile({{"data", copy}, {"timestamp", 77}, {"playerId", 5}}));
    EXPECT_EQ(Heard(), "NickNameChanged; PlayerLevelChanged; VehicleSelected 2; ProfileMoneyChange 7,900; ShopInfoLoadedFromServer; ");
    EXPECT_EQ(lastProfileSaveTimestamp, 77);
    EXPECT_EQ(profileId, 5);
    EXPECT_EQ(InstalledVehicleUpgrades()->battlesCount, 3);
    EXPECT_EQ(initialAcceleration, Vec3(1, 2, 3));
    EXPECT_EQ(socialActivity, std::vector{SocialAction::joined});
    // The first three aren't in the copy: they are true unless it says otherwise.
    EXPECT_TRUE(isPushForFuel && nickEntered && nickRejected && EULA && dailyBonusIsAvailable);

    // A save has only the values that this device decides.
    const Json save = Json::parse(PrepareForSave());
    EXPECT_EQ(save["OverallBattleStatisticsJson"], R"({"BattlesCount":4})");
    EXPECT_EQ(save["DoubleExpTanks"], Json({2, 3}));
    EXPECT_EQ(save["TutorialIndex"], 5);  // at level 4, only the tutorial about buying a vehicle is left
    EXPECT_EQ(save["ConsumableInventoryPanelItems"], Json({4, -1, -1}));
}

// VIP that ran out since the start must not come back with a copy.
TEST_F(Profile, ACopyBringsNoVipThatIsOver) {
    VIPExpirationDate(2'000'000'100);
    SetClock(2'000'000'200);
    Json old = copy;
    old["VipExpiration"] = 2'000'000'100;
    ASSERT_TRUE(ApplyLoadedData(&old, 1));
    EXPECT_FALSE(IsPlayerVIP());
    EXPECT_EQ(fuel, 7.5);  // the copy's
}

TEST_F(Profile, ACopyWithoutANeededValueIsRefused) {
    for (const char* key : {"Gold", "Silver", "NickName", "Experience", "Fuel", "MaxFuel", "LastVisit", "CurrentTank", "Tanks"}) {
        Json without = copy;
        without.erase(key);
        EXPECT_FALSE(ApplyLoadedData(&without, 77)) << key;
        EXPECT_TRUE(log.Has(Log::Level::Error, std::string("Can't read ") + key + " value"));
    }
    EXPECT_FALSE(ApplyLoadedData(nullptr, 77));
    EXPECT_FALSE(LoadProfile({{"data", copy}, {"timestamp", 77}}));
    EXPECT_TRUE(log.Has(Log::Level::Error, "Can't get 'data', 'timestamp' or 'playerId'"));
    EXPECT_EQ(lastProfileSaveTimestamp, 0);
    EXPECT_EQ(Heard().find("ProfileMoneyChange"), std::string::npos);
}

TEST_F(Profile, OddValuesDoNoHarm) {
    Log::MayTell({"can't be a vehicle's id", "Can't parse offer state", "Can't read ", "Dictionary parsing error",
                  "Can't deserialize JSON data", "Left out a quest of unknown type", "No user vehicles loaded",
                  "cant parse socialactivity"});
    const Json odd[] = {nullptr,
                        true,
                        -1,
                        99999999999999999,
                        1e300,
                        "",
                        "odd",
                        Json::array(),
                        Json::object(),
                        {1, "x", nullptr, {{"id", {}}}},
                        {{"Newbie", 5}, {"7", {{"x", 1}}}, {"", nullptr}}};
    for (const auto& [key, value] : copy.items())
        for (const Json& other : odd) {
            Json changed = copy;
            changed[key] = other;
            ApplyLoadedData(&changed, 1);
            ApplyProfileChanges({{key, other}});
            EXPECT_GE(level, 1);
        }
}

TEST_F(Profile, ChangesTellTheirScreens) {
    gold = 1;
    // Everything that screens show also causes a ProfileMoneyChange, at which they refresh.
    const std::pair<const char*, const char*> cases[] = {
        {R"({})", ""},
        {R"({"Gold": 120})", "ProfileMoneyChange 120,5000; "},
        {R"({"Fuel": 7.5104166666667})", "FuelUpdated 7; ProfileMoneyChange 120,5000; "},
        {R"({"Consumables": {}})", ""},
        {R"({"Consumables": {}, "Silver": 10})", "ProfileMoneyChange 120,10; "},
        {R"({"IsSilverDiscountLimitReached": true})", "ProfileMoneyChange 120,10; "},
        {R"({"DoubleExpTanks": [3]})", "ProfileMoneyChange 120,10; ShopInfoLoadedFromServer; "},
        {R"({"Experience": 600})", "PlayerLevelChanged; ProfileMoneyChange 120,10; "},
        {R"({"CurrentTank": 3})", "VehicleSelected 3; ProfileMoneyChange 120,10; ShopInfoLoadedFromServer; "},
        {R"({"DaysInARow": 4})", ""},
    };
    for (auto& [changes, events] : cases) EXPECT_EQ(HeardAfter(changes), events) << changes;
    EXPECT_EQ(fuel, 7.5104166666667);
    EXPECT_TRUE(IsSilverDiscountLimitReached);
    EXPECT_FALSE(IsGoldDiscountLimitReached);
    EXPECT_EQ(InstalledUserVehicle->Id, 3);
    EXPECT_EQ(daysInARow, 4);
}

TEST(Money, AnUnknownCurrencyBuysNothingAndChangesNoBalance) {
    const ProfileInfo::Price odd{0, static_cast<ProfileInfo::PriceCurrency>(7)};
    ProfileInfo::silver = 100;
    EXPECT_EQ(ProfileInfo::GetMoneyValue(odd.currency), 0);
    EXPECT_FALSE(ProfileInfo::CanBuy(odd));
    EXPECT_FALSE(ProfileInfo::WriteoffBalance({50, odd.currency}));
    EXPECT_EQ(ProfileInfo::Silver(), 100);
    EXPECT_EQ(odd.GetBankSpriteByPriceRange(), "silver_0");
}
