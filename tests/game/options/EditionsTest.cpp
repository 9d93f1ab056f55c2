#include <gtest/gtest.h>

#include "engine/device/Log.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/options/Interface.h"
#include "game/spare/SpareGameData.h"

// This program is Drovane. IsGame asks whether it shares a bit with the given value. AmazonBuild and XiaomiBuild stand for the store that a
// build is made for, so DrovaneAmazon has both Drovane's bit and AmazonBuild's.
TEST(Editions, AreToldApart) {
    for (Game one : {Game::Drovane, Game::Tanks, Game::All, Game::DrovaneAmazon}) EXPECT_TRUE(GameData::IsGame(one)) << ToString(one);
    for (Game one : {Game::Cars, Game::AmazonBuild, Game::XiaomiBuild, Game::YselleXiaomi})
        EXPECT_FALSE(GameData::IsGame(one)) << ToString(one);
    EXPECT_EQ(GameData::CurInterface(), Interface::Drovane);
    EXPECT_EQ(GameData::InterfaceShortName(), "DV");
    EXPECT_EQ(GameData::GetInterfaceShortName(static_cast<Interface>(77)), "");
    EXPECT_EQ(GameData::GameToInterface(Game::KestraneAmazon), Interface::Kestrane);
    EXPECT_EQ(GameData::InterfaceToGame(Interface::Yselle), Game::Yselle);
    EXPECT_EQ(GameData::GetBundleId(), "com.bravik.drovane");
    EXPECT_EQ(GameData::CurrentVehicleTypeString(), "tank");

    Log::Record log;
    EXPECT_EQ(GameData::GetGameForPlatform(Game::YselleAmazon, Game::XiaomiBuild), Game::YselleXiaomi);
    EXPECT_EQ(GameData::GetGameForPlatform(Game::Drovane, Game::Tanks), Game::Drovane);
    EXPECT_TRUE(log.Has(Log::Level::Error, "CANT ADD Tanks to Drovane"));
}

namespace {
int changes = 0;
void CountChange() {
    ++changes;
}
}

TEST(BattleMode, IsWhatTheServerAllowsOnceThePlayerCanFight) {
    using Mode = GameData::GameMode;
    Dispatcher::Subscribe(EventId::GameModeChanged, &CountChange);
    GameData::gameModes = {Mode::Team};
    ProfileInfo::accomplishedTutorials[Tutorials::battleTutorial] = false;
    GameData::Mode(Mode::Team);
    EXPECT_EQ(GameData::Mode(), Mode::Deathmatch);
    EXPECT_EQ(changes, 0);

    ProfileInfo::accomplishedTutorials[Tutorials::battleTutorial] = true;
    GameData::Mode(Mode::Team);
    GameData::Mode(Mode::Team);
    EXPECT_TRUE(GameData::IsTeamMode());
    EXPECT_EQ(GameData::GameModeLocalizationKey(), "lblTeamMode");
    EXPECT_EQ(changes, 1);

    GameData::gameModes = {Mode::Deathmatch};
    GameData::Mode(Mode::Unknown);
    EXPECT_EQ(GameData::Mode(), Mode::Deathmatch);
    EXPECT_EQ(changes, 2);
}
