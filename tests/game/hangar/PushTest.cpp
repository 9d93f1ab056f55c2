#include "engine/device/Preferences.h"
#include "engine/objects/SceneObject.h"
#include "game/hangar/push/PushwooshRequestManager.h"
#include "game/services/GameDataServices.h"
#include "harness/TemporaryFolder.h"
#include "tests/game/link/TestServer.h"

namespace {
// A push service that creates every message, and fails to delete any.
struct Push : testing::Test {
    Log::Record log;
    httplib::Server http;
    std::thread thread;
    std::string address;
    std::mutex mutex;
    std::vector<std::string> asked;

    Push() {
        http.set_keep_alive_max_count(1);  // so that it stops without waiting for open connections
        http.Post(".*", [this](const httplib::Request& in, httplib::Response& out) {
            std::lock_guard lock(mutex);
            asked.push_back(in.path + " " + in.body);
            out.status = in.path.ends_with("/createMessage") ? 200 : 500;
            out.set_content(R"({"Messages":["M1"]})", "application/json");
        });
        address = "http://127.0.0.1:" + std::to_string(http.bind_to_any_port("127.0.0.1"));
        thread = std::thread([this] { http.listen_after_bind(); });
        while (!http.is_running()) std::this_thread::yield();
    }
    ~Push() override {
        Frame::DestroyEverything();
        http.stop();
        thread.join();
    }
};
}

TEST_F(Push, CreatesAndDeletesAMessageWithoutLoggingItsToken) {
    const TemporaryFolder own;
    const auto file = own.path / "settings.json";
    std::ofstream(file) << Json{
        {"signingKey", "k"}, {"regions", {{{"region", "Europe"}, {"gameServer", address}}}}, {"services", {{"push", address}}}};
    ASSERT_TRUE(ServerSettings::Load(file));
    GameData::pushwooshAppCode = "APP";
    GameData::pushwooshApiToken = "t0ken";
    const auto manager = SceneObject::Create("Push")->Add<PushwooshRequestManager>();

    manager->Run(manager->CreateMessage({{{"content", "Fuel"}}}));
    ASSERT_TRUE(Await([] { return Preferences::GetText("prevPushwooshResponse") == R"({"Messages":["M1"]})"; }));
    manager->Run(manager->DeleteMessageApiRequest("M1"));
    ASSERT_TRUE(Await([&] { return log.Has(Log::Level::Info, "pushwoosh deleting message, error"); }));

    std::lock_guard lock(mutex);
    EXPECT_EQ(asked, (std::vector<std::string>{
                         R"(/json/1.3/createMessage {"request":{"application":"APP","auth":"t0ken","notifications":[{"content":"Fuel"}]}})",
                         R"(/json/1.3/deleteMessage {"request":{"auth":"t0ken","message":"M1"}})"}));
    for (const auto& line : log.Lines()) EXPECT_EQ(line.text.find("t0ken"), line.text.npos) << line.text;
}
