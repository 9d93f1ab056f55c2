/*
 * Tests how the server's first answer is read into GameData and ProfileInfo: a complete one is
 * taken, one that lacks a required part is refused, and one with an important update stops the
 * start. The tests share one complete answer and remove parts from copies of it. They also check
 * that refusals are logged without the tokens.
 */
#include <gtest/gtest.h>

#include "engine/device/UnexpectedErrors.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/options/GameData.h"

namespace {
using GameData::Answer;

const Json answer = ParseJson(R"({"status": 1, "version": {"version": "0", "important": 0, "market": "https://store"}, "time": 2000000000,
    "location": {"country_code": "DE"}, "playerId": 7, "playerPrivilege": 1, "token": "s3cret", "options": {"GameData": {},
        "SocialSettings": {}, "BotSettings": {}, "TanksData": {}, "MatchmakerSettings": {"rules": []}, "TournamentAwards": {}, "Chat": {},
        "ProfileInfo": {}, "Maps": [], "ClanSettings": {}, "DonateCatalog": [], "PushwooshSettings": {"authToken": "pushs3cret"}}})");
}

TEST(StartUpAnswer, TellsWhoWhereAndWhen) {
    Log::MayTell({" info "});  // "No tanks info presented" and the like: the options above are empty
    ASSERT_EQ(GameData::ReadAnswer(JsonPrefs(answer)), Answer::Read);
    EXPECT_EQ(ProfileInfo::version, "") << "0 stands for no newer version";
    EXPECT_EQ(ProfileInfo::countryCode, "de");
    EXPECT_EQ(ProfileInfo::profileId, 7);
    EXPECT_TRUE(GameData::TimeLoaded());
    EXPECT_EQ(GameData::ServerTime(), DateTime(std::chrono::seconds(2000000000)));
}

TEST(StartUpAnswer, IsRefusedWithoutAnyOfItsPartsAndKeepsSecrets) {
    Log::MayTell({" info "});
    for (const char* key : {"version", "time", "location", "playerId", "options"}) {
        // A new record for each key, so an error logged for an earlier key cannot satisfy the
        // checks.
        Log::Record log;
        Json without = answer;
        without.erase(key);
        EXPECT_EQ(GameData::ReadAnswer(JsonPrefs(without)), Answer::Unusable) << key;
        EXPECT_TRUE(log.Has(Log::Level::Error, "key in loaded options not found, options: {")) << key;
        // This text is also the end of "pushs3cret", so one check covers both the token and the
        // authToken inside the options.
        EXPECT_FALSE(log.Has(Log::Level::Error, "s3cret"));
    }
    Log::Record log;
    Json without = answer;
    // A section missing inside the options is refused like a missing top-level key, though with
    // other errors.
    without["options"].erase("Chat");
    EXPECT_EQ(GameData::ReadAnswer(JsonPrefs(without)), Answer::Unusable);
    for (const char* error : {"There is no 'Chat' section", "'options' load error"}) EXPECT_TRUE(log.Has(Log::Level::Error, error));
    EXPECT_FALSE(log.Has(Log::Level::Error, "s3cret"));
}

TEST(StartUpAnswer, MayAskForAnUpdateFirst) {
    // There is no time and there are no options here, so the version has to be judged before the
    // other parts are required.
    EXPECT_EQ(GameData::ReadAnswer(JsonPrefs(R"({"version": {"version": "9.9", "important": 1, "market": "https://store"}})")),
              Answer::UpdateFirst);
    EXPECT_EQ(ProfileInfo::version, "9.9");
    EXPECT_TRUE(ProfileInfo::importantUpdate);
    EXPECT_FALSE(GameData::TimeLoaded());
}
