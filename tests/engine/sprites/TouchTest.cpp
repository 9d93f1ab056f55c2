#include "engine/objects/Scenes.h"
#include "engine/sprites/Sprite.h"
#include "engine/widgets/ScrollableArea.h"
#include "engine/widgets/ToggleButton.h"
#include "engine/widgets/UpDownButton.h"
#include "tests/engine/sprites/InterfaceFixture.h"

struct TouchTest : InterfaceTest {};

TEST_F(TouchTest, TheTopmostItemAloneGetsATap) {
    const auto low = Item("Low", {500, 500}, {200, 200}), high = Item("High", {560, 500}, {200, 200});
    const std::string highTapped = "High:down High:up High:click High:release", lowTapped = "Low:down Low:up Low:click Low:release";
    EXPECT_EQ(Tap({550, 500}), highTapped);
    EXPECT_EQ(Tap({420, 500}), lowTapped);
    EXPECT_EQ(Tap({100, 100}), "");

    // Whatever is drawn higher is touched first, wherever it is in the scene.
    const auto label = Make("Face", {}, &low->object)->Add<TextMesh>();
    label->sortingOrder = 1;
    EXPECT_EQ(Tap({550, 500}), lowTapped);
    high->object.Get<BoxCollider2D>()->centre.z = 2;  // is added to its height
    EXPECT_EQ(Tap({550, 500}), highTapped);

    // A row on Low that is drawn higher doesn't raise the rest of Low.
    Item("Row", {-50, 0}, {40, 40}, &low->object)->object.Add<TextMesh>()->sortingOrder = 9;
    EXPECT_EQ(Tap({550, 500}), highTapped);

    // A disabled item lets the tap through.
    high->object.Get<BoxCollider2D>()->Enabled(false);
    EXPECT_EQ(Tap({550, 500}), lowTapped);
    low->Enabled(false);
    EXPECT_EQ(Tap({550, 500}), "");
}

TEST_F(TouchTest, ASecondClickDoesNotPressWhatHasTakenThePlaceOfTheFirst) {
    const auto ok = Item("OK", {500, 500}, {200, 200}), bank = Item("Bank", {500, 500}, {200, 200});
    bank->object.Active(false);
    ok->OnClick += {&*page, [&] { ok->object.Active(false), bank->object.Active(true); }};
    const std::string clicked = Tap({500, 500});
    Down({510, 500}), Up({510, 500});
    EXPECT_EQ(heard, clicked);
    EXPECT_FALSE(Widgets::FindItem("Bank")) << "nor does a script that taps by name find it so soon";
    Down({580, 500}), Up({580, 500});
    EXPECT_NE(heard, clicked) << "somewhere else";

    // `Tap` waits for a second first, so here the second click counts by itself.
    ok->object.Active(true);
    bank->object.Active(false);
    Tap({500, 500});
    EXPECT_EQ(Tap({500, 500}).substr(0, 5), "Bank:") << "later";
}

TEST_F(TouchTest, ASecondClickDoesNotPressAButtonThatMeansSomethingElse) {
    const auto buy = Item("Buy", {500, 500}, {200, 200});
    const std::string once = Tap({500, 500});
    const auto again = [&] {
        heard.clear();
        Down({500, 500}), Up({500, 500});
        return heard;
    };
    EXPECT_EQ(again(), once) << "it is as it was";
    Widgets::IgnoreSecondClick();
    EXPECT_EQ(again(), "");
    EXPECT_EQ(Tap({500, 500}), once) << "later";

    // A purchase switches its button off until the answer comes, however long that takes.
    buy->OnClick += {&*page, [&] { buy->Enabled(false); }};
    Tap({500, 500});
    StepFrame(1);
    Frame();
    buy->Enabled(true);
    EXPECT_EQ(again(), "");
    EXPECT_EQ(Tap({500, 500}), once) << "later";

    const auto box = Item("Box", {900, 500}, {200, 200})->object.Add<ToggleButton>();
    Down({900, 500}), Up({900, 500}), Down({900, 500}), Up({900, 500});
    EXPECT_TRUE(box->IsOn()) << "the second click would switch it off again";
}

TEST_F(TouchTest, ACameraInFrontGetsTheTouchesOfItsOwnObjects) {
    Item("Behind", {500, 500}, {200, 200});
    const auto splash = SceneObject::Create("Splash");
    splash->pose.position = {500, 500};
    const auto box = Item("Box", {}, {200, 200}, splash);
    const auto camera = SceneObject::Create("SplashCamera")->Add<InterfaceCamera>();
    camera->order = 5;
    camera->shows = splash;
    EXPECT_EQ(Tap({500, 500}).substr(0, 4), "Box:");
    camera->object.Active(false);  // nothing shows its objects now
    EXPECT_EQ(Tap({500, 500}).substr(0, 7), "Behind:");
}

// As on a tablet with a mouse: the mouse fires while a finger steers.
TEST_F(TouchTest, MouseAndFingerPressTwoThingsAtOnce) {
    Item("Stick", {300, 300}, {200, 200}), Item("Fire", {1600, 300}, {200, 200});
    using enum RawEvent::Kind;
    Finger(MouseDown, {1600, 300});
    Down({300, 300});
    Finger(MouseUp, {1600, 300});
    EXPECT_EQ(heard, "Fire:down Stick:down Fire:up Fire:click Fire:release");
    Finger(MouseDown, {1600, 300});
    EXPECT_TRUE(heard.ends_with("Fire:release Fire:down")) << heard;
}

TEST_F(TouchTest, APressedItemKeepsItsFinger) {
    const auto stick = Item("Stick", {300, 300}, {200, 200}), fire = Item("Fire", {1600, 300}, {200, 200});
    Down({300, 300}, 1);
    Down({1600, 300}, 2);
    Move({900, 700}, 1);
    EXPECT_TRUE(stick->IsPressed() && fire->IsPressed());
    EXPECT_NEAR(stick->TouchPoint().y, 700, 0.01);
    Up({900, 700}, 1);
    Up({1600, 300}, 2);
    EXPECT_EQ(heard, "Stick:down Fire:down Stick:up Stick:release Fire:up Fire:click Fire:release");

    heard.clear();
    Widgets::multiTouch = false;
    Down({300, 300}, 1);
    Down({1600, 300}, 2);
    EXPECT_EQ(heard, "Stick:down");
}

TEST_F(TouchTest, HandlersMayChangeAndDestroyAnything) {
    const auto item = Item("Item", {500, 500}, {200, 200});
    const auto button = item->object.Add<UpDownButton>();
    button->downObject = Make("Pressed", {}, &item->object);
    button->object.Active(false);
    button->object.Active(true);  // a button shows its state when it is enabled

    // If an item is hidden while it is pressed, the press ends without a click, and the item comes back unpressed.
    item->OnDown += {&*page, [=] { item->object.Active(false); }};
    EXPECT_EQ(Tap({500, 500}), "Item:down Item:up Item:release");
    item->object.Active(true);
    EXPECT_FALSE(button->downObject->Active());

    const auto other = Item("Other", {900, 500}, {200, 200});
    other->OnUp += {&*page, [this] { page->Destroy(); }};
    Tap({900, 500});
    EXPECT_FALSE(other);
    EXPECT_EQ(Tap({900, 500}), "");
}

struct ScrollTest : InterfaceTest {
    Ref<ScrollableArea> area;
    Ref<ClickableItem> row;
    int scrolls = 0;

    Ref<ScrollBar> bar = Make("Bar", {520, 900})->Add<ScrollBar>();

    ScrollTest() {
        const Scenes::WakingTogether together;
        const auto list = Make("List", {100, 900});
        area = list->Add<ScrollableArea>();
        area->size = {400, 300};
        area->contentContainer = Make("Content", {}, list);
        area->startLength = 900;
        area->scrollBar = bar;
        row = Item("Row", {200, -50}, {400, 100}, area->contentContainer);
        area->OnScroll += {&*page, [this] { ++scrolls; }};
    }
};

TEST_F(ScrollTest, ASwipeScrollsExactlyToTheEndsAndDoesNotClick) {
    bool swipedAtRelease = false;
    row->OnRelease += {&*page, [&] { swipedAtRelease = area->IsSwipeInProgress(); }};
    Down({300, 850});
    Move({300, 870});  // a finger may slip
    EXPECT_EQ(scrolls, 0);
    Move({300, 1000});
    EXPECT_GT(area->Value(), 0);
    EXPECT_LT(area->Value(), 1);
    EXPECT_GT(row->object.Position().y, 850);
    Move({300, 3000});
    EXPECT_EQ(area->Value(), 1);
    Move({300, 3100});
    EXPECT_EQ(scrolls, 3);  // also at the end
    Up({300, 3100});
    EXPECT_EQ(heard, "Row:down Row:up Row:release");
    EXPECT_TRUE(swipedAtRelease);
    EXPECT_FALSE(area->IsSwipeInProgress());

    EXPECT_EQ(Tap({300, 1050}), "");  // the row has left the window
    area->Value(0);
    EXPECT_EQ(Tap({300, 850}), "Row:down Row:up Row:click Row:release");
}

// A slow device plays several frames for each picture. The first of them gets all that the finger did since the last picture.
TEST_F(ScrollTest, AFlickedListRunsOnEquallyFarOnASlowDevice) {
    constexpr float hidden = 10000;
    area->ContentLength(hidden + area->size.y);
    // Returns how many units the list runs on after the finger has left it.
    const auto runsOn = [&](int framesInPicture, int framesOfRest = 0) {
        area->Value(0);
        Down({300, 700});
        for (int way = 0; way < 360; way += 20 * framesInPicture) {
            Move({300, 720.f + float(way)});
            for (int frame = 1; frame < framesInPicture; ++frame) Frame();
        }
        for (int frame = 0; frame < framesOfRest; ++frame) Frame();
        const float before = area->Value();
        Up({});  // the position at which it leaves doesn't count
        for (int frame = 0; frame < 200; ++frame) Frame();
        return hidden * (area->Value() - before);
    };
    const float usual = runsOn(1);
    EXPECT_GT(usual, 100);
    EXPECT_NEAR(runsOn(2), usual, 1);
    EXPECT_NEAR(runsOn(6), usual, 1);
    EXPECT_EQ(runsOn(1, /*framesOfRest=*/12), 0) << "the finger held it";
}

TEST_F(ScrollTest, OnlyWhatIsLongerThanTheWindowScrolls) {
    for (float length : {300.f, 0.f, -5.f}) {
        area->ContentLength(length);
        area->Value(0.5f);
        EXPECT_EQ(area->Value(), 0) << length;
        Down({300, 850}), Move({300, 1000}), Up({300, 850});
        EXPECT_EQ(scrolls, 0) << length;
    }
    area->ContentLength(301);  // a single unit is enough for a swipe
    Down({300, 700}), Move({300, 800}), Up({300, 800});
    EXPECT_EQ(scrolls, 1);
    EXPECT_EQ(area->Value(), 1);
    area->Value(NAN);
    EXPECT_EQ(area->Value(), 0);
}

TEST_F(ScrollTest, ASwipeOverAShadeScrollsTheListBeforeItButNoneBehindIt) {
    const auto swipe = [&] { Down({300, 700}), Move({300, 800}), Up({300, 800}); };
    Item("Shade", {300, 700}, {1000, 1000});
    swipe();
    EXPECT_EQ(scrolls, 0);
    area->object.Parent(Make("Window", {}));  // made later than the shade, and so in front of it
    swipe();
    EXPECT_EQ(scrolls, 1);
}

TEST_F(ScrollTest, TheScrollBarAndTheAreaFollowEachOther) {
    bar->length = 250;
    bar->thumb = Item("Thumb", {}, {50, 50}, &bar->object);
    area->Value(0.5f);
    EXPECT_EQ(bar->Value(), 0.5f);
    Down({520, 775}), Move({520, 700});  // 75 units down from the middle of the bar, which is 250 long
    EXPECT_NEAR(area->Value(), 0.5f + 75 / 250.f, 1e-4);
    Move({520, 100});
    EXPECT_EQ(area->Value(), 1);
    area->ContentLength(100);
    EXPECT_EQ(bar->Value(), 0);
    EXPECT_FALSE(bar->object.Active());
}
