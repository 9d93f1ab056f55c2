#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/device/Log.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "engine/platform/HostPage.h"
#include "game/social/facebook/Facebook.h"
#include "game/social/mail/Moimir.h"
#include "game/social/networks/NetworkTools.h"
#include "game/social/ok/OkMobile.h"
#include "game/social/vk/VKManager.h"

namespace {
// Has a stored login, and gives every call the same answer, or none.
struct Kit : SocialKit {
    std::optional<Result> answer;
    Outcome<Result> never;

    template <class T>
    static Task<T> Soon(T value) {
        co_await NextFrame;
        co_return value;
    }
    Task<bool> Initialize() override { return Soon(true); }
    bool IsInitialized() const override { return true; }
    bool IsLoggedIn() const override { return true; }
    std::optional<Token> AccessToken() const override { return Token{"7", "the-proof", {"public_profile", "email", "user_friends"}}; }
    Task<std::optional<User>> CurrentUser() override { return Soon(std::optional(User{"7"})); }
    Task<Result> Api(std::string, Arguments) override { return answer ? Soon(*answer) : never.task; }
};

struct Page : HostPage {
    std::string address;
    std::string Address() const override { return address; }
};

struct Networks : testing::Test {
    std::string heard;

    ~Networks() override { Frame::DestroyEverything(); }

    template <class Service>
    Ref<Service> Start() {
        heard.clear();
        const auto service = SceneObject::Create("Social")->Add<Service>();
        service->LoginSucceed += {&*service, [this] { heard += "in"; }};
        service->LoginFail += {&*service, [this] { heard += "failed"; }};
        for (int second = 0; second < 10 * NetworkTools::patience; ++second) StepFrame(1);
        return service;
    }
    static void Install(SocialKit::Network network, std::optional<SocialKit::Result> answer) {
        auto kit = std::make_unique<Kit>();
        kit->answer = answer;
        SocialKit::Install(network, std::move(kit));
    }
};

const std::optional<SocialKit::Result> badAnswers[] = {std::nullopt, SocialKit::Result{.error = "down"},
                                                       SocialKit::Result{.body = "<html>"}, SocialKit::Result{.body = "[[null]]"}};
}

TEST_F(Networks, AFacebookLoginFailsOnceWhenTheNetworkDoesNotTellWhoItIs) {
    for (const auto& answer : badAnswers) {
        Install(SocialKit::Network::Facebook, answer);
        Start<SocialNetworks::Facebook>();
        EXPECT_EQ(heard, "failed");
    }
}

TEST_F(Networks, AnOdnoklassnikiLoginEndsWithItsProofWhateverTheApiAnswers) {
    for (const auto& answer : badAnswers) {
        Install(SocialKit::Network::Odnoklassniki, answer);
        const auto service = Start<SocialNetworks::OkMobile>();
        EXPECT_EQ(heard, "in");
        EXPECT_TRUE(service->AllSocialGroups().empty());
        EXPECT_EQ(service->GetAuthParams()["socialToken"], "the-proof");
    }
}

TEST_F(Networks, VkReadsThePlayerFromThePagesAddressAndGoesOnWhenThePageIsSilent) {
    Page& page = HostPage::Install(std::make_unique<Page>());
    for (const char* broken : {"https://host/app", "https://host/app?api_id=1", "https://host/app?viewer_id=5&x"}) {
        page.address = broken;
        Start<VKManager>();
        EXPECT_EQ(heard, "failed") << broken;
    }
    page.address = "https://host/app?viewer_id=4&api_id=1&viewer_id=5&auth_key=the-proof";
    const auto pairs = Start<VKManager>()->GetAuthParams();
    EXPECT_EQ(heard, "in");
    const std::vector<std::pair<std::string, std::string>> expected = {{"vkontakte", "5"}, {"api_id", "1"}, {"signature", "the-proof"}};
    EXPECT_EQ(std::vector(pairs.begin(), pairs.end()), expected);
}

TEST_F(Networks, MailOrdersWhatIsSignedAndKeepsTheProofOutOfTheLog) {
    const Log::Record log;
    Device::DebugBuild(true);
    const auto service = Start<Moimir>();
    service->GetAppParametersCallback(R"({"vid": "123", "sig": "the-proof", "app_id": 456})");
    auto pairs = service->GetAuthParams();
    EXPECT_EQ(pairs["params"], "app_id=456vid=123");
    EXPECT_EQ(pairs["signature"], "the-proof");
    EXPECT_TRUE(log.Has(Log::Level::Info, "GetAppParametersCallback"));
    EXPECT_FALSE(log.Has(Log::Level::Info, "the-proof"));
}
