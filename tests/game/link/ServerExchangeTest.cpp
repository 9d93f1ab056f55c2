#include "engine/device/UnexpectedErrors.h"
#include "engine/objects/SceneObject.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/windows/MessageBox.h"
#include "game/gui/windows/StartUpMessages.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/options/GameData.h"
#include "game/shop/lots/Checkout.h"
#include "harness/GameServerProgram.h"
#include "tests/game/link/TestServer.h"
#include "tests/game/link/Texts.h"

namespace {
const std::initializer_list<std::string> texts = {"NTPConnectionError", "RetryConnectQuestion", "ServerUnavailable", "lblBannedMsg",
                                                  "lblContentDamaged",  "lblServerDataError",   "lblWrongKey",       "lblWrongClock"};

bool Save() {
    const auto data = GameData::instance;
    int result = -1;
    ProfileInfo::SaveToServer({&*data, [&](const Http::Response&, bool success) { result = success; }});
    EXPECT_TRUE(Await([&] { return result >= 0; }));
    return result == 1;
}
}

TEST(GameServer, StartsSavesAndSells) {
    const GameServerProgram server;
    const Log::Record log;
    UseKeysAsTexts(texts);
    UseServer(server.Address(), server.SigningKey());
    SceneObject::Create("GameData")->Add<GameData::GameData>();

    // 1. The options.
    Dispatcher::Send(EventId::ProfileServerChoosed);
    ASSERT_TRUE(Await([] { return GameData::ServerDataReceived(); }));
    EXPECT_FALSE(GameData::vehicleInfos.empty());
    EXPECT_FALSE(Http::Manager::SessionToken().empty());
    EXPECT_FALSE(ProfileInfo::AppGuid().empty());
    Dispatcher::Send(EventId::ProfileServerChoosed);
    EXPECT_TRUE(log.Has(Log::Level::Warning, "Server data already received!"));

    // 2. The first save brings the server's copy; the next ones are accepted.
    ASSERT_TRUE(Save());
    EXPECT_TRUE(log.Has(Log::Level::Info, "Profile data load success"));
    ASSERT_TRUE(ProfileInfo::InstalledVehicleUpgrades());
    ProfileInfo::isInvert = true;
    ASSERT_TRUE(Save());
    const long long stamp = ProfileInfo::lastProfileSaveTimestamp;
    EXPECT_GT(stamp, 0);

    // 3. A purchase.
    const int silver = ProfileInfo::Silver();
    const auto purchase = Http::Manager::CreateRequest("/shop/buyModule");
    purchase->Form.Add("tankId", std::to_string(ProfileInfo::InstalledVehicle()));
    purchase->Form.Add("module", "Engine");
    const auto bought = Http::Manager::Send(purchase);
    ASSERT_TRUE(Await([&] { return !bought.Running(); }));
    EXPECT_FALSE(bought.Result()->HaveErrors) << bought.Result()->error;
    EXPECT_LT(ProfileInfo::Silver(), silver);
    EXPECT_EQ(ProfileInfo::InstalledVehicleUpgrades()->awaitedModule, ModuleType::Engine);

    // 4. All of it is there at the next start.
    ProfileInfo::LoadDefaults();
    ProfileInfo::isInvert = false;
    ASSERT_TRUE(Save());
    EXPECT_TRUE(ProfileInfo::isInvert);
    EXPECT_EQ(ProfileInfo::InstalledVehicleUpgrades()->awaitedModule, ModuleType::Engine);

    // 5. Changes made while a copy is on its way are newer than the copy. Only money always comes from the server.
    ProfileInfo::lastProfileSaveTimestamp = 0;  // as if the game had no copy yet, so the server answers with its own
    ProfileInfo::SaveToServer();
    ProfileInfo::isInvert = false;
    ProfileInfo::silver = 0;
    ASSERT_TRUE(Save());
    EXPECT_FALSE(ProfileInfo::isInvert);
    EXPECT_GT(ProfileInfo::Silver(), 0);

    // 6. A setting also stays if another device has saved since, and the server answers with that copy. The next save brings the setting
    // to the server.
    ProfileInfo::lastProfileSaveTimestamp = 1;  // older than the server's copy, as if another device had saved
    ProfileInfo::isHideMyFlag = true;
    ASSERT_TRUE(Save());
    EXPECT_TRUE(ProfileInfo::isHideMyFlag);
    ASSERT_TRUE(Save());
    ProfileInfo::LoadDefaults();
    ASSERT_TRUE(Save());
    EXPECT_TRUE(ProfileInfo::isHideMyFlag);

    // 7. Changes made while the profile is fetched again stay, too, and the save after that doesn't undo them.
    ProfileInfo::FetchProfile();
    BattleStatisticsManager::OverallBattleStats()["BattlesCount"] = 7;
    ProfileInfo::silver = 0;
    ASSERT_TRUE(Save());
    ASSERT_TRUE(Save());
    EXPECT_GT(ProfileInfo::Silver(), 0);
    EXPECT_EQ(BattleStatisticsManager::OverallBattleStats()["BattlesCount"], 7);

    for (const Log::Line& line : log.Lines())
        for (const std::string& secret : {server.SigningKey(), Http::Manager::SessionToken(), ProfileInfo::AppGuid()})
            EXPECT_EQ(line.text.find(secret), std::string::npos) << line.text;
    Frame::DestroyEverything();
}

namespace {
struct FailedStart : TestServer {
    Json good = Json::parse(R"({"status": 1, "version": {"version": "0"}, "location": {}, "playerId": 7, "token": "t0ken", "options": {
        "GameData": {}, "SocialSettings": {}, "BotSettings": {}, "TanksData": {}, "MatchmakerSettings": {"rules": []},
        "TournamentAwards": {}, "Chat": {}, "ProfileInfo": {}, "Maps": [], "ClanSettings": {}, "DonateCatalog": []}})");

    FailedStart() {
        UseKeysAsTexts(texts);
        SceneObject::Create("GameData")->Add<GameData::GameData>();
        good["time"] = std::time(nullptr);
        Log::MayTell({" info ", "SplashScreen.Instance == null!"});  // there are neither catalogues nor a splash screen
        const auto message = SceneObject::Create("Message")->Add<MessageBox>();
        message->textMesh = SceneObject::Create("Text")->Add<TextMesh>();
        message->okButton = SceneObject::Create("btnOk");
        message->question = SceneObject::Create("Question");
    }
    static void Push(const char* button) { MessageBox::Instance->OnButtonPushed(SceneObject::Create(button)->Add<ClickableItem>()); }
    void Start(Answer answer) {
        answers["/options/load"] = std::move(answer);
        Dispatcher::Send(EventId::ProfileServerChoosed);
    }
};
}

TEST_F(FailedStart, EndsInAMessage) {
    Log::MayTell({"Can't deserialize JSON data", "Back at noon", "'GameData' key not found", "'location' key in loaded options not found",
                  "'options' load error"});
    Json missing = good, old = good;
    missing.erase("location");
    old["time"] = 1000000000;
    // The server's answer, and what the player reads. An answer is a body, a status and a signature: "" for none, and by default
    // the right one.
    const std::pair<Answer, const char*> cases[] = {
        {{"", 502}, "ServerUnavailable"},
        {{R"({"status": 0, "error": 1503, "message": "Back at noon"})", 503, ""}, "Back at noon"},
        {{"<html>", 503, ""}, "ServerUnavailable"},
        {{R"({"status": 0, "error": 4000})"}, "lblBannedMsg"},
        {{R"({"status": 0, "error": 1000})"}, "NTPConnectionError"},
        {{good.dump(), 200, "forged"}, "NTPConnectionError\n\nlblWrongKey"},
        {{"", 403, ""}, "NTPConnectionError\n\nlblWrongKey"},
        {{"<html>", 403, ""}, "NTPConnectionError"},  // from a network that lets nobody play
        {{good.dump().substr(0, 200)}, "NTPConnectionError"},
        {{missing.dump()}, "lblServerDataError"},
        {{R"({"status": 1, "version": 5, "time": [], "location": null, "playerId": {}, "options": "none"})"}, "lblServerDataError"},
        {{old.dump()}, "NTPConnectionError\n\nlblWrongClock"},
    };
    for (auto& [answer, message] : cases) {
        const Log::Record itsLog;
        Start(answer);
        EXPECT_TRUE(Await([&] { return itsLog.Has(Log::Level::Error, "The game can't go on: "); })) << answer.body;
        EXPECT_EQ(std::ranges::count(itsLog.Lines(), std::string("The game can't go on: ") + message, &Log::Line::text), 1) << answer.body;
        EXPECT_FALSE(GameData::ServerDataReceived());
        EXPECT_FALSE(itsLog.Has(Log::Level::Error, "t0ken"));
    }
}

TEST_F(FailedStart, IsTriedAgainWhenNobodyAnswers) {
    Start({.body = good.dump(), .seconds = 0.3});
    ASSERT_TRUE(Await([&] { return Bodies().size() == 1; }));
    Now::time += 11;  // the game waits 10 s, and the server's answer is still on its way
    for (int i = 0; i < 2; ++i) StepFrame();
    EXPECT_TRUE(log.Has(Log::Level::Error, "the game server doesn't answer"));
    ASSERT_TRUE(MessageBox::IsShown());
    Push("btnYes");
    ASSERT_TRUE(Await([&] { return Bodies().size() == 2; }));
    Now::realTime += 600;  // the device is asleep
    ASSERT_TRUE(Await([] { return GameData::ServerDataReceived(); }));
    EXPECT_NEAR(GameData::CorrectedCurrentTimeStamp(), good["time"].get<double>() + 600, 15);
    EXPECT_EQ(Field(1, "requestNum"), "2");
    EXPECT_TRUE(Field(1, "SystemInfo").starts_with(R"({"deviceType":)"));
}

static Task<> BreakDown() {
    co_await NextFrame;
    throw std::runtime_error("the hangar has no camera");
}

TEST_F(FailedStart, LetsNobodyWaitWhenAStepBreaksDown) {
    EndInMessage(BreakDown());
    EXPECT_FALSE(MessageBox::IsShown());
    ASSERT_TRUE(Await([] { return MessageBox::IsShown(); }));
    EXPECT_EQ(MessageBox::Instance->textMesh->text, "lblContentDamaged");
    for (const char* error : {"the hangar has no camera", "The game can't go on: lblContentDamaged"})
        EXPECT_TRUE(log.Has(Log::Level::Error, error)) << error;
}

TEST_F(FailedStart, EndsWhenThePlayerGivesUp) {
    http.stop();
    Log::MayTell({"connect to server"});
    Start({});
    ASSERT_TRUE(Await([] { return MessageBox::IsShown(); }));

    const Log::Record itsLog;
    Push("btnNo");
    for (int i = 0; i < 5; ++i) StepFrame();
    EXPECT_FALSE(itsLog.Has(Log::Level::Info, "/options/load")) << "it asks again";
}
