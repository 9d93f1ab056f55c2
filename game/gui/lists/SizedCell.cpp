#include "game/gui/lists/SizedCell.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/SlicedSprite.h"

SCENE_CLASS(SizedCell, FactoryClickableItem, sizeBg)

Vec2 SizedCell::GetSize() const {
    return sizeBg->dimensions * Vec2{sizeBg->scale.x, sizeBg->scale.y};
}
