#include "game/vehicles/looks/StickerKit.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(StickerKit, Component, id)

void StickerKit::TryActivate(int stickerId) {
    object.Active(stickerId != 0 && stickerId == id);
}
