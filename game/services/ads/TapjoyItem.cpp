#include "game/services/ads/TapjoyItem.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/BoxCollider2D.h"
#include "engine/widgets/ClickableItem.h"

SCENE_CLASS(TapjoyItem, FactoryClickableItem)

Vec2 TapjoyItem::GetSize() const {
    const auto& size = object.Get<BoxCollider2D>()->size;
    return {size.x, size.y};
}

void TapjoyItem::WhenEnabled() {
    object.Get<ClickableItem>()->OnClick += {this, &TapjoyItem::OnClick};
}

void TapjoyItem::WhenDisabled() {
    if (const auto button = object.Get<ClickableItem>()) button->OnClick -= {this, &TapjoyItem::OnClick};
}
