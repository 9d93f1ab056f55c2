#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Log.h"
#include "engine/device/Preferences.h"
#include "engine/device/ServerSettings.h"
#include "harness/TemporaryFolder.h"

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <unistd.h>

#include <csignal>

namespace {
struct DeviceTest : testing::Test {
    const TemporaryFolder own;
    const std::filesystem::path& folder = own.path;
    Log::Record log;
};
}

TEST_F(DeviceTest, PreferencesOutlastTheProgramAndKeepTheirKind) {
    Preferences::Open(folder / "preferences.json");
    Preferences::SetInt("count", 3);
    Preferences::SetFloat("share", 0.07f);
    Preferences::SetText("name", "J\u00fcrgen \xff");  // invalid UTF-8 must not spoil the file
    Preferences::SetInt("gone", 1);
    Preferences::Delete("gone");
    ASSERT_TRUE(Preferences::Flush());

    Preferences::Open(folder / "preferences.json");
    EXPECT_EQ(Preferences::GetInt("count"), 3);
    EXPECT_EQ(Preferences::GetFloat("count"), 3);
    EXPECT_EQ(Preferences::GetFloat("share"), 0.07f);
    EXPECT_TRUE(Preferences::GetText("name").starts_with("J\u00fcrgen"));
    EXPECT_EQ(Preferences::GetInt("name", 7), 7);
    EXPECT_FALSE(Preferences::Has("gone"));
}

TEST_F(DeviceTest, DamagedPreferencesAreKeptAsideAndDefaultsApply) {
    ASSERT_EQ(Files::Write(folder / "preferences.json", "{\"count\": 3"), "");
    Preferences::Open(folder / "preferences.json");
    EXPECT_EQ(Preferences::GetInt("count", 5), 5);
    EXPECT_TRUE(log.Has(Log::Level::Error, "preferences.json"));
    EXPECT_EQ(Files::Read(folder / "preferences.json.damaged"), "{\"count\": 3");
}

TEST_F(DeviceTest, EitherCopyOfThePreferencesMayBeDamaged) {
    Preferences::Open(folder / "preferences.json");
    Preferences::SetText("device", "1234");
    ASSERT_TRUE(Preferences::Flush());
    for (const char* damaged : {"preferences.json", "preferences.json.spare", "preferences.json"}) {
        ASSERT_EQ(Files::Write(folder / damaged, "{\"dev"), "");
        Preferences::Open(folder / "preferences.json");
        EXPECT_EQ(Preferences::GetText("device"), "1234") << damaged;
        Preferences::Flush();
    }
    EXPECT_TRUE(log.Has(Log::Level::Error, "damaged preferences; kept as"));

    std::filesystem::remove(folder / "preferences.json");
    std::filesystem::create_directory(folder / "preferences.json");  // can be opened but not read, like a file with a bad block
    Preferences::Open(folder / "preferences.json");
    EXPECT_EQ(Preferences::GetText("device"), "1234");
    EXPECT_TRUE(log.Has(Log::Level::Error, "Preferences not stored"));  // a folder can't be replaced, a file can
}

TEST_F(DeviceTest, AFullDiskIsReportedAndLeavesTheOldFile) {
    Preferences::Open(folder / "preferences.json");
    Preferences::SetText("cache", "old");
    ASSERT_TRUE(Preferences::Flush());

    // From here on, no file may grow beyond 100 bytes, so writing more fails as on a full disk. The signal would end the test if
    // it weren't ignored.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit limit;
    getrlimit(RLIMIT_FSIZE, &limit);
    const rlimit full{100, limit.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    Preferences::SetText("cache", std::string(1000, 'x'));
    std::string failure;
    const bool stored = Preferences::Flush(&failure);
    setrlimit(RLIMIT_FSIZE, &limit);

    EXPECT_FALSE(stored);
    EXPECT_NE(failure, "");
    EXPECT_TRUE(log.Has(Log::Level::Error, "Preferences not stored"));
    EXPECT_EQ(Preferences::GetText("cache").size(), 1000u);
    Preferences::Open(folder / "preferences.json");
    EXPECT_EQ(Preferences::GetText("cache"), "old");
}

TEST_F(DeviceTest, ServerSettingsAreReadAndTheirKeysNeverLogged) {
    ASSERT_EQ(Files::Write(folder / "good.json", R"({"signingKey": "s3cret", "regions": [
        {"region": "Europe", "gameServer": "http://127.0.0.1:1", "roomServer": "127.0.0.1:2", "roomKey": "r00m"}],
        "links": {"terms": "https://terms"}})"),
              "");
    ASSERT_EQ(Files::Write(folder / "bad.json", R"({"signingKey": "s3cret" "regions"})"), "");
    ASSERT_TRUE(ServerSettings::Load(folder / "good.json"));
    EXPECT_FALSE(ServerSettings::Load(folder / "bad.json"));
    EXPECT_TRUE(log.Has(Log::Level::Error, "bad.json"));

    ASSERT_NE(ServerSettings::Current().Find("Europe"), nullptr);
    EXPECT_EQ(ServerSettings::Current().Find("Europe")->roomServer, "127.0.0.1:2");
    EXPECT_EQ(ServerSettings::Current().Find("Asia"), nullptr);
    EXPECT_EQ(ServerSettings::Current().links.at("terms"), "https://terms");

    Log::Info("key s3cret, room r00m, ^CFF0000FFred");  // the last is a text's colour code, not a key
    EXPECT_TRUE(log.Has(Log::Level::Info, "key ***, room ***, ^CFF0000FFred"));
    EXPECT_FALSE(log.Has(Log::Level::Error, "s3cret"));
}

TEST(CultureTest, WritesNumbersAsItsRegionDoes) {
    const struct {
        const char *language, *country;
        double value;
        int decimals;
        const char* text;
    } cases[] = {
        {"en", "US", 1234567, 0, "1,234,567"},
        {"en", "US", -1234.5, 2, "-1,234.50"},
        {"ru", "RU", 1234567, 0, "1\u00a0234\u00a0567"},
        {"de", "DE", 999.995, 1, "1.000,0"},
        {"de", "CH", 12345, 0, "12\u2019345"},
        {"hi", "IN", 1234567, 0, "12,34,567"},
        {"xx", "", 1000, 0, "1,000"},
        {"en", "US", -0.2, 0, "0"},
        {"en", "US", 999, 0, "999"},
    };
    for (const auto& each : cases) EXPECT_EQ(Culture::Of(each.language, each.country).Number(each.value, each.decimals), each.text);
}

// xdg-open gets the address as one argument, whatever characters are in it.
TEST_F(DeviceTest, OpensOnlyLinksToTheWebTheStoresAndMail) {
    ASSERT_EQ(Files::Write(folder / "xdg-open",
                           "#!/bin/sh\nprintf '%s|' \"$#\" \"$1\" > \"$(dirname \"$0\")/opened.new\"\n"
                           "mv \"$(dirname \"$0\")/opened.new\" \"$(dirname \"$0\")/opened\"\n"),
              "");
    std::filesystem::permissions(folder / "xdg-open", std::filesystem::perms::owner_all);
    setenv("PATH", (folder.string() + ":" + getenv("PATH")).c_str(), 1);

    const std::string address = "https://example.com/a?token=t&x=$(touch${IFS}hacked);`id`'\"";
    EXPECT_TRUE(Device::OpenLink(address));
    for (int i = 0; i < 500 && !Files::Read(folder / "opened"); ++i) usleep(10000);
    EXPECT_EQ(Files::Read(folder / "opened"), "1|" + address + "|");
    EXPECT_FALSE(log.Has(Log::Level::Info, "token=t"));

    Device::OnlyLogLinks();
    for (const char* link : {"HTTP://example.com", "market://details?id=a.b", "mailto:crew@example.com"})
        EXPECT_TRUE(Device::OpenLink(link)) << link;
    for (const char* link : {"", "https://", "file:///etc/passwd", "--help", "javascript:alert(1)", "http://a b", "http://a\nb"})
        EXPECT_FALSE(Device::OpenLink(link)) << link;
}

TEST(DeviceFactsTest, ComeFromTheLocaleAndTheSystem) {
    setenv("LANG", "uk_UA.UTF-8", 1);
    unsetenv("LANGUAGE");
    EXPECT_EQ(Device::CurrentLocale().threeLetter, "ukr");
    EXPECT_EQ(Device::CurrentLocale().languageName, "Ukrainian");
    EXPECT_EQ(Device::CurrentCulture().name, "uk-UA");

    const Device::Facts facts = Device::SystemFacts();
    EXPECT_GT(facts.processorCount, 0);
    EXPECT_GT(facts.memoryMB, 0);
    EXPECT_NE(facts.operatingSystem, "");
    Device::ScreenDpi(0);  // what a screen reports that doesn't know its size
    EXPECT_GT(Device::ScreenDpi(), 0);
}
