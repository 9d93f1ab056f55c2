#include "engine/device/UnexpectedErrors.h"
#include "engine/drawing/ScreenArea.h"
#include "engine/drawing/SpriteBatch.h"
#include "engine/spare/InterfaceMask.h"
#include "engine/sprites/ClippedSprite.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/Sprite.h"
#include "engine/sprites/TiledSprite.h"
#include "engine/sprites/Vignette.h"
#include "engine/widgets/CameraAnchor.h"
#include "engine/widgets/Curtain.h"
#include "engine/widgets/GroupAlpha.h"
#include "engine/widgets/LayoutContainer.h"
#include "engine/widgets/ScrollableArea.h"
#include "engine/widgets/ToggleButtonGroup.h"
#include "tests/engine/sprites/InterfaceFixture.h"

struct SpriteTest : InterfaceTest {
    // A 40 by 20 picture with borders of 10 and 5, and a plain one. Between size and borders are the anchor and two corners in the texture.
    Shared<SpriteCollection> collection = Shared<SpriteCollection>::Make(
        "test", Shared<Texture>::Make("test", Image(64, 64)),
        SpriteTable{{{"framed", {40, 20}, {0, 0}, {0, 0.5f}, {0.5f, 0}, 10, 10, 5, 5}, {"plain", {30, 30}, {0, 0}, {0.5f, 1}, {1, 0.5f}}}});

    template <class T>
    Ref<T> Make(const std::string& picture) {
        const auto sprite = InterfaceTest::Make(picture, {100, 100})->template Add<T>();
        sprite->collection = collection;
        sprite->picture = picture;
        return sprite;
    }

    static std::vector<Rect> Drawn() {
        SpriteBatch batch;
        Widgets::Draw(batch);
        std::vector<Rect> quads;
        for (size_t i = 0; i < batch.Corners().size(); i += 4) {
            const Vec2 low = batch.Corners()[i].position, high = batch.Corners()[i + 2].position;
            quads.push_back({low.x, low.y, high.x - low.x, high.y - low.y});
        }
        return quads;
    }
};

TEST_F(SpriteTest, TheBordersOfASlicedSpriteKeepTheirSize) {
    const auto sprite = Make<SlicedSprite>("framed");
    EXPECT_TRUE(Drawn().empty());  // without dimensions there is nothing to see
    sprite->dimensions = {200, 100};
    const auto quads = Drawn();
    ASSERT_EQ(quads.size(), 9u);
    EXPECT_EQ(quads[0], Rect(100, 100, 10, 5));
    EXPECT_EQ(quads[4], Rect(110, 105, 180, 90));
    EXPECT_EQ(quads[8], Rect(290, 195, 10, 5));

    sprite->dimensions = {10, 100};  // too small for both borders: they share it
    EXPECT_EQ(Drawn()[0], Rect(100, 100, 5, 5));
    sprite->dimensions = {200, 100};
    sprite->scale = {1, -1, 1};
    EXPECT_EQ(sprite->Bounds().min, Vec3(100, 0, 0));
}

TEST_F(SpriteTest, SlicesMeetWithoutASeamAlsoOnTheMiddleOfAPixel) {
    const auto sprite = Make<SlicedSprite>("framed");
    sprite->object.pose.position.x = 100.5f;
    for (int width = 30; width < 400; ++width) {
        sprite->dimensions = {float(width), 100};
        const auto quads = Drawn();
        ASSERT_EQ(quads[0].Right(), quads[1].x) << width;
        ASSERT_EQ(quads[1].Right(), quads[2].x) << width;
    }
}

TEST_F(SpriteTest, TiledPicturesRepeatAndTheLastIsCut) {
    const auto sprite = Make<TiledSprite>("plain");
    sprite->dimensions = {75, 30};
    EXPECT_EQ(Drawn(), (std::vector<Rect>{{100, 100, 30, 30}, {130, 100, 30, 30}, {160, 100, 15, 30}}));
    sprite->dimensions = {0, 30};
    EXPECT_TRUE(Drawn().empty());
}

TEST_F(SpriteTest, AVignetteCoversAllButItsHoleAndGrowsToItsCorners) {
    const auto sprite = Make<Vignette>("");
    sprite->dimensions = {160, 120};
    sprite->hole = 0.8f;
    SpriteBatch batch;
    Widgets::Draw(batch);
    const auto& corners = batch.Corners();
    float covered = 0;
    const float full = std::sqrt(2.f);  // at the corners, if half the width and half the height count as 1
    for (size_t i = 0; i < corners.size(); ++i) {
        const Vec2 at = corners[i].position - Vec2{100, 100}, next = corners[i / 4 * 4 + (i + 1) % 4].position - Vec2{100, 100};
        covered += (at.y * next.x - at.x * next.y) / 2;
        const float far = Vec2{at.x / 80, at.y / 60}.Length();
        EXPECT_NEAR(corners[i].colour.a, 255 * (far - sprite->hole) / (full - sprite->hole), 1);
    }
    // Everything but the oval, whose half axes are 0.8 of 80 and 60, and which is drawn with straight edges.
    EXPECT_NEAR(covered, 160 * 120 - Pi * 64 * 48, 40);
}

TEST_F(SpriteTest, AClippedPictureStaysInItsPlace) {
    Make<ClippedSprite>("plain")->clip = {0.5f, 0, 0.5f, 1};
    EXPECT_EQ(Drawn(), (std::vector<Rect>{{115, 100, 15, 30}}));
}

TEST_F(SpriteTest, AnUnknownPictureIsLoggedAndTheLastOneStays) {
    const auto sprite = Make<Sprite>("plain");
    EXPECT_EQ(sprite->PictureSize(), Vec2(30, 30));
    Log::Record log;
    sprite->picture = "nonsense";
    EXPECT_EQ(sprite->PictureSize(), Vec2(30, 30));
    EXPECT_EQ(sprite->picture, "plain");
    EXPECT_TRUE(log.Lines().size() == 1 && log.Has(Log::Level::Error, "there is no picture 'nonsense'"));

    collection->UnloadTextures();
    EXPECT_TRUE(Drawn().empty());
    collection->ReloadTextures();
    EXPECT_EQ(Drawn().size(), 1u);
}

TEST_F(SpriteTest, LaterThingsLieOnTopUnlessTheSortingOrderDiffers) {
    const auto first = Make<Sprite>("plain"), second = Make<Sprite>("framed");
    EXPECT_EQ(Drawn()[1].width, 40);
    first->sortingOrder = 1;
    EXPECT_EQ(Drawn()[1].width, 30);
    first->sortingOrder = 0;
    first->object.Parent({});
    first->object.Parent(page);  // now it stands last
    EXPECT_EQ(Drawn()[1].width, 30);
}

TEST_F(SpriteTest, NothingIsDrawnBehindACurtain) {
    Make<Sprite>("plain");
    SceneObject& splash = Make<Sprite>("framed")->object;
    const auto camera = splash.Add<InterfaceCamera>();
    camera->order = 100;
    camera->shows = &splash;
    const auto cloth = SceneObject::Create("Cloth", &splash);
    cloth->Add<Curtain>();
    ASSERT_EQ(Drawn().size(), 1);
    EXPECT_EQ(Drawn()[0].width, 40);

    cloth->Active(false);
    EXPECT_EQ(Drawn().size(), 2);
    EXPECT_FALSE(Curtain::Highest());
}

TEST_F(SpriteTest, EveryShapeOfScreenShowsTheNativeRectangle) {
    struct Case {
        int width, height;
        Rect visible;  // units
        Rect part;     // of the screen that is used: the middle, if it is wider than 16:9
    } cases[] = {{1280, 720, {0, 0, 1920, 1080}, {0, 0, 1, 1}},
                 {960, 720, {0, -180, 1920, 1440}, {0, 0, 1, 1}},
                 {1600, 720, {0, 0, 1920, 1080}, {0.1f, 0, 0.8f, 1}}};
    const auto corner = InterfaceTest::Make("Corner", {})->Add<CameraAnchor>();
    corner->anchor = Anchor::LowerLeft;
    Frame();
    EXPECT_EQ(corner->object.Position(), Vec3());  // without a camera it stays
    corner->camera = InterfaceCamera::Main();
    for (const Case& c : cases) {
        ScreenArea::Size(c.width, c.height);
        EXPECT_EQ(InterfaceCamera::Main()->ScreenExtents(), c.visible);
        EXPECT_NEAR(ScreenArea::Used().x, c.part.x, 1e-6);
        EXPECT_NEAR(ScreenArea::Used().width, c.part.width, 1e-6);
        const Vec2 middle = InterfaceCamera::Main()->WorldToScreen({960, 540, 0});
        EXPECT_NEAR(middle.x, c.width / 2, 0.01);
        EXPECT_NEAR(middle.y, c.height / 2, 0.01);
        EXPECT_NEAR(InterfaceCamera::Main()->ScreenToWorld({0, 0}).y, c.visible.y, 0.01);
        Frame();
        EXPECT_EQ(corner->object.Position().y, c.visible.y);
    }
}

TEST_F(SpriteTest, AReshapedBoxTakesPinnedEdgesAlong) {
    const auto box = InterfaceTest::Make("Box", {})->Add<LayoutBox>();
    box->area = {100, 100, 400, 400};
    const auto back = Make<SlicedSprite>("framed");
    back->dimensions = {400, 400};
    const auto title = Make<Sprite>("plain");
    box->items = {{.object = &back->object, .left = true, .right = true, .top = true, .bottom = true},
                  {.object = &title->object, .left = true, .top = true}};
    const Vec3 titleBefore = title->object.Position();

    box->Reshape({0, -50, 0}, {});  // the lower edge goes down, the upper one stays
    EXPECT_EQ(box->MinBounds(), Vec3(100, 50, 0));
    EXPECT_EQ(back->Bounds().min, Vec3(100, 50, 0));
    EXPECT_EQ(back->Bounds().max, Vec3(500, 500, 0));
    EXPECT_EQ(title->object.Position(), titleBefore);
}

TEST_F(SpriteTest, ExactlyOneToggleOfAGroupIsOn) {
    const auto group = page->Add<ToggleButtonGroup>();
    for (float x : {100.f, 300.f, 500.f}) group->AddButton(Item("Tab", {x, 900}, {100, 100})->object.Add<ToggleButton>());
    std::string changes;  // for each change, the selected index and which buttons are on
    group->OnChange += {&*page, [&] {
                            changes += std::to_string(group->SelectedIndex());
                            for (const auto& button : group->buttons) changes += button->IsOn() ? "+" : "-";
                        }};
    EXPECT_TRUE(group->buttons[0]->IsOn());
    Tap({300, 900});
    Tap({300, 900});
    group->SelectedIndex(2);
    group->SelectedIndex(2);
    group->SelectedIndex(7);
    Log::MayTell({"has 3 buttons, none with index 7"});
    group->buttons[2]->IsOn(false);  // does nothing: one must be on
    EXPECT_EQ(changes, "1-+-2--+");
}

TEST_F(SpriteTest, AContainerLaysOutWhatIsActive) {
    const auto container = InterfaceTest::Make("Column", {})->Add<LayoutContainer>();
    container->area = {0, 0, 100, 500};
    container->spacing = 10;
    for (const char* name : {"Old", "New"}) {
        const auto entry = InterfaceTest::Make(name, {}, &container->object)->Add<LayoutBox>();
        entry->area = {0, -50, 100, 50};
        container->Insert(0, entry);
    }
    const auto &first = container->entries[0], &second = container->entries[1];
    EXPECT_EQ(first->object.name, "New");
    EXPECT_EQ(first->MaxBounds().y, 500);
    EXPECT_EQ(second->MaxBounds().y, 440);
    EXPECT_EQ(container->InnerLength(), 110);
    first->object.Active(false);
    container->Refresh();
    EXPECT_EQ(second->MaxBounds().y, 500);
}

TEST_F(SpriteTest, GroupsFadeWhatIsBelowThemAndMasksLiftTheirParent) {
    const auto low = Make<Sprite>("framed"), cover = Make<Sprite>("plain");
    cover->sortingOrder = 100;
    const auto mask = InterfaceTest::Make("Mask", {}, &low->object);
    mask->Add<InterfaceMask>();  // lifts its parent with all below it
    EXPECT_EQ(Drawn()[1].width, 40);
    mask->Active(false);
    EXPECT_EQ(Drawn()[1].width, 30);

    const auto group = page->Add<GroupAlpha>();
    group->alpha = 0.5f;
    SpriteBatch batch;
    Widgets::Draw(batch);
    EXPECT_EQ(batch.Corners()[0].colour.a, 128);
    group->alpha = 0;
    EXPECT_TRUE(Drawn().empty());
}
