#include <gtest/gtest.h>

#include "engine/device/Files.h"
#include "engine/device/Log.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/BoxCollider2D.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/buttons/ToggleBehaviour.h"
#include "game/gui/labels/Counter.h"
#include "game/gui/labels/ProgressBar.h"
#include "game/gui/layout/StretchImageByText.h"
#include "game/gui/pages/ActivationScript.h"
#include "game/gui/pages/GUIController.h"
#include "game/gui/tweens/ScaleTween.h"
#include "game/gui/tweens/Tweens.h"
#include "game/link/texts/LabelLocalizationAgent.h"

namespace {
struct Widgets : testing::Test, Tracked {
    ~Widgets() override { Frame::DestroyEverything(); }
    static void Seconds(double seconds) {
        for (double t = 0; t < seconds - 0.001; t += 0.05) StepFrame(0.05);
    }
    Log::Record log;
    Ref<SceneObject> root = SceneObject::Create("Root");
};

ENUM(Tab, Gold = 1, Silver, Vip = 7)

struct TabPage : Component, ITogglablePageController {
    void SetActive(bool on) override { object.Active(on); }
    bool IsActive() const override { return object.Active(); }
};
}

TEST_F(Widgets, ACounterTellsOnceWhenItIsOver) {
    root->Add<TextMesh>();
    const auto counter = root->Add<Counter>();
    std::string heard;
    counter->OnStop += {this, [&] {
                            heard += *root->Get<TextMesh>()->text;
                            if (heard == "0") counter->StartTimer(1);  // it may start again at once
                        }};
    counter->StartTimer(2);
    Seconds(0.1);
    EXPECT_EQ(root->Get<TextMesh>()->text, std::string("2"));
    Seconds(2);
    EXPECT_TRUE(counter->IsActive());
    Seconds(1.1);
    EXPECT_EQ(heard, "00");
    EXPECT_FALSE(counter->IsActive());
    counter->MoveToEnd();  // it is there already
    counter->StartTimer(9);
    counter->StopTimer();  // stopped before its end
    EXPECT_EQ(heard, "00");
}

TEST_F(Widgets, ABarShowsItsShare) {
    const auto filler = SceneObject::Create("Filler", root)->Add<SlicedSprite>();
    filler->dimensions = {200, 10};
    const auto bar = root->Add<ProgressBar>();
    bar->fillerSliced = filler;
    bar->minFillerLength = 6;
    struct Case {
        float set, shown, length;
    };
    for (const auto& [set, shown, length] : {Case{0.5f, 0.5f, 100}, {1.7f, 1, 200}, {0.001f, 0.001f, 6}, {-0.2f, 0, 6}}) {
        bar->Percentage(set);
        EXPECT_EQ(bar->Percentage(), shown);
        EXPECT_EQ(filler->dimensions, (Vec2{length, 10}));
        EXPECT_EQ(filler->object.Active(), shown > 0);
    }
}

TEST_F(Widgets, AButtonSwitchedOffHearsNothingAndPales) {
    root->Active(false);
    const auto item = root->Add<ClickableItem>();
    const auto face = SceneObject::Create("Face", root)->Add<SlicedSprite>();
    const auto button = root->Add<ActivatedUpDownButton>();
    button->objectsToChangeAlpha = {&face->object};
    button->Activated(false);
    EXPECT_TRUE(item->Enabled());  // until it wakes
    root->Active(true);
    EXPECT_FALSE(item->Enabled());
    EXPECT_EQ(face->colour.a, 0.6f);
    button->Activated(true);
    EXPECT_TRUE(item->Enabled());
    EXPECT_EQ(face->colour.a, 1);
}

TEST_F(Widgets, ALookChangesOnlyWhatItNames) {
    root->Active(false);
    const auto text = SceneObject::Create("Text", root)->Add<TextMesh>();
    const auto script = root->Add<ActivationScript>();
    script->states.resize(3);
    script->states[0].elementsArray = {{&text->object, {.textEnabled = true, .text = "off"}}};
    // The second element names no object and is skipped.
    script->states[1].elementsArray = {{&text->object, {.colorEnabled = true, .color = {1, 0, 0, 1}}}, {}};
    script->states[2].description = "last";
    script->initState = 5;  // there is none, so it begins with the last one
    root->Active(true);
    EXPECT_EQ(script->StateString(), "last");
    script->Activated(false);
    script->Activated(true);
    script->State(7);  // there is none, so it stays at 1
    EXPECT_EQ(script->StateString(), "1");
    EXPECT_EQ(text->text, std::string("off"));
    EXPECT_EQ(text->colour, (Colour{1, 0, 0, 1}));
}

TEST_F(Widgets, TabsShowTheirPage) {
    const auto group = root->Add<ToggleButtonGroup>();
    std::vector<Ref<SceneObject>> pages;
    for (int i = 0; i < 3; ++i) {
        group->AddButton(SceneObject::Create("Tab", root)->Add<ToggleButton>());
        pages.push_back(SceneObject::Create("Page", root));
        pages.back()->Add<TabPage>();
    }
    std::string heard;
    auto tabs = std::make_unique<TabBehaviourBank<Tab>>(group, Handler<Ref<ToggleButtonGroup>>(this, [&] { heard += "c"; }));
    tabs->SetupTogglablePageControllers({pages[0]});
    EXPECT_TRUE(log.Has(Log::Level::Error, "controllerObjects array must be the same size as enumType!"));
    tabs->SetupTogglablePageControllers(pages);

    tabs->SetCurrentToggleId(Tab::Vip, /*riseEventWithTheSameIndex=*/false, {this, [&] { heard += "d"; }});
    EXPECT_EQ(heard, "cd");
    EXPECT_FALSE(pages[0]->Active() || pages[1]->Active());
    EXPECT_TRUE(pages[2]->Active());
    tabs->SetCurrentToggleId(Tab::Vip);
    tabs->SetCurrentToggleId(Tab::Vip, /*riseEventWithTheSameIndex=*/true);  // the last "c"
    EXPECT_EQ(tabs->PreviousToggles(), (std::vector{Tab::Vip, Tab::Vip}));   // the second of the three calls changed nothing
    EXPECT_TRUE(tabs->ContainsIndex(2) && !tabs->ContainsIndex(3));

    tabs.reset();
    group->SelectedIndex(0);  // nobody listens any more
    EXPECT_EQ(heard, "cdc");
}

TEST_F(Widgets, TweensComeBackToWhereTheyBegan) {
    const auto box = root->Add<SlicedSprite>();
    box->colour.a = 0.8f;
    const auto idle = root->Add<TweenAlpha>();
    idle->Play();
    EXPECT_FALSE(idle->IsTweenInProgress());  // nothing to fade
    const auto other = SceneObject::Create("Other", root);
    other->Active(false);
    const auto fading = other->Add<TweenAlpha>();
    fading->objectsToAnimate = {box};
    other->Active(true);
    fading->Play();
    Seconds(0.5);  // half of the way between 0 and 1
    EXPECT_NEAR(box->colour.a, 0.5f, 0.11f);
    fading->Stop();
    EXPECT_EQ(box->colour.a, 0.8f);

    const auto shake = root->Add<TweenShake>();
    const auto bounce = root->Add<TweenScale>();
    shake->Play();
    bounce->Play();
    Seconds(0.25);
    EXPECT_NE(root->pose.position, Vec3());
    EXPECT_GT(root->pose.scale.x, 1.1f);
    Seconds(0.4);
    EXPECT_EQ(root->pose, Pose());
    EXPECT_FALSE(shake->IsTweenInProgress() || bounce->IsTweenInProgress());

    const auto button = SceneObject::Create("Button")->Add<ScaleTween>();
    Seconds(0.1);  // it shrinks for a moment when it appears, and when it is pressed
    EXPECT_LT(button->object.pose.scale.x, 0.97f);
    button->ButtonDown();
    Seconds(0.4);
    EXPECT_EQ(button->object.pose.scale, Vec3::One);
}

TEST_F(Widgets, AFrameFollowsItsText) {
    FontData::Standard(
        Shared<FontData>::Make("test", Files::Read("/usr/share/fonts/truetype/roboto/unhinted/RobotoCondensed-Bold.ttf").value()));
    root->Active(false);
    const auto text = root->Add<TextMesh>();
    const auto frame = SceneObject::Create("sprFrame", root)->Add<SlicedSprite>();
    frame->dimensions = {100, 40};
    const auto stretch = root->Add<StretchImageByText>();
    stretch->boxCollider = root->Add<BoxCollider2D>();
    stretch->boxCollider->size = {50, 40, 1};
    stretch->boxCollider->centre = {-25, 0, 0};
    root->Active(true);
    EXPECT_FALSE(frame->object.Active());
    text->text = "Ready";
    EXPECT_TRUE(frame->object.Active());
    constexpr float margins = 15;  // StretchImageByText adds them unless a template says otherwise
    EXPECT_EQ(frame->dimensions.x, std::ceil(text->Area().width + margins));
    // The collider was half as wide as the frame, and stays so.
    EXPECT_FLOAT_EQ(stretch->boxCollider->size.x, frame->dimensions.x / 2);
    EXPECT_FLOAT_EQ(stretch->boxCollider->centre.x, -frame->dimensions.x / 4);
}

TEST_F(Widgets, ClicksReachTheListenersOfTheButtonsName) {
    const auto controller = root->Add<GUIController>();
    const auto button = SceneObject::Create("btnShop")->Add<ClickableItem>();
    std::string heard;
    const Handler<std::string> listener{this, [&](std::string name) { heard += name; }};
    GUIController::ListenButtonClick("btnShop", listener);
    controller->ButtonClick(button);
    GUIController::RemoveButtonClickListener("btnShop", listener);
    controller->ButtonClick(button);
    EXPECT_EQ(heard, "btnShop");

    const auto area = SceneObject::Create("List")->Add<ScrollableArea>();
    area->ContentLength(300);
    EXPECT_EQ(GUIController::ScrollPanel(area, 2.5f), -1);  // 2 more than the value means at once; -1 says that it is there
    EXPECT_EQ(area->Value(), 0.5f);
    EXPECT_EQ(GUIController::ScrollPanel(area, 1), 1);  // on its way
}

TEST_F(Widgets, TextsLoseTheirParameters) {
    EXPECT_EQ(LabelLocalizationAgent::DeleteParameters("%%0 Level %%12 now "), "Level  now");
}
