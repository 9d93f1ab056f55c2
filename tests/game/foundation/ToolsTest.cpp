#include <gtest/gtest.h>

#include <numeric>

#include "engine/device/Preferences.h"
#include "engine/device/UnexpectedErrors.h"
#include "engine/objects/Frame.h"
#include "engine/widgets/BoxCollider2D.h"
#include "game/foundation/time/TasksSheduler.h"
#include "game/foundation/tools/ComponentSingleton.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/DecimalExtensions.h"
#include "game/foundation/tools/EnumExtensions.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/foundation/tools/OrderedLinkedList.h"
#include "game/foundation/tools/SceneObjectExtensions.h"
#include "game/foundation/tools/TransformExtensions.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/requests/CacheManager.h"
#include "game/options/Game.h"
#include "game/spare/SpareSceneObjectExtensions.h"
#include "game/spare/SpareTransformExtensions.h"

// An exact half is rounded down. Without `alwaysDown`, values below 0 are rounded up. With it, a multiple of an even step loses one step.
TEST(Tools, RoundToSteps) {
    struct {
        int value, step;
        bool alwaysDown;
        int expected;
    } const cases[] = {{15, 10, false, 10}, {16, 10, false, 20}, {14, 5, false, 15}, {20, 10, true, 10},   {21, 10, true, 20},
                       {19, 10, true, 10},  {10, 5, true, 10},   {9, 5, true, 5},    {-14, 5, false, -10}, {7, 0, false, 0}};
    for (auto& c : cases) EXPECT_EQ(MiscTools::Round(c.value, c.step, c.alwaysDown), c.expected) << c.value << " by " << c.step;
}

TEST(Tools, DrawByWeight) {
    const int middle[] = {0, 5, 0}, none[] = {0, 0}, both[] = {3, 0, 3};
    const std::string names[] = {"a", "b"};
    int firsts = 0;
    for (int i = 0; i < 1000; ++i) {
        EXPECT_EQ(MiscTools::GetRandomIndex(middle), 1);
        const int drawn = MiscTools::GetRandomIndex(both);
        EXPECT_NE(drawn, 1);
        firsts += drawn == 0;
    }
    EXPECT_NEAR(firsts, 500, 100);
    // If all weights are 0, the drawn index is the first one, but the drawn value the last.
    EXPECT_EQ(MiscTools::GetRandomIndex(none), 0);
    EXPECT_EQ(MiscTools::GetRandomFromSeveral<std::string>(none, names, 2), (std::vector<std::string>{"b", "b"}));
    // Without weights, or if the drawn weight has no value, the result is empty.
    EXPECT_EQ(MiscTools::GetRandomFromSeveral<std::string>({}, names), std::vector<std::string>{""});
    EXPECT_EQ(MiscTools::GetRandomFromSeveral<std::string>(std::vector{0, 0, 1}, names), std::vector<std::string>{""});

    std::vector<int> list(50), sorted(50);
    std::iota(list.begin(), list.end(), 0);
    sorted = list;
    MiscTools::Shuffle(list);
    EXPECT_NE(list, sorted);
    std::sort(list.begin(), list.end());
    EXPECT_EQ(list, sorted);
}

TEST(Tools, WriteTexts) {
    EXPECT_EQ(Format("{0:D2}_{1} {{{0}}}", 7, "DV"), "07_DV {7}");
    EXPECT_EQ(Format("{0:00}", 123), "123");
    EXPECT_EQ(Format("{0} {1} {2}", 1.5, true, 1.f / 3), "1.5 True 0.33333334");
    for (const char* wrong : {"{1}", "{", "}", "{x}", "{0:F2}", "{-1}"}) EXPECT_THROW(Format(wrong, 1), std::invalid_argument) << wrong;

    EXPECT_EQ(HelpTools::ToSprite2dColorFormatString({1, 0.8f, 0, 1}), "^CFFCC00FF");
    EXPECT_EQ(HelpTools::ToSprite2dColorFormatString({0.5f, 0, 1, 1}, "#"), "#7F00FFFF");
    EXPECT_EQ(HelpTools::MakeFirstLetterBigAndSmallAnother("hELLO wORLD"), "Hello world");
    EXPECT_EQ(HelpTools::GameBundle("minimap"), "drovane/minimap");  // this program is Drovane
    const std::pair<const char*, const char*> names[] = {{"HTMLPage", "HTML Page"},
                                                         {"BuyVIPStatus", "Buy VIP Status"},
                                                         {"10Kills", "10 Kills"},
                                                         {"Gold_2", "Gold _2"},
                                                         {"vehicle", "vehicle"}};
    for (auto& [name, friendly] : names) EXPECT_EQ(EnumExtensions::ToFriendlyString(name), friendly);
    EXPECT_EQ(EnumExtensions::FlagNames(1 | 4, EnumEntries(Game{})), "Drovane, Nortage");
    EXPECT_EQ(EnumExtensions::ToFriendlyString(Game::Drovane | Game::AmazonBuild), "Drovane Amazon");
    EXPECT_EQ(EnumExtensions::ToFriendlyString(static_cast<Game>(-1)), "-1");  // it has bits that no edition has
    EXPECT_EQ(DecimalExtensions::FormatCurrency(12.5, "xyz"), "12.50 XYZ");
    EXPECT_EQ(DecimalExtensions::FormatCurrency(1234.5, "cad"), "$1,234.50");
    EXPECT_EQ(DecimalExtensions::FormatCurrency(-1234567, "inr"), "-₹12,34,567.00");
    EXPECT_EQ(DecimalExtensions::FormatCurrency(25000, "xof"), "25\u00a0000 F CFA");
}

TEST(Tools, ShapeControls) {
    // A sensitivity of 0 gives the value's cube, 0.5 the value itself.
    EXPECT_FLOAT_EQ(HelpTools::ApplySensitivity(-0.5f, 0), -0.125f);
    EXPECT_FLOAT_EQ(HelpTools::ApplySensitivity(0.7f, 0.5f), 0.7f);
    EXPECT_EQ(HelpTools::ApplySensitivity(0, 1), 0);
    // These are fast, but a few percent off the true 2 and 0.794.
    EXPECT_NEAR(HelpTools::PowerA(8, 1 / 3.), 1.961, 0.001);
    EXPECT_NEAR(HelpTools::PowerA(0.5, 1 / 3.), 0.814, 0.001);
    EXPECT_EQ(HelpTools::ClampAngle(350, -30, 30), 350);  // the same as -10, so it stays
    EXPECT_EQ(HelpTools::ClampAngle(40, -30, 30), 30);
    EXPECT_EQ(HelpTools::ClampAngle(300, -30, 30), -30);
    EXPECT_FALSE(HelpTools::Approximately(0., 0.000001));  // the tolerance itself is too much
}

// If a text's placeholders can't all be filled, it is logged unchanged, followed by its values. DT1 logs nothing.
TEST(Tools, LogByChannel) {
    Log::Record log;
    DT::LogError("x {0}", 5);
    DT::LogWarning("{ stays");
    DT::Log("{0} and {1}", 1);
    DT1::Log("silent");
    DT3::LogColored("hi", "red");
    EXPECT_TRUE(log.Has(Log::Level::Error, "x 5"));
    EXPECT_TRUE(log.Has(Log::Level::Warning, "{ stays"));
    EXPECT_TRUE(log.Has(Log::Level::Info, "{0} and {1} 1"));
    EXPECT_FALSE(log.Has(Log::Level::Info, "silent"));
    EXPECT_TRUE(log.Has(Log::Level::Info, "<color=red>hi</color>"));
}

TEST(Tools, KeepSomeDataForSomeHours) {
    Log::Record log;
    CacheManager::Add("faces/7", "picture");
    CacheManager::Add("faces/8", "stale", 0);  // for 0 hours
    CacheManager::Add("faces/7", "another");
    EXPECT_TRUE(log.Has(Log::Level::Error, "holds 'faces/7' already"));
    CacheManager::ClearOutdatedCache();
    EXPECT_TRUE(CacheManager::Check("faces/7"));
    EXPECT_EQ(CacheManager::Get("faces/7"), "picture");
    EXPECT_FALSE(CacheManager::Check("faces/8"));
    EXPECT_FALSE(CacheManager::Get("faces/8"));
    for (const char* damaged : {"cGlj?", "===="}) {
        Preferences::SetText("faces/7", damaged);
        EXPECT_FALSE(CacheManager::Get("faces/7")) << damaged;
    }
}

TEST(Tools, OrderLists) {
    MiscTools::OrderedLinkedList<int> list;
    for (int i : {3, 1, 2, 1}) list.Add(i);
    EXPECT_EQ(std::vector<int>(list.begin(), list.end()), (std::vector<int>{1, 1, 2, 3}));
}

namespace {
struct Job : Sheduler::Task {
    std::string& done;
    char name;
    int frames;
    Job(std::string& done, char name, int frames) : done(done), name(name), frames(frames) {}
    Routine Run() override {
        done += name;
        for (int i = 0; i < frames; ++i) co_await NextFrame;
        if (name == 'x') throw std::runtime_error("job failed");
        done += char(std::toupper(name));
    }
};

struct Lone : ComponentSingleton<Lone> {
    int inits = 0;
    void Init() override { ++inits; }
};
}

struct Scene : testing::Test {
    ~Scene() override { Frame::DestroyEverything(); }
};

TEST_F(Scene, JobsRunInOrderAndOnlySoManyAtOnce) {
    std::string done;
    const auto scheduler = Sheduler::TasksSheduler::Create(SceneObject::Create("Jobs"));
    scheduler->maxParallelTasks = 2;
    for (auto [name, frames] : {std::pair('a', 3), std::pair('x', 1), std::pair('c', 1)})
        scheduler->Shedule(std::make_shared<Job>(done, name, frames));
    EXPECT_EQ(done, "ax");
    for (int i = 0; i < 10; ++i) StepFrame();
    EXPECT_EQ(done, "axcCA");  // the one that failed made room for the next
    Log::MayTell({"job failed"});
}

TEST_F(Scene, SingletonsAreFoundOrMade) {
    const auto made = Lone::instance();
    EXPECT_EQ(made->inits, 1);
    EXPECT_EQ(made->object.name, "Temp Instance of Lone");
    EXPECT_EQ(Lone::instance(), made);
}

TEST_F(Scene, ObjectsAreFoundBelowAndAbove) {
    const auto root = SceneObject::Create("Root"), panel = SceneObject::Create("Panel", root),
               button = SceneObject::Create("Button", panel);
    panel->Active(false);
    EXPECT_EQ(TransformExtensions::FindInHierarchy(root, "Button"), button);
    EXPECT_EQ(TransformExtensions::FindInHierarchy(root, "Panel/Button"), button);
    EXPECT_FALSE(TransformExtensions::FindInHierarchy(root, "Root"));
    EXPECT_EQ(TransformExtensions::FindChildsInHierarchy(root, "Root").size(), 1u);  // this one also looks at the root itself
    EXPECT_EQ(TransformExtensions::FindInParents(button, "Root"), root);
    root->pose.position = {1, 2, 3};
    TransformExtensions::SetY(button, 7);
    EXPECT_EQ(button->pose.position, (Vec3{0, 5, 0}));  // 7 in the world, on a root at 2
}

TEST(Tools, SortCopyAndRemoveInATree) {
    using namespace TransformExtensions;
    const auto root = SceneObject::Create("root");
    for (const char* name : {"b", "A", "c"}) SceneObject::Create(name, root)->Add<BoxCollider2D>();
    SceneObject::Create("inner", root->Child("A"))->Add<BoxCollider2D>();
    const auto order = [&] {
        std::string names;
        for (auto& child : root->Children()) names += child->name;
        return names;
    };
    SortRecursively(root, /*byFolding=*/true, /*ascending=*/false);
    EXPECT_EQ(order(), "Acb");  // A is first because it has an object below it
    SortRecursively(root, /*byFolding=*/false, /*ascending=*/false);
    EXPECT_EQ(order(), "cbA");
    // Upper and lower case are the same here: A is left out, with what is inside it.
    EXPECT_EQ(GetRecursiveElementsExceptChildrenOf<BoxCollider2D>(root, {"a"}).size(), 2u);

    AddToSortingOrderRecursively(root, 3);
    const auto copy = ComponentExtensions::CopyComponent(root, root->Child("A/inner")->Get<BoxCollider2D>());
    EXPECT_EQ(copy.As<BoxCollider2D>()->centre.z, 3);  // where a collider keeps its order
    EXPECT_TRUE(RemoveComponent<BoxCollider2D>(root));
    EXPECT_FALSE(RemoveComponent<BoxCollider2D>(root));
    Frame::DestroyEverything();
}
