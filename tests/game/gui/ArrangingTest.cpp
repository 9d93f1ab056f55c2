#include <gtest/gtest.h>

#include "engine/device/Log.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/gui/layout/Layout.h"
#include "game/gui/layout/UniAligner.h"
#include "game/gui/lists/ScrollableVerticalPanel.h"
#include "game/gui/pages/PanelSwitch.h"
#include "game/link/texts/LabelLocalizationAgent.h"
#include "tests/game/link/Texts.h"

// Widgets that place the parts of a page: rows, columns, and panels that share a place.
namespace {
struct Arranging : testing::Test {
    ~Arranging() override { Frame::DestroyEverything(); }

    static Ref<SlicedSprite> Box(const Ref<SceneObject>& parent, float width, float height) {
        const auto box = SceneObject::Create("Box", parent)->Add<SlicedSprite>();
        box->dimensions = {width, height};
        box->anchor = Anchor::MiddleCenter;
        return box;
    }
    Log::Record log;
    Ref<SceneObject> root = SceneObject::Create("Root");
};

using Bravik::ButtonsPanel::PanelButton;
using Bravik::ButtonsPanel::VerticalPanel;

// A panel with buttons of these heights. It leaves 10 between them.
template <class Panel>
Ref<Panel> Column(const std::vector<float>& heights) {
    const auto panel = SceneObject::Create("Panel")->Add<Panel>();
    for (const float height : heights) {
        const auto button = SceneObject::Create("Button", &panel->object)->template Add<PanelButton>();
        button->height = height;
        panel->buttons.push_back(button);
    }
    return panel;
}
}

TEST_F(Arranging, ARowClosesTheGapOfAHiddenMember) {
    root->Active(false);
    const auto on = Box(root, 400, 100);
    const auto row = SceneObject::Create("Row", root)->Add<UniAligner>();
    row->alignOn = on;
    root->Active(true);
    const auto a = Box(root, 50, 20), b = Box(root, 100, 40), c = Box(root, 30, 60);
    row->AddItem(a, 5, 5);  // with so much space before and after it
    row->AddItem(c, 0, 0);
    row->AddItem(b, 10, 0, 1);  // between the two
    StepFrame();
    const auto places = [&] { return std::vector{a->Bounds().min.x, b->Bounds().min.x, c->Bounds().min.x}; };
    EXPECT_EQ(places(), (std::vector<float>{-195, -130, -30}));
    b->object.Active(false);
    EXPECT_EQ(c->Bounds().min.x, -140);
    b->object.Active(true);
    row->position = UniAligner::Positions::Right;
    row->Align();
    EXPECT_EQ(places(), (std::vector<float>{5, 70, 170}));

    // As a column, it has the first item on top.
    row->isVertical = true;
    row->position = UniAligner::Positions::Center;
    row->Align();
    EXPECT_EQ(a->Bounds().max.y, 65);  // 5 below the stack's top
    EXPECT_EQ(b->Bounds().max.y, 30);
    EXPECT_EQ(c->Bounds().min.y, -70);
}

TEST_F(Arranging, AColumnLayoutStacksFromTheLastUpwards) {
    const auto layout = SceneObject::Create("Column", root)->Add<VerticalLayout>();
    layout->Align();
    EXPECT_TRUE(log.Has(Log::Level::Error, "Missing Reference 'alignOn' on object Root/Column"));
    const auto a = Box(root, 10, 20), b = Box(root, 10, 40);
    layout->alignOn = Box(root, 100, 200);
    layout->position = VerticalLayout::VerticalPositions::Bottom;
    layout->objectsToAlign = {{{a}, 0, 0}, {{b}, 7, 3}};  // with so much space below and above it
    layout->Align();
    EXPECT_EQ(b->Bounds().min.y, -93);
    EXPECT_EQ(a->Bounds().min.y, -50);
}

TEST_F(Arranging, AHiddenButtonLeavesNoGapInAColumn) {
    struct Case {
        VerticalPanel::AlignType alignBy;
        std::vector<float> heights;
        int hidden;                 // the button; -1: none
        std::vector<float> places;  // the buttons' y; at the bottom, the first one is the lowest
    };
    const Case cases[] = {{VerticalPanel::AlignType::Top, {40, 60, 50}, 1, {0, 0, -50}},
                          {VerticalPanel::AlignType::Bottom, {40, 60, 50}, 0, {0, 0, 70}},
                          {VerticalPanel::AlignType::Center, {40, 40, 40}, -1, {50, 0, -50}}};
    for (const auto& [alignBy, heights, hidden, places] : cases) {
        const auto panel = Column<VerticalPanel>(heights);
        panel->alignBy = alignBy;
        StepFrame();
        if (hidden >= 0) panel->buttons[hidden]->object.Active(false);
        for (int i = 0; i < 3; ++i)
            if (i != hidden) EXPECT_EQ(panel->buttons[i]->object.pose.position.y, places[i]) << i;
    }

    // Changes made while the panel is hidden show when it comes back.
    const auto panel = Column<VerticalPanel>({40, 40});
    StepFrame();
    panel->object.Active(false);
    panel->AddButton(Column<VerticalPanel>({30})->buttons[0], 0);
    panel->object.Active(true);
    EXPECT_EQ(panel->buttons[1]->object.pose.position.y, -40);
    panel->AddButton(panel->buttons[2], 0);  // the panel has it already, so nothing changes
    EXPECT_EQ(panel->GetActiveButtonsCount(), 3);
}

TEST_F(Arranging, AScrollingColumnOrdersByPriority) {
    const auto panel = Column<ScrollableVerticalPanel>({40, 40, 40});
    panel->startYPos = 5;
    panel->endOffset = 20;
    panel->scrollableArea = SceneObject::Create("Area")->Add<ScrollableArea>();
    const auto first = panel->buttons[2];
    panel->buttons[0]->priority = panel->buttons[1]->priority = 1;
    StepFrame();
    EXPECT_EQ(panel->buttons[0], first);
    EXPECT_EQ(panel->buttons[2]->object.pose.position.y, -105);  // below the start and two buttons with their gaps
    EXPECT_EQ(panel->scrollableArea->ContentLength(), 165);      // start, three buttons, two gaps, end
}

namespace {
struct Panels : Arranging, Tracked {
    Panels() {
        UseKeysAsTexts({"Label", "day", "week", "month"});
        root->Active(false);
        box = root->Add<PanelSwitch>();
        for (const char* name : {"Next", "Previous", "Label"}) SceneObject::Create(name, root);
        box->buttonNext.button = root->Child("Next")->Add<ClickableItem>();
        box->buttonPrevious.button = root->Child("Previous")->Add<ClickableItem>();
        root->Child("Label")->Add<TextMesh>();
        box->panelLabel = root->Child("Label")->Add<LabelLocalizationAgent>();
        for (const char* key : {"day", "week", "month"})
            box->panels.push_back({.key = key, .localeLabelKey = key, .hideOnOpen = {SceneObject::Create(key, root)}});
        box->initialPanelIndex = 1;
        box->OnPanelChanged = {this, [this](int place, std::string key) { changes += std::to_string(place) + key + " "; }};
        root->Active(true);
    }
    std::string Hidden() const {
        std::string hidden;
        for (const char* key : {"day", "week", "month"})
            if (!root->Child(key)->Active()) hidden += key;
        return hidden;
    }
    Ref<PanelSwitch> box;
    std::string changes;
};
}

TEST_F(Panels, AreLeafedThrough) {
    box->ButtonNextClicked();
    box->ButtonNextClicked();
    EXPECT_FALSE(root->Child("Next")->Active());
    box->switchTo("day");
    box->ButtonPreviousClicked();
    EXPECT_EQ(changes, "2month 0day ");
    EXPECT_EQ(Hidden(), "day");
}

TEST_F(Panels, ThoseThatGoLeaveTheOthersAsTheyAre) {
    box->switchTo("week");  // it is open already, but announced all the same
    box->hide("day");
    EXPECT_EQ(box->CurrentPanel().key, "week");
    EXPECT_EQ(Hidden(), "week");
    EXPECT_FALSE(root->Child("Previous")->Active());

    box->hide("week");
    EXPECT_EQ(changes, "1week 0month ");
    EXPECT_EQ(Hidden(), "month");
    box->hide("month");
    box->hide("month");
    EXPECT_EQ(box->CurrentPanel().key, "");
    EXPECT_EQ(Hidden(), "");
    box->ButtonNextClicked();  // with none left to open
}
