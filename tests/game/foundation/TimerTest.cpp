#include <gtest/gtest.h>

#include "engine/device/Log.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/time/Allowance.h"
#include "game/foundation/time/Clock.h"
#include "game/link/texts/ClockTexts.h"
#include "game/options/BravikTimer.h"
#include "game/options/GameData.h"
#include "game/options/MiscToolsNumbers.h"
#include "game/spare/SpareMiscTools.h"
#include "tests/game/link/Texts.h"

namespace {
constexpr long long start = 2'000'000'000;  // Unix time in seconds

// The game server's clock, set by hand.
namespace ClockOfTest {
void Set(double unixSecond) {
    GameData::instance->currentTimeStamp = unixSecond - GameData::TIME_BUGFIX_1970_SECONDS;
}
bool Receive(DateTime time) {
    GameData::SetServerTime(time, Now::realTime);
    return GameData::InitTime();
}
}

struct Sleeper : Component {
    std::string heard;
    void A() { heard += "a"; }
    void B() { heard += "b"; }
    void Tick() { heard += "."; }
    void Fail() {
        heard += "f";
        throw std::runtime_error("overslept");
    }
};

struct Timers : testing::Test {
    Timers() { ClockOfTest::Set(start); }
    ~Timers() override { Frame::DestroyEverything(); }
    Log::Record log;
    Ref<GameData::GameData> data = SceneObject::Create("GameData")->Add<GameData::GameData>();
    Ref<Sleeper> sleeper = SceneObject::Create("Sleeper")->Add<Sleeper>();

    std::string AfterSeconds(int seconds) {
        for (int i = 0; i < seconds * 10 + 1; ++i) StepFrame(0.1);
        return std::exchange(sleeper->heard, "");
    }
};
}

TEST_F(Timers, RingInTheirOrderLateOnesToo) {
    StepFrame();
    BravikTimer::Subscribe(start, {sleeper, &Sleeper::A});
    EXPECT_TRUE(log.Has(Log::Level::Error, "Can't Subscribe on passed time 2000000000!"));

    BravikTimer::Subscribe(start + 5, {sleeper, &Sleeper::B});
    BravikTimer::Subscribe(start + 3, {sleeper, &Sleeper::Fail});
    BravikTimer::Subscribe(start + 3, {sleeper, &Sleeper::A});
    BravikTimer::Subscribe(start + 3, {sleeper, &Sleeper::A});
    EXPECT_TRUE(log.Has(Log::Level::Warning, "Ignore second subscribe"));
    BravikTimer::Subscribe(start + 300, {sleeper, &Sleeper::A});
    constexpr long long from1971 = 31'536'000;  // seconds: the game server's stamps count from there
    BravikTimer::Subscribe(start + 4 - from1971, {sleeper, &Sleeper::A}, /*timeToRingIsServerBuggedTime=*/true);
    BravikTimer::Subscribe(start + 6, {sleeper, &Sleeper::Fail});
    BravikTimer::Unsubscribe(start + 6, {sleeper, &Sleeper::Fail});
    EXPECT_EQ(AfterSeconds(1), "");

    // A handler that fails doesn't hold up the others, and isn't called again.
    ClockOfTest::Set(start + 200);
    EXPECT_EQ(AfterSeconds(1), "faab");
    EXPECT_TRUE(log.Has(Log::Level::Error, "overslept"));
    EXPECT_EQ(AfterSeconds(1), "");
    BravikTimer::Unsubscribe({sleeper, &Sleeper::A});
    ClockOfTest::Set(start + 400);
    EXPECT_EQ(AfterSeconds(1), "");

    Dispatcher::Subscribe(EventId::TimerTick, sleeper, &Sleeper::Tick);
    EXPECT_EQ(AfterSeconds(3), "...");
}

// Objects don't unsubscribe before they are destroyed, and the next one may have the same address.
TEST_F(Timers, RingForAnObjectAtTheAddressOfADestroyedOne) {
    struct Bell : Tracked {
        bool hasRung = false;
        void Ring() { hasRung = true; }
    };
    std::optional<Bell> bell;
    for (int i = 0; i < 2; ++i) BravikTimer::Subscribe(start + 1, {&bell.emplace(), &Bell::Ring});
    ClockOfTest::Set(start + 1);
    AfterSeconds(1);
    EXPECT_TRUE(bell->hasRung);
}

TEST_F(Timers, FollowTheServersClock) {
    const DateTime now = std::chrono::floor<std::chrono::seconds>(std::chrono::system_clock::now());
    EXPECT_FALSE(ClockOfTest::Receive(now - std::chrono::days(800))) << "it is years behind the device's";
    EXPECT_TRUE(GameData::timeGettingError);
    EXPECT_TRUE(ClockOfTest::Receive(now));
    EXPECT_FALSE(GameData::timeGettingError);
    EXPECT_EQ(GameData::CorrectedDateTime(), now);
    EXPECT_EQ(MiscTools::ConvertToUnixTimestamp(now), GameData::CurrentTimeStamp());

    StepFrame(2.5);
    EXPECT_EQ(GameData::CorrectedDateTime(), now);  // it moves with each tick, by whole seconds
    GameData::GameTimerTick();
    EXPECT_EQ(GameData::CorrectedDateTime(), now + std::chrono::seconds(2));

    const float before = data->GetCorrectedTime();
    StepFrame(60);  // the device was asleep
    EXPECT_GE(data->GetCorrectedTime(), before + 59.9f);

    // The loading scene brings another GameData each time, which removes itself.
    SceneObject::Create("GameData")->Add<GameData::GameData>();
    StepFrame();
    EXPECT_EQ(GameData::instance, data);
    const double stamp = GameData::CurrentTimeStamp();  // the clock goes on without any GameData
    data->object.Destroy();
    StepFrame(1);
    EXPECT_NEAR(GameData::CurrentTimeStamp(), stamp, 1.1);
}

TEST(Clock, TellsDurationsInTwoUnits) {
    UseKeysAsTexts({"TimeDays", "TimeHours", "TimeMinutes", "TimeSeconds"});
    const std::pair<long long, const char*> cases[] = {{90061, "1TimeDays 1TimeHours"},
                                                       {3661, "1TimeHours 1TimeMinutes"},
                                                       {61, "1TimeMinutes 1TimeSeconds"},
                                                       {59, "0TimeMinutes 59TimeSeconds"}};
    for (auto& [seconds, text] : cases) EXPECT_EQ(Clock::GetTimerString(seconds), text);
    EXPECT_EQ(Clock::GetTimerString(86400, Clock::WithoutZeros), "1 TimeDays");  // this form has a blank before the unit
    EXPECT_EQ(Clock::DateTimeToUnixTimeStamp(DateTime(std::chrono::milliseconds(1900))), 1);
    EXPECT_EQ(Clock::DateTimeToUnixTimeStamp(DateTime(std::chrono::milliseconds(-100))), -1);
}

TEST(Clock, CountsDaysAsTheLanguageDoes) {
    const auto expect = [](const std::string& forms, std::initializer_list<std::pair<int, const char*>> cases) {
        Localizer::Read("lblRentDays=" + forms + "\n", "Test");
        for (auto& [days, text] : cases) EXPECT_EQ(Clock::GetRentString(days * 86400), text);
    };
    expect("%%0 day|%%0 days", {{1, "1 day"}, {2, "2 days"}, {21, "21 days"}});
    expect("%%0 a|%%0 b|%%0 c", {{1, "1 a"}, {3, "3 b"}, {7, "7 c"}, {11, "11 c"}, {21, "21 a"}, {30, "30 c"}});
    expect("%%0T", {{7, "7T"}});
}

TEST_F(Timers, AnAllowanceComesBackAndALongFrameCountsAsTheTimeThatItTook) {
    constexpr Allowance::Pace pace{.atOnce = 3, .perSecond = 1};
    Allowance shots;
    const auto left = [&] {
        int taken = 0;
        while (shots.Take(pace)) ++taken;
        return taken;
    };
    StepFrame(0.1);
    EXPECT_EQ(left(), 3);
    EXPECT_FALSE(shots.Take(pace, NAN));
    for (int i = 0; i < 21; ++i) StepFrame(0.1);
    EXPECT_FALSE(shots.Take(pace, 2.5));
    EXPECT_EQ(left(), 2);
    StepFrame(10);
    EXPECT_EQ(left(), 3 + 10) << "what came during the long frame arrives together";
}
