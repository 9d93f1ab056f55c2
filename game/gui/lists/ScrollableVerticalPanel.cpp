#include "game/gui/lists/ScrollableVerticalPanel.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/ObjectRenderer.h"
#include "engine/widgets/LayoutBox.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/link/profile/HangarVisit.h"

using Bravik::ButtonsPanel::VerticalPanel;
SCENE_CLASS(ScrollableVerticalPanel, VerticalPanel, scrollableArea, bottomMask)

void ScrollableVerticalPanel::BeforeFirstFrame() {
    VerticalPanel::BeforeFirstFrame();
    mainLayout = object.GetAbove<LayoutBox>();
    VerticalAlign();
}

void ScrollableVerticalPanel::Align() {
    if (!CanAlign()) return;
    SortButtons();
    if (alignBy == AlignType::Top) AlignByTop();
    if (alignBy == AlignType::Center) AlignByCenter();
    if (scrollableArea) scrollableArea->ContentLength(contentLength);
    FitWindow();
}

void ScrollableVerticalPanel::SortButtons() {
    MiscTools::Shuffle(buttons);
    std::ranges::stable_sort(buttons, {}, [](const auto& button) { return button ? button->priority : -1; });
}

void ScrollableVerticalPanel::AlignByTop() {
    const auto shown = ShownButtons();
    float y = -startYPos;
    for (const auto& button : shown) {
        button->object.pose.position.y = y;
        y -= button->height + (button == shown.back() ? 0 : spaceBetweenButtons);
    }
    contentLength = std::abs(y - endOffset);  // y decreases downwards
}

// The window reaches down to the hangar's bottom panel. If the buttons don't all fit, the window ends in the middle of one to hint at
// the rest. A button's position is its middle.
void ScrollableVerticalPanel::FitWindow() {
    const auto hangar = HangarVisit::current;
    if (!scrollableArea || !hangar || !hangar->mainMenuBottomPanelRenderer) return;
    const float room = scrollableArea->object.Position().y - hangar->mainMenuBottomPanelRenderer->Bounds().max.y;
    float length = room;
    if (contentLength > room) {
        const float start = object.pose.position.y;
        for (const auto& button : ShownButtons())
            if (const float middle = -start - button->object.pose.position.y; middle <= room) length = middle;
    }
    scrollableArea->VisibleLength(length);
}

// Fits the column to the screen's lower edge, which depends on the screen's proportions. The mask starts at the top of the bottom panel.
void ScrollableVerticalPanel::VerticalAlign() {
    FitWindow();
    if (!HangarVisit::current || !HangarVisit::current->mainMenuBottomPanelRenderer) return;
    const Box panel = HangarVisit::current->mainMenuBottomPanelRenderer->Bounds();
    if (mainLayout) ScreenBottom::StretchTo(ScreenBottom::Height() + panel.Size().y, *mainLayout);
    if (!bottomMask) return;
    const Vec3 place = bottomMask->Position();
    bottomMask->Position({place.x, panel.max.y, place.z});
}

void ScrollableVerticalPanel::EachFrameLate() {
    if (screenBottom.HasMoved()) VerticalAlign();
}
