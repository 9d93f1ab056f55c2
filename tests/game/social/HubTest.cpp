#include <gtest/gtest.h>

#include <thread>

#include "engine/device/UnexpectedErrors.h"
#include "engine/objects/Frame.h"
#include "engine/platform/HostPage.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/networks/SocialService.h"
#include "game/progress/achievements/Achievments.h"
#include "game/social/networks/CallbackPool.h"
#include "game/social/networks/CallbackProcessor.h"
#include "game/social/networks/SocialSettings.h"
#include "tests/game/link/Texts.h"

namespace {
// A network with a stored login, which it has yet to complete.
struct Network : Component, SocialService {
    bool IsInitialized() const override { return true; }
    bool IsLoggedIn() const override { return isLoggedIn; }
    void Logout() override {
        isLoggedIn = false;
        LogoutSucceed();
    }
    SocialPlatform Platform() const override { return SocialPlatform::Vkontakte; }
    void PostAchievement(AchievementsIds::Id, const std::string& text) override { wall += text; }

    bool isLoggedIn = true;
    std::string wall;
};

struct Hub : testing::Test {
    Ref<Dispatcher> bus = SceneObject::Create("Bus")->Add<Dispatcher>();
    Ref<SocialSettings> hub = SceneObject::Create("Social")->Add<SocialSettings>();
    Ref<Network> network = hub->object.Add<Network>();
    int announced = 0;

    Hub() {
        Dispatcher::Subscribe(EventId::AfterWebPlatformDefined, &*hub, [this] { ++announced; });
        hub->AddService(network);
        Pass(1);  // in its first frame the hub begins to work, and its patience to run out
        network->InitializationFinished(*network, SocialInitializationState::Success);
    }
    ~Hub() override { Frame::DestroyEverything(); }
    static void Pass(double seconds) {
        for (double passed = 0; passed < seconds; passed += 0.1) StepFrame(0.1);
    }
};
}

TEST_F(Hub, LetsTheStartGoOnWithAStoredLogin) {
    EXPECT_EQ(announced, 0);
    network->LoginSucceed(*network);
    Pass(SocialSettings::startPatience);
    EXPECT_EQ(announced, 1) << "not once more when patience ends";
    EXPECT_TRUE(SocialSettings::PlatformVkontakte());
    EXPECT_EQ(&SocialSettings::GetSocialService(), &*network);
}

TEST_F(Hub, LetsTheStartGoOnOnceWhenThatLoginFails) {
    network->LoginFail();
    EXPECT_EQ(announced, 1);
    network->LoginFail();
    Pass(SocialSettings::startPatience);
    EXPECT_EQ(announced, 1);
}

TEST_F(Hub, LetsTheStartGoOnWhenTheNetworkKeepsSilent) {
    Pass(SocialSettings::startPatience);
    EXPECT_EQ(announced, 1);
    EXPECT_FALSE(SocialSettings::IsLoggedIn());
}

// Two stored logins may belong to two profiles, and the slower one would win at the next start.
TEST_F(Hub, KeepsTheLastOfTwoLogins) {
    const Ref<Network> second = hub->object.Add<Network>();
    hub->AddService(second);
    for (const auto& one : {network, second}) one->LoginSucceed(*one);
    EXPECT_FALSE(network->IsLoggedIn());
    EXPECT_EQ(&SocialSettings::GetSocialService(), &*second);
}

TEST_F(Hub, PostsAchievementsButNoLevelsToTheNetworkOfTheLogin) {
    UseKeysAsTexts({"textShredderPost"});
    network->LoginSucceed(*network);
    for (const char* name : {"ReachedLevel5", "Shredder", "Unheard"}) Achievments::ReportAchievementWeb(name);
    EXPECT_EQ(network->wall, "textShredderPost");
}

TEST_F(Hub, RunsCallbacksOfOtherThreadsInOrderThoughOneFails) {
    Log::MayTell({"no network"});
    std::string ran;
    std::thread([&] {
        CallbackProcessor::QueueCallback([&] {
            ran += "a";
            CallbackProcessor::QueueCallback([&] { ran += "c"; });
        });
        CallbackProcessor::QueueCallback([] { throw std::runtime_error("no network"); });
        CallbackProcessor::QueueCallback([&] { ran += "b"; });
    }).join();
    StepFrame();
    EXPECT_EQ(ran, "a");  // the failure puts the rest off until the next frame
    StepFrame();
    EXPECT_EQ(ran, "abc");
}

TEST_F(Hub, HandsThePagesAnswersToTheirCallbacks) {
    const auto pool = CallbackPool::instance();
    pool->initialize();
    std::string heard;
    for (const auto type : {CallbackType::DISPOSABLE, CallbackType::PERMANENT}) {
        Callback& callback = pool->getCallback(type);
        callback.action = {&*hub, [&](const Json& answer, Callback&) { heard += answer.dump(); }};
        for (const int answer : {1, 2})
            HostPage::Current().Deliver("callbackHandler", ToJsonString({{"id", callback.id}, {"object", answer}}));
    }
    for (const char* nonsense : {"", "[1]", R"({"id": 99})", R"({"id": {}})"}) pool->callbackHandler(nonsense);
    EXPECT_EQ(heard, "112");  // a disposable one hears the first answer only
}
