#include "game/shop/vehicles/FreeVehicleItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/BoxCollider2D.h"
#include "engine/widgets/ClickableItem.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/texts/LabelLocalizationAgent.h"
#include "game/shop/vehicles/FreeVehicleDetailsPage.h"

SCENE_CLASS(FreeVehicleItem, FactoryClickableItem, lblGain, hint)

void FreeVehicleItem::WhenWoken() {
    object.Get<ClickableItem>()->OnClick += {this, &FreeVehicleItem::OnClick};
}

void FreeVehicleItem::Initialize(const std::vector<std::any>&) {
    lblGain->text = Format("+{0}%", int(GameData::FreeVehicleCamoGain));  // of damage
    hint->Parameter(FreeVehicleDetailsPage::LeastPrice());
}

Vec2 FreeVehicleItem::GetSize() const {
    const Vec3 size = object.Get<BoxCollider2D>()->size;
    return {size.x, size.y};
}

void FreeVehicleItem::OnClick() {
    if (!IsSwiped()) GUIPager::SetActivePage("FreeVehicleDetails", {.AddToHistory = false});
}
