#pragma once

#include <string_view>
#include <vector>

#include "engine/objects/SceneObject.h"

// The objects of a model that belong to one decal according to their names, such as "Hood_Stickers_3" and "Door_stickers_3".
struct StickerKitNG {
    static constexpr std::string_view STICKERS_PATTERN = "tickers_";  // without its first letter, which is a capital in some names only

    int id = 0;
    std::vector<Ref<SceneObject>> transforms;

    static std::vector<StickerKitNG> ParseList(const Ref<SceneObject>& root);
    static void AddSticker(std::vector<StickerKitNG>& kits, int id, const Ref<SceneObject>& transform);

    void TryActivate(int stickerId) const;  // shows them if this is their decal, otherwise hides them; 0: no decal
};
