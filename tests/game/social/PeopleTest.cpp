/*
 * Checks how models are read from server JSON: players, chat rooms, weekly awards, quests and
 * kits. Most cases mix good entries with malformed ones, to pin down which are skipped, which
 * become empty and which throw. The quests, battle counters and revenge flag are static, so what
 * one test writes there outlives its own local objects.
 */
#include <gtest/gtest.h>

#include "engine/device/Log.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/link/catalogue/BankKits.h"
#include "game/link/profile/QuestsInfo.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/social/chat/Chat.h"
#include "game/social/players/WeeklyAward.h"

using namespace Tanks::Models;

TEST(People, ComeWithTheirNetworkAndClan) {
    const auto read = [](const char* json) { return Player::Create(JsonPrefs(json)); };
    // With several networks given, Facebook comes before vkontakte.
    EXPECT_EQ(read(R"({"facebook": "12", "vkontakte": "7"})").social->platform, SocialPlatform::Facebook);
    // Empty ids are passed over, and a number is read as text.
    EXPECT_EQ(read(R"({"facebook": "", "vkontakte": "", "mail": 7})").social->uid, "7");
    EXPECT_FALSE(read(R"({"facebook": ""})").social);
    EXPECT_FALSE(read(R"({"clan": "Foxes"})").clan);
    // Clans are equal by id; the name takes no part.
    EXPECT_EQ(read(R"({"clan": {"id": 3, "name": "Foxes"}})").clan, Clan{3});
    EXPECT_FALSE(read("{}").IsOnline());
    // No server has told the time, so the clock stands at the first second of 1971.
    EXPECT_TRUE(read(R"({"lastActiveTime": 31536000})").IsOnline());
    EXPECT_FALSE(read(R"({"lastActiveTime": 31535700})").IsOnline());  // five minutes ago
}

TEST(People, Chat) {
    const Chat chat(JsonPrefs(R"({"ban": 5, "messages": {"city": {"name": "Oslo", "messages": [{"id": 7, "nickName": "Ann", "messageId": 2,
        "message": "hi"}, 3], "requests": 1}, "clan": []}})"));
    // The clan room is a list where an object is expected, so it is left out.
    ASSERT_EQ(chat.Rooms.size(), 1u);
    const Room& city = chat.Rooms.at(ChatRoom::City);
    ASSERT_EQ(city.Messages.size(), 2u) << "the 3 counts as an empty message";
    EXPECT_EQ(city.Messages[0].sender.nickName, "Ann");
    EXPECT_EQ(city.Messages[0].id, 2);
    // The 1 is not a list, and reads as no requests.
    EXPECT_TRUE(city.Requests.empty());
}

TEST(Rewards, OfTheWeekNeedPlaceAndPrice) {
    const auto read = [](const char* json) { return WeeklyAward(WeeklyAwardsArea::World, JsonPrefs(json)); };
    EXPECT_EQ(read(R"({"place": 1, "price": {"value": 5, "currency": "gold"}})").Award, ProfileInfo::Price::Gold(5));
    EXPECT_THROW(read(R"({"place": 0})"), std::invalid_argument);
    EXPECT_THROW(read(R"({"place": 1})"), std::invalid_argument);
}

TEST(Rewards, ComeFromQuests) {
    Log::Record log;
    QuestsInfo::FromDictionary(
        ParseJson(R"([{"quest": {"type": "collect", "name": "Frags", "amount": 5, "reward": {"value": 100}}, "isComplete": true},
        {"quest": {"type": "dance"}}, 7, {"quest": {"type": "Revenge"}}])"));
    // Of four entries, Frags and Revenge stay. The dance has an unknown type, and the 7 has no
    // type at all, which is why the log names it as ''.
    ASSERT_EQ(QuestsInfo::quests.size(), 2u);
    for (const char* type : {"'dance'", "''"})
        EXPECT_TRUE(log.Has(Log::Level::Error, std::string("Left out a quest of unknown type ") + type));
    // The quest at index 0 is already complete, so the current one is the next.
    EXPECT_EQ(QuestsInfo::CurrentQuestIndex(), 1);
    EXPECT_FALSE(QuestsInfo::IsAllQuestsCompleted());
    EXPECT_EQ(QuestsInfo::quests[0].LocalizationKey, "qstFrags");

    // The battle's counters decide when a quest is complete.
    Quest frags = QuestsInfo::quests[0], revenge = QuestsInfo::quests[1];
    // A reference into the battle's own counters, so the quests see each new value. Frags asks for
    // 5: 4 falls short and 5 is enough, while Revenge depends on its flag.
    int& counter = BattleStatisticsManager::BattleStats()[BattleCounter::Frags];
    counter = 4;
    EXPECT_FALSE(frags.CheckQuestComplete() || revenge.CheckQuestComplete());
    counter = 5;
    BattleStatisticsManager::isRevengeDone = true;
    EXPECT_TRUE(frags.CheckQuestComplete() && revenge.CheckQuestComplete());
}

TEST(Rewards, ComeInKitsForNewPlayers) {
    const auto get = [](const char* id, const char* json) { return BankKits::Factory::Get(id, ParseJson(json)); };
    const auto vehicle =
        get("bravik.vehicle_kit", R"({"needToShow": true, "availableFrom": 1, "availableTo": 2, "content": {"Vehicle": "12", "Hat": 3}})");
    ASSERT_TRUE(vehicle);
    EXPECT_EQ(vehicle->Page(), "vehicle_kit_details");
    // The text "12" becomes a number, and Hat, which is no known content, is dropped.
    EXPECT_EQ(vehicle.As<BankKits::VehicleKit>()->Content, (std::map<BankKits::Content, int>{{BankKits::Content::Vehicle, 12}}));
    EXPECT_FALSE(get("bravik.gold_kit", R"({"needToShow": true, "availableFrom": 1, "availableTo": 2})"));  // the amount of gold is missing
    EXPECT_FALSE(get("bravik.hat_kit", "{}"));
    // JSON that is not an object gives no kit, even under a valid id.
    EXPECT_FALSE(get("bravik.vip_kit", "7"));
}
