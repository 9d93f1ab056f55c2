#include "engine/device/UnexpectedErrors.h"
#include "engine/objects/SceneObject.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/spare/ThreadedJsonDecoder.h"
#include "tests/game/link/TestServer.h"
#include "tests/game/link/Texts.h"

namespace {
using Http::Error;
struct Requests : TestServer {};

struct Caller : Component {
    int goldWhenCalled = -1;
    bool failed = false;
    void Succeeded(const Http::Response&) { goldWhenCalled = ProfileInfo::Gold(); }
    void Failed(const Http::Response&) { failed = true; }
};
}

TEST_F(Requests, CarryTheirFieldsAndThenTheSender) {
    answers["/player/login"] = {R"({"status": 1, "device": "dev1ce", "token": "t0ken"})"};
    Http::Manager::useDebugOutput = true;
    const auto request = Http::Manager::CreateRequest("/player/login");
    request->Form.Add("email", "a@b.c & d");
    request->Form.Add("password", "passw0rd");
    Http::Manager::StartAsyncRequest(request);
    ASSERT_TRUE(Await([&] { return log.Has(Log::Level::Warning, "No callback called"); }));
    EXPECT_TRUE(Bodies().at(0).starts_with("email=a%40b.c+%26+d&password=passw0rd&application=")) << Bodies().at(0);
    EXPECT_TRUE(Bodies().at(0).ends_with("&device=&platform=android&market=google&requestNum=1")) << Bodies().at(0);

    // The answer has given this device its id. A session token comes when the game starts.
    Http::Manager::SessionToken("t0ken");
    Ask("/player/login");
    EXPECT_TRUE(Bodies().at(1).ends_with("&device=dev1ce&platform=android&market=google&token=t0ken&requestNum=2")) << Bodies().at(1);

    for (const char* secret : {"passw0rd", "t0ken", "dev1ce", key})
        for (const Log::Line& line : log.Lines()) EXPECT_EQ(line.text.find(secret), std::string::npos) << line.text;
}

TEST_F(Requests, TellEachWayToFail) {
    const struct {
        Answer answer;  // body, status and signature; "" sends no signature, and the right one is the default
        Error code;
        const char* error;
    } cases[] = {
        {{R"({"status": 1})", 200, ""}, Error::InternalServerError, "doesn't contain header 'X-SIGNATURE'"},
        {{R"({"status": 1})", 200, "F0"}, Error::InternalServerError, "Wrong check answer signature"},
        {{R"({"status": 1, "token": "t0ken)"}, Error::InternalServerError, "JSON parse error"},
        {{std::string(100000, '[')}, Error::InternalServerError, "JSON parse error"},
        {{"[1]"}, Error::InternalServerError, "JSON parse result is NULL"},
        {{""}, Error::InternalServerError, "JSON parse error"},
        {{"{}"}, Error::InternalServerError, "doesn't contain key 'status'"},
        {{R"({"status": "fine"})"}, Error::InternalServerError, "Can't convert 'status'"},
        {{R"({"status": 0, "error": []})"}, Error::InternalServerError, "Can't convert 'error'"},
        {{R"({"status": 0})"}, Error::NoError, "'status' equals to 0"},
        {{R"({"status": "0", "error": 3000})"}, Error::ShopNotEnoughMoney, "error: 3000 (ShopNotEnoughMoney)"},
        {{R"({"status": 0, "error": 4003})"}, Error::PlayerEulaNotAccepted, "error: 4003"},
        {{R"({"status": 1})", 500}, Error::InternalServerError, "500"},
        // The message that the server is being updated needs no signature.
        {{R"({"status": 0, "error": 1503, "message": "Back at noon"})", 503, ""}, Error::InternalDeploying, "503"},
        {{R"({"status": 1, "error": 1503, "message": "Back at noon"})", 503, ""}, Error::InternalServerError, "503"},
        {{"<html>", 503, ""}, Error::InternalServerError, "503"},
    };
    ProfileInfo::EULA = true;
    Log::MayTell({"Back at noon"});
    for (const auto& [answer, code, error] : cases) {
        const auto response = AskFor(answer);
        EXPECT_TRUE(response->HaveErrors) << answer.body;
        EXPECT_FALSE(response->IsNetworkError());
        EXPECT_EQ(response->ServerError, code) << answer.body;
        EXPECT_NE(response->error.find(error), std::string::npos) << response->error;
    }
    EXPECT_FALSE(ProfileInfo::EULA);
    EXPECT_FALSE(log.Has(Log::Level::Warning, "t0ken"));

    // There is no server at all.
    http.stop();
    EXPECT_TRUE(Ask("/test")->IsNetworkError());
}

TEST_F(Requests, ChangeTheProfileBeforeTheirCallback) {
    const auto caller = SceneObject::Create("Shop")->Add<Caller>();
    answers["/buy"] = {R"({"status": 2, "profileChanges": {"Gold": 120}})"};  // any status but 0 is a success
    Http::Manager::StartAsyncRequest(Http::Manager::CreateRequest("/buy"), {caller, &Caller::Succeeded}, {caller, &Caller::Failed});
    Http::Manager::StartAsyncRequest(Http::Manager::CreateRequest("/missing"), {caller, &Caller::Succeeded}, {caller, &Caller::Failed});
    ASSERT_TRUE(Await([&] { return caller->failed && caller->goldWhenCalled >= 0; }));
    EXPECT_EQ(caller->goldWhenCalled, 120);

    // Unreadable changes don't turn a purchase into a failure.
    EXPECT_FALSE(AskFor({R"({"status": 1, "profileChanges": [1]})"})->HaveErrors);
    EXPECT_TRUE(log.Has(Log::Level::Warning, "Can't read profile changes"));
}

// TestServer's settings have a server for Europe, and one for a region "Nowhere", which the game doesn't know.
TEST_F(Requests, GoToTheServersOfTheSettings) {
    ASSERT_EQ(Http::Manager::GetAvailableServers().size(), 1u);
    EXPECT_EQ(Http::Manager::GetAvailableServers()[0].Url(), Http::Manager::CurrentServer());
    EXPECT_EQ(Http::Manager::NetPostfix(), "e") << "as in Europe";
    EXPECT_TRUE(log.Has(Log::Level::Error, "region 'Nowhere'"));
    Http::Manager::Region(WorldRegion::Asia);
    EXPECT_TRUE(log.Has(Log::Level::Error, "Cant get server with region Asia"));
    EXPECT_TRUE(Ask("/test")->IsNetworkError());
}

TEST_F(Requests, ExplainErrorsInThePlayersLanguage) {
    EXPECT_EQ(Http::Manager::LocalizeServerErrCode(3000), "Error 3000");
    Localizer::Read("serverErrCode_3000 = Too little money\nApplicationError = Error %%0!", "English");
    EXPECT_EQ(Http::Manager::LocalizeServerErrCode(Error::ShopNotEnoughMoney), "Too little money");
    EXPECT_EQ(Http::Manager::LocalizeServerErrCode(1), "Error 1!");
}

TEST_F(Requests, LongDebugTextsComeInPieces) {
    Http::Manager::useDebugOutput = true;
    const size_t before = log.Lines().size();
    Http::Manager::dbg(std::string(20000, 'x'));
    ASSERT_EQ(log.Lines().size(), before + 2);
    EXPECT_EQ(log.Lines().back().text.size(), 20000u - 16300) << "a phone's log cuts off what is longer";
}

TEST_F(Requests, LongAnswersAreParsedBesideTheMainThread) {
    const Tracked listener;
    std::map<std::string, bool> failures;  // by what came
    for (const char* text : {"[1]", "[1"})
        Http::ThreadedJsonDecoder::Decode(
            text, {&listener, [&](const Json& data, const std::string& error) { failures[data.dump()] = !error.empty(); }});
    EXPECT_TRUE(failures.empty());
    ASSERT_TRUE(Await([&] { return failures.size() == 2; }));
    EXPECT_EQ(failures, (std::map<std::string, bool>{{"[1]", false}, {"null", true}}));
}
