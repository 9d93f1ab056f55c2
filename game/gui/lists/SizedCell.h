#pragma once

#include "game/gui/lists/FactoryClickableItem.h"
#include "game/gui/lists/IItem.h"

class SlicedSprite;

// Base of cells that are as large as their background sprite.
class SizedCell : public FactoryClickableItem, public IItem {
public:
    Ref<SlicedSprite> sizeBg;

    Vec2 GetSize() const override;
    Ref<SceneObject> MainTransform() const override { return &object; }
};
