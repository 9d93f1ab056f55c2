#pragma once

#include "engine/widgets/ToggleButton.h"
#include "game/foundation/tools/TransformExtensions.h"
#include "game/shop/strip/ShopItemCell.h"
#include "game/tutorial/hangar/Tutorial.h"

// Spare: TutorialsController builds no such step. It points at a cell of a shop's strip while the player has selected something other than
// the tutorial proposes. FirstStep is the step of the same tutorial that led the player to the shop, and knows what is proposed.
template <class FirstStep>
class SelectionTutorial : public FirstStep {
protected:
    virtual Ref<ShopItemCell> CellToPointAt() = 0;  // null if the shop lacks what is proposed

    // The arrow scrolls with its cell. So it isn't below the wrapper that shows and hides a step's parts, and needs to be shown
    // and hidden separately.
    Task<> TryInstantiateArrow() {
        const auto cell = CellToPointAt();
        const auto made = cell ? co_await this->InstantiateArrowAbove(&cell->toggle->object) : nullptr;
        if (!this->Alive()) co_return;
        if (arrow) arrow->Destroy();
        arrow = made;
        if (!arrow) co_return;
        if (!cell) co_return arrow->Destroy();  // the shop was filled again meanwhile

        SceneObject& toggle = cell->toggle->object;
        arrow->Parent(&toggle, /*keepWorldPose=*/true);
        TransformExtensions::SetY(arrow, toggle.Position().y + this->ArrowYOffset());
        arrow->Active(this->IsActive());
    }

    Task<> InstantiateTutorialParts() override { co_return; }  // the arrow is created when the shop is filled

    Routine RefreshingRoutine() override {
        if (arrow) arrow->Active(this->IsActive());
        return Tutorial::RefreshingRoutine();  // not FirstStep's, which may play a voice line
    }

    Ref<SceneObject> arrow;
};
