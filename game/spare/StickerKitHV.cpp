/*
 * Selects a decal by moving one material's texture, with the offset that `offsets` holds for the
 * id.
 */
#include "game/spare/StickerKitHV.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/MeshRenderer.h"

SCENE_RECORD(StickerKitHV::StickerOffset, id, value)
SCENE_CLASS(StickerKitHV, StickerKit, offsets)

void StickerKitHV::TryActivate(int stickerId) {
    const auto offset = std::ranges::find(offsets, stickerId, &StickerOffset::id);
    // 0 means no decal, whatever `offsets` says.
    const bool shown = stickerId != 0 && offset != offsets.end();
    object.Active(shown);
    // For an unknown id, `offset` is the end and must not be read.
    if (shown) object.Get<MeshRenderer>()->OwnMaterial()->TextureOffset("_MainTex", offset->value);
}
