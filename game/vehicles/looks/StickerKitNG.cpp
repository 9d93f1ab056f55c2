#include "game/vehicles/looks/StickerKitNG.h"

#include <algorithm>
#include <charconv>

#include "game/foundation/tools/TransformExtensions.h"

std::vector<StickerKitNG> StickerKitNG::ParseList(const Ref<SceneObject>& root) {
    std::vector<StickerKitNG> kits;
    for (const auto& part : TransformExtensions::GetAllChildrenRecursively(root)) {
        const std::string& name = part->name;
        const size_t pattern = name.rfind(STICKERS_PATTERN);
        if (pattern == name.npos) continue;
        int id = 0;
        const char* const last = name.data() + name.size();
        const auto [end, error] = std::from_chars(name.data() + pattern + STICKERS_PATTERN.size(), last, id);
        if (error == std::errc() && end == last) AddSticker(kits, id, part);
    }
    return kits;
}

void StickerKitNG::AddSticker(std::vector<StickerKitNG>& kits, int id, const Ref<SceneObject>& transform) {
    const auto known = std::ranges::find(kits, id, &StickerKitNG::id);
    (known == kits.end() ? kits.emplace_back(id) : *known).transforms.push_back(transform);
}

void StickerKitNG::TryActivate(int stickerId) const {
    for (const auto& sticker : transforms) sticker->Active(stickerId != 0 && stickerId == id);
}
