#include "engine/device/Preferences.h"
#include "engine/device/UnexpectedErrors.h"
#include "engine/objects/SceneObject.h"
#include "game/link/profile/ProfileSaving.h"
#include "tests/game/link/TestServer.h"

namespace {
// Saves the profile, and records which saves were answered.
struct Saver : Component {
    std::string heard;
    std::function<void()> then = [] {};

    void First(const Http::Response&, bool success) { Hear("first", success); }
    void Second(const Http::Response&, bool success) { Hear("second", success); }
    void Third(const Http::Response&, bool success) { Hear("third", success); }
    void Hear(const char* who, bool success) {
        heard += std::string(who) + (success ? "+ " : "- ");
        std::exchange(then, [] {})();
    }
};

struct Saving : TestServer {
    Ref<Saver> saver = SceneObject::Create("Saver")->Add<Saver>();
    Saving() { answers["/player/save"] = {R"({"status": 1})"}; }
    bool Hears(const std::string& text) {
        return Await([&] { return saver->heard == text; });
    }
    size_t Saves() const {
        const auto bodies = Bodies();
        return std::ranges::count_if(bodies, [](const std::string& body) { return body.starts_with("data="); });
    }
};
}

TEST_F(Saving, AnswersAllWhoAskMeanwhileAtOnce) {
    ProfileInfo::gold = 1;
    ProfileInfo::SaveToServer({saver, &Saver::First});
    ProfileInfo::SaveToServer({saver, &Saver::Second});
    ProfileInfo::gold = 2;
    ProfileInfo::SaveToServer();
    ProfileInfo::SaveToServer({saver, &Saver::Third});
    ASSERT_TRUE(Hears("first+ second+ third+ ")) << saver->heard;
    EXPECT_EQ(Saves(), 2u);
    EXPECT_TRUE(Field(0, "data").starts_with(R"({"Gold":1,"Silver":)"));
    EXPECT_TRUE(Field(1, "data").starts_with(R"({"Gold":2,"Silver":)"));
    EXPECT_EQ(Field(0, "lastTimestamp"), "0");
    EXPECT_EQ(Field(1, "lastTimestamp"), Field(0, "timestamp"));
    EXPECT_GT(std::stoll(Field(1, "timestamp")), std::stoll(Field(0, "timestamp"))) << "within the same second";
}

TEST_F(Saving, GoesOnWhateverACallbackDoes) {
    // The callback saves again, which is another save with an answer of its own.
    saver->then = [&] { ProfileInfo::SaveToServer({saver, &Saver::Third}); };
    ProfileInfo::SaveToServer({saver, &Saver::First});
    ASSERT_TRUE(Hears("first+ third+ ")) << saver->heard;
    EXPECT_EQ(Saves(), 2u);

    saver->then = [] { throw std::runtime_error("lost the thread"); };
    ProfileInfo::SaveToServer({saver, &Saver::First});
    ProfileInfo::SaveToServer({saver, &Saver::Second});
    ASSERT_TRUE(Hears("first+ third+ first+ second+ ")) << saver->heard;
    EXPECT_TRUE(log.Has(Log::Level::Error, "lost the thread"));
}

TEST_F(Saving, ReportsFailures) {
    answers["/player/save"] = {"{}", 500};
    ProfileInfo::SaveToServer({saver, &Saver::First});
    ASSERT_TRUE(Hears("first- "));
    ASSERT_TRUE(Await([&] { return Bodies().size() == 2; }));
    EXPECT_TRUE(Bodies().at(1).starts_with("location=profile&action=savingFailed&timestamp="));
    EXPECT_EQ(Field(1, "clientData"), Field(0, "data"));
    Log::MayTell({"/player/log failed! Error: 404"});

    // A copy that can't be used is a failure too.
    ProfileInfo::lastProfileSaveTimestamp = 5;
    answers["/player/save"] = {R"({"status": 1, "profile": {"data": {}, "timestamp": 9}})"};
    ProfileInfo::SaveToServer({saver, &Saver::Second});
    ASSERT_TRUE(Hears("first- second- "));
    EXPECT_EQ(ProfileInfo::lastProfileSaveTimestamp, 5);
    for (const char* error : {"Can't get 'data', 'timestamp' or 'playerId'", "Can't load profile!"})
        EXPECT_TRUE(log.Has(Log::Level::Error, error)) << error;
}

TEST_F(Saving, KeepsWhatWasBoughtAndSetWhileAnOlderCopyWasOnItsWay) {
    // The answer to a save brings the profile as another device has saved it meanwhile.
    const auto copyWith = [](int gold, double seconds) {
        const Json data = {{"Gold", gold},    {"Silver", 0},      {"NickName", "Ann"},
                           {"Experience", 0}, {"Fuel", 1},        {"MaxFuel", 10},
                           {"LastVisit", 5},  {"CurrentTank", 1}, {"Tanks", {{"1", Json::object()}}},
                           {"EULA", true}};
        const Json copy = {{"data", data}, {"timestamp", 9}, {"playerId", ProfileInfo::profileId}};
        return Answer{.body = Json{{"status", 1}, {"profile", copy}}.dump(), .seconds = seconds};
    };
    answers["/player/save"] = copyWith(100, 0.3);
    ProfileInfo::SaveToServer({saver, &Saver::First});
    ASSERT_TRUE(Await([&] { return Saves() == 1; }));
    answers["/player/save"] = copyWith(40, 0);
    ProfileInfo::isInvert = true;
    AskFor({R"({"status": 1, "profileChanges": {"Gold": 40}})"});
    ASSERT_TRUE(Hears("first+ "));
    EXPECT_EQ(ProfileInfo::gold, 40);
    EXPECT_TRUE(ProfileInfo::isInvert);

    // The next save is answered by another device's copy, too, which still lacks the new setting.
    ProfileInfo::SaveToServer({saver, &Saver::Second});
    ASSERT_TRUE(Hears("first+ second+ "));
    EXPECT_TRUE(ProfileInfo::isInvert);
}

TEST_F(Saving, EachRegionKnowsTheDeviceByItsOwnId) {
    ProfileInfo::AppGuid("european");
    Http::Manager::Region(WorldRegion::Asia);
    EXPECT_TRUE(log.Has(Log::Level::Error, "Cant get server with region Asia"));
    EXPECT_FALSE(Preferences::Has(ProfileInfo::DeviceGuidKey()));
    ProfileInfo::AppGuid("asian");
    Http::Manager::Region(WorldRegion::Europe);
    const auto loading = ProfileInfo::Load();
    EXPECT_TRUE(loading.Running());
    ASSERT_TRUE(Await([&] { return !loading.Running(); }));
    EXPECT_EQ(ProfileInfo::AppGuid(), "european");
    EXPECT_EQ(ProfileInfo::silver, 5000) << "a new player's, for this server knows no profile";
}

TEST_F(Saving, EachHostKnowsTheDeviceByItsOwnId) {
    const auto idAt = [](const char* host) {
        UseServer("http://host", /*signingKey=*/host);  // hosts are told apart by this key, not by their address
        ProfileInfo::appGUID.clear();
        const auto loading = ProfileInfo::Load();
        EXPECT_TRUE(Await([&] { return !loading.Running(); }));
        return ProfileInfo::AppGuid();
    };
    Preferences::SetText("GUID_Europe", "second's");  // older games have one id for all hosts, here the last host's
    EXPECT_EQ(idAt("first"), "second's");
    ProfileInfo::AppGuid("first's");  // this host's server didn't know that id, and gave a new one
    EXPECT_EQ(idAt("second"), "second's");
    EXPECT_EQ(idAt("third"), "");
    EXPECT_EQ(idAt("first"), "first's");
    EXPECT_EQ(Preferences::GetText("GUID_Europe"), "second's");
}
