/*
 * Runs the social network services against fake kits and a fake host page, so that logins, token
 * renewal, sharing, group checks and payments need no network. A kit or page has to be installed
 * before Start, which creates the service, lets time pass and leaves in heard what the login
 * reported. With a kit, the answers come from the kit's own tasks. With a page, the service's call
 * is recorded by Page, and Answer then delivers a reply under that call's id and steps frames
 * until the waiting task ends.
 */
#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/device/UnexpectedErrors.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "engine/platform/HostPage.h"
#include "engine/widgets/Widgets.h"
#include "game/progress/achievements/AchievementsIds.h"
#include "game/social/facebook/Facebook.h"
#include "game/social/mail/Moimir.h"
#include "game/social/networks/NetworkTools.h"
#include "game/social/ok/Odnoklassniki.h"
#include "game/social/ok/OkMobile.h"
#include "game/social/vk/VKManager.h"

namespace {
// Has a stored login, and gives every call the same answer, or none.
struct Kit : SocialKit {
    // While this is empty, Api returns the task of the outcome below, which nothing ends, so the
    // service has to stop waiting by itself.
    std::optional<Result> answer;
    Outcome<Result> never;

    // Ends a frame after the call, so the services meet answers that come after the call has
    // returned, as real ones do.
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

// Its token can run out; its dialogs and the renewal stay open until the test ends them.
struct SlowKit : Kit {
    // Tests change these while the service runs; it sees them through IsAccessTokenExpired and
    // IsRefreshTokenValid.
    bool isExpired = false, canRenewSilently = true;
    // Gets one word for each renewal begun, so a test can check number, kind and order together:
    // "silent silent asked " is two silent renewals and then one that asks the player.
    std::string renewals;
    Outcome<bool> renewed;
    std::vector<Media> published;
    Outcome<Result> closed;

    // Answers every Api call, where a plain Kit without an answer would leave it open.
    SlowKit() { answer = Result{.body = "true"}; }
    bool IsAccessTokenExpired() const override { return isExpired; }
    bool IsRefreshTokenValid() const override { return canRenewSilently; }
    Task<bool> RefreshAccessToken() override { return Renew("silent "); }
    Task<bool> RefreshOAuth() override { return Renew("asked "); }
    // Puts a fresh outcome in place for each renewal, so a test's Set or Fail ends the latest one.
    Task<bool> Renew(const char* how) {
        renewals += how;
        return (renewed = {}).task;
    }
    Task<Result> Publish(std::vector<Media> media) override {
        published = std::move(media);
        return closed.task;
    }
};

struct Page : HostPage {
    std::string address;
    std::vector<std::string> asked;  // the arguments of the last call; its callback's id is the last of them

    std::string Address() const override { return address; }
    void Call(const std::string&, const std::vector<std::string>& arguments) override { asked = arguments; }
    // Replies to the last call the page received. The question is an argument, so the service has
    // made its call before the body runs, and the id at the end of asked is the right one. It has
    // to reach the page at once, because no frame passes before asked is read.
    template <class T>
    T Answer(const Task<T>& question, const std::string& text) {
        // The id goes as a number and the reply as text inside the message, not as nested JSON:
        // for id 3 it is {"id":3,"object":"{\"response\": 7}"}.
        Deliver("callbackHandler", Json{{"id", std::stoi(asked.back())}, {"object", text}}.dump());
        for (int frame = 0; frame < 10 && question.Running(); ++frame) StepFrame();
        return question.Result();
    }
};

struct Networks : testing::Test {
    std::string heard;

    // The login handlers hold a pointer to this fixture, so the services must go before its
    // members do; a destructor's body runs before the members are destroyed.
    ~Networks() override { Frame::DestroyEverything(); }

    template <class Service>
    Ref<Service> Start() {
        heard.clear();
        const auto service = SceneObject::Create("Social")->Add<Service>();
        // Both handlers append instead of assigning, so a login that reports twice reads as
        // "failedfailed" and does not pass for one.
        service->LoginSucceed += {&*service, [this] { heard += "in"; }};
        service->LoginFail += {&*service, [this] { heard += "failed"; }};
        Pass(10 * NetworkTools::patience);  // longer than it waits for any answer
        return service;
    }
    static void Install(SocialKit::Network network, std::optional<SocialKit::Result> answer) {
        auto kit = std::make_unique<Kit>();
        kit->answer = answer;
        SocialKit::Install(network, std::move(kit));
    }
    static SlowKit& InstallSlowKit() {
        SocialKit::Install(SocialKit::Network::Odnoklassniki, std::make_unique<SlowKit>());
        // The kit has been moved away, so the test gets it back through the service. The cast
        // holds while the SlowKit is the kit installed for this network.
        return static_cast<SlowKit&>(SocialNetworks::OkMobile::Kit());
    }
    // Each second is one frame, so Pass(5) is five frames.
    static void Pass(int seconds) {
        while (seconds--) StepFrame(1);
    }
};

// In order: no answer at all, an error, a body that is not JSON, and valid JSON of the wrong
// shape.
const std::optional<SocialKit::Result> badAnswers[] = {std::nullopt, SocialKit::Result{.error = "down"},
                                                       SocialKit::Result{.body = "<html>"}, SocialKit::Result{.body = "[[null]]"}};
}

TEST_F(Networks, AFacebookLoginFailsOnceWhenTheNetworkDoesNotNameTheUser) {
    for (const auto& answer : badAnswers) {
        Install(SocialKit::Network::Facebook, answer);
        Start<SocialNetworks::Facebook>();
        EXPECT_EQ(heard, "failed");
    }
}

// The proof comes from the kit's token and not from the API, so the login succeeds even when the
// answer is bad or missing. What the API would have filled in, the groups, stays empty.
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
    // The first address has no parameters, the second lacks the viewer, and the third lacks api_id
    // and ends in a name without a value.
    for (const char* broken : {"https://host/app", "https://host/app?api_id=1", "https://host/app?viewer_id=5&x"}) {
        page.address = broken;
        Start<VKManager>();
        EXPECT_EQ(heard, "failed") << broken;
    }
    // If a name comes twice, the last value counts.
    page.address = "https://host/app?viewer_id=4&api_id=1&viewer_id=5&auth_key=the-proof";
    // Nobody replies to the page's calls here, so the login has to succeed on the address alone.
    const auto pairs = Start<VKManager>()->GetAuthParams();
    EXPECT_EQ(heard, "in");
    // Compared as a list, so the order of the pairs counts as well as their values.
    const std::vector<std::pair<std::string, std::string>> expected = {{"vkontakte", "5"}, {"api_id", "1"}, {"signature", "the-proof"}};
    EXPECT_EQ(std::vector(pairs.begin(), pairs.end()), expected);
}

TEST_F(Networks, MailOrdersWhatIsSignedAndKeepsTheProofOutOfTheLog) {
    const Log::Record log;
    Device::DebugBuild(true);  // other builds log nothing of it
    const auto service = Start<Moimir>();
    service->GetAppParametersCallback(R"({"vid": "123", "sig": "the-proof", "app_id": 456})");
    auto pairs = service->GetAuthParams();
    // The pairs are ordered by name and joined with nothing between them, and sig is left out: vid
    // comes first in the answer, but app_id leads here.
    EXPECT_EQ(pairs["params"], "app_id=456vid=123");
    EXPECT_EQ(pairs["signature"], "the-proof");
    // Shows that the call was logged at all; without this the next check would pass on an empty
    // log.
    EXPECT_TRUE(log.Has(Log::Level::Info, "GetAppParametersCallback"));
    EXPECT_FALSE(log.Has(Log::Level::Info, "the-proof"));
}

TEST_F(Networks, OdnoklassnikiRenewsItsTokenOnceAtATimeAndRestsAfterAFailure) {
    const Log::Record log;
    SlowKit& kit = InstallSlowKit();
    Start<SocialNetworks::OkMobile>();
    kit.isExpired = true;
    Pass(5);
    kit.renewed.Set(false);
    Pass(5);
    // Ten seconds have brought one renewal: for the first five it was still open, and for the next
    // five the service rested after the failure.
    EXPECT_EQ(kit.renewals, "silent ");

    // The rest is over within these ten seconds, and a second renewal is open when the next line
    // breaks it. An exception counts as a failure like false does, but is also logged.
    Pass(10);
    kit.renewed.Fail(std::make_exception_ptr(std::runtime_error("the kit is broken")));
    Pass(5);
    EXPECT_EQ(kit.renewals, "silent silent ");
    EXPECT_TRUE(log.Has(Log::Level::Error, "the kit is broken"));

    // Without a valid refresh token the service turns to RefreshOAuth. It asks once, however long
    // the answer takes.
    kit.canRenewSilently = false;
    Pass(100);  // the player takes their time
    kit.isExpired = false;
    kit.renewed.Set(true);
    Pass(100);
    EXPECT_EQ(kit.renewals, "silent silent asked ");
}

TEST_F(Networks, OdnoklassnikisShareDialogHasTheTouchesUntilItCloses) {
    SlowKit& kit = InstallSlowKit();
    Start<SocialNetworks::OkMobile>()->PostAchievement(AchievementsIds::Id::Shredder, "Look!");
    // The dialog is still open after this long, so input must stay off: no timeout gives it back
    // early.
    Pass(100);
    ASSERT_EQ(kit.published.size(), 2u);
    EXPECT_EQ(kit.published[0].text, "Look!");
    EXPECT_TRUE(kit.published[1].imageUrl.ends_with("achievements/Shredder.png"));
    EXPECT_FALSE(Widgets::inputOn);

    // A cancelled dialog has to give the touches back just as a finished one would.
    kit.closed.Set({.cancelled = true});
    Pass(1);
    EXPECT_TRUE(Widgets::inputOn);
}

TEST_F(Networks, ReadsWhatThePagesOfVkAndOdnoklassnikiAnswer) {
    Page& page = HostPage::Install(std::make_unique<Page>());
    const auto vk = Start<VKManager>();
    constexpr int two = 2 | 4;  // permissions, a bit each
    // Every bit asked for must be set: 7 & 6 is 6, so both are granted, while 4 & 6 is 4 and the
    // bit of 2 is missing.
    EXPECT_TRUE(page.Answer(vk->CheckPermissions(two), R"({"response": 7})"));
    EXPECT_FALSE(page.Answer(vk->CheckPermissions(two), R"({"response": 4})"));
    EXPECT_TRUE(page.Answer(vk->CheckGroupMembership(), R"({"response": 1})"));
    EXPECT_FALSE(page.Answer(vk->CheckGroupMembership(), R"({"error": {"error_code": 15}})"));
    // The answer lists the friends' ids, and the result is the length of that list.
    EXPECT_EQ(page.Answer(vk->GetFriendsAppUsersCount(), R"({"response": [4, 5]})"), 2);

    const auto ok = Start<SocialNetworks::Odnoklassniki>();
    EXPECT_TRUE(page.Answer(ok->CheckGroupMembership(), R"({"data": [{"status": "ACTIVE"}]})"));
    EXPECT_FALSE(page.Answer(ok->CheckGroupMembership(), R"({"data": []})"));
    EXPECT_FALSE(page.Answer(ok->GetUserInfo({"4"}, {"name"}), R"({"status": "error", "error": "down"})"));
    const auto users = page.Answer(ok->GetUserInfo({"4", "5"}, {"name"}), R"({"status": "ok", "data": [{"name": "Anna"}]})");
    // A missing value would become null here and fail the comparison instead of throwing.
    EXPECT_EQ(users.value_or(Json()).dump(), R"([{"name":"Anna"}])");
    EXPECT_EQ(NetworkTools::Read(page.asked[0]).ValueString("uids"), "4,5");
}

TEST_F(Networks, AFacebookPaymentIsGoodOnlyWhenItIsSigned) {
    const auto isOk = [](const SocialKit::Result& answer) { return SocialNetworks::Facebook::PaymentResult(answer, "gold").isOk(); };
    Log::MayTell({"Facebook payment response error"});
    const std::string paid = R"({"payment_id": 12, "signed_request": "the-proof"})";
    const Log::Record log;
    EXPECT_TRUE(isOk({.body = paid}));
    // An error outweighs a body that would be good by itself.
    EXPECT_FALSE(isOk({.error = "declined", .body = paid}));
    EXPECT_FALSE(isOk({.body = R"({"payment_id": 12})"}));
    // The missing answer is replaced by a cancelled one, as PaymentResult takes a result and not
    // an optional.
    for (const auto& answer : badAnswers) EXPECT_FALSE(isOk(answer.value_or(SocialKit::Result{.cancelled = true})));
    EXPECT_FALSE(log.Has(Log::Level::Error, "the-proof"));
}

TEST_F(Networks, WritesPricesInTheNetworksOwnMoney) {
    EXPECT_EQ(SocialPrice(30, SocialCurrency::Vote).PriceString, "30 голосов");
    EXPECT_EQ(SocialPrice(0.99f, SocialCurrency::Dollar).PriceString, "$0.99");
}
