#include "game/hangar/maps/MapSelectionScrollbar.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/InterfaceCamera.h"
#include "engine/widgets/ScrollableArea.h"
#include "engine/widgets/ToggleButton.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hangar/inventory/ConsumablesPage.h"
#include "game/hangar/maps/MapFramesCreator.h"
#include "game/hangar/maps/MapSelector.h"
#include "game/hangar/pages/HangarController.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"

SCENE_CLASS(MapSelectionScrollbar, Component, mapInCenterOffset, scrollingSpeed)

static constexpr float halfScreenWidth = InterfaceCamera::NativeSize.x / 2;

static float OffsetOf(const MapSelector& frame) {
    return frame.object.Position().x - halfScreenWidth;
}

void MapSelectionScrollbar::WhenWoken() {
    Instance = this;
    selectedMapId = static_cast<MapId>(ProfileInfo::lastMapId);
    ScrollableArea = object.Get<::ScrollableArea>();
    ScrollableArea->OnScroll += {this, &MapSelectionScrollbar::StopCentering};  // raised only by a drag, which takes precedence
}

// The maps' frames can be measured only while they are visible, so the strip is laid out once it is on the screen.
void MapSelectionScrollbar::EachFrame() {
    if (!std::exchange(isLaidOut, true)) LayOut();
}

void MapSelectionScrollbar::LayOut() {
    ScrollableArea->ContentLength(halfScreenWidth + ScrollableArea->MeasureContentLength());  // lets the last frame reach the middle
    StartCentering();
}

Ref<MapSelector> MapSelectionScrollbar::SelectedMap() const {
    const auto frames = MapFramesCreator::MapSelectionFrames();
    Ref<MapSelector> open;  // the first playable one, in case the last choice can't be played any more
    for (const auto& frame : frames) {
        if (!frame->IsMapAvailableForPlay()) continue;
        if (frame->MapId == selectedMapId) return frame;
        if (!open) open = frame;
    }
    return open || frames.empty() ? open : frames.front();
}

void MapSelectionScrollbar::SelectedItemToCenter(Ref<ClickableItem> item) {
    const auto frame = item->object.Get<MapSelector>();
    selectedMapId = frame->MapId;
    DT::Log("SelectedItemToCenter {0}", selectedMapId);
    if (isCentered && std::abs(OffsetOf(*frame)) < mapInCenterOffset) return GoOn();
    if (object.Shown()) StartCentering();
}

void MapSelectionScrollbar::GoOn() {
    StopCentering();
    ProfileInfo::lastMapId = int(selectedMapId);
    // These two editions go straight into battle, because they offer the consumables in the main menu.
    if (GameData::isConsumableEnabled && !GameData::IsGame(Game::Zentrik | Game::Morkane))
        GUIPager::SetActivePage(ConsumablesPage::PAGE);
    else
        HangarController::Instance->EnterBattle(selectedMapId);
}

void MapSelectionScrollbar::StartCentering() {
    StopCentering();
    if (const auto frame = SelectedMap()) movingSelectedMapToCenter = Run(MoveToCenter(frame));
}

Routine MapSelectionScrollbar::MoveToCenter(Ref<MapSelector> frame) {
    const float range = ScrollableArea->ContentLength() - ScrollableArea->VisibleLength();

    // Each step covers a fraction of the remaining distance. That fraction is larger on a longer strip, but at most 1, even if the game
    // is slow. The loop checks the distance before the last step, so it makes one more once the frame is close enough.
    for (float offset = OffsetOf(*frame); std::abs(offset) > mapInCenterOffset;) {
        offset = OffsetOf(*frame);
        ScrollableArea->MoveContent(offset * std::min(scrollingSpeed * Now::smoothFrameTime * range / halfScreenWidth, 1.f));
        co_await NextFrame;
        if (!frame) co_return;
    }
    frame->UiToggleButton->IsOn(true);
    isCentered = true;
}
