#include "game/shop/strip/ShopItemCell.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/LayoutBox.h"
#include "engine/widgets/ScrollableArea.h"
#include "engine/widgets/ToggleButton.h"
#include "game/gui/pages/GUIController.h"
#include "game/gui/windows/WaitingIndicatorBase.h"

SCENE_CLASS(ShopItemCell, Component, toggle, waitingIndicator)

void ShopItemCell::Init(const Shared<EntityData>& entry, const Ref<ScrollableArea>& strip) {
    Data(entry);
    if (entry) object.name = ButtonNamePrefix() + "_" + std::to_string(entry->id);
    InitScrollableArea(strip);
}

void ShopItemCell::RotateWaitingIndicator(bool on) {
    if (waitingIndicator) waitingIndicator->SetActive(on);
}

void ShopItemCell::ResetCellOffset() {
    cellOffsetX = GUIController::halfScreenWidth;  // so that even the first cell can be in the middle of the screen
}

void ShopItemCell::InitScrollableArea(const Ref<ScrollableArea>& strip) {
    ParentScrollableArea = strip;
    const auto layout = toggle->object.Get<LayoutBox>();
    const float width = layout->area.width;

    layout->object.Parent(strip->contentContainer);
    layout->object.pose.position = {cellOffsetX, 0, 0};
    cellOffsetX += width + CELL_SPACING;
    strip->ContentLength(cellOffsetX + width);  // leaves room behind the last cell, too
}
