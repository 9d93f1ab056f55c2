/*
 * Hands out shared records for the cells of one atlas texture. GetAvatar finds the user's cell or
 * claims a free one and schedules a DownloadTask, and OnAvatarLoaded later writes the picture into
 * the atlas and notifies the subscribers. A cell has only a weak reference to its record, so it
 * can be claimed again once the callers and the task have let go.
 */
#include "game/gui/avatars/Registry.h"

#include <algorithm>
#include <cassert>

#include "engine/sprites/SpriteCollection.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/avatars/DownloadTask.h"

namespace SocialNetworks::Avatars {
// The new component sets m_instance itself, in WhenWoken.
Ref<Registry> Registry::Instance() {
    return m_instance ? m_instance : SceneObject::Create("AvatarsRegistry")->Add<Registry>();
}

void Registry::WhenWoken() {
    // A second registry removes its own object, and the first one stays in use.
    if (m_instance) return object.Destroy();
    m_instance = this;
    object.KeepAcrossScenes();
    BuildAtlas();

    m_sheduler = object.Get<Sheduler::TasksSheduler>();
    if (m_sheduler) return;  // a scheduler that the scene provides keeps its own limit
    m_sheduler = Sheduler::TasksSheduler::Create(&object);
    m_sheduler->maxParallelTasks = 2;
}

void Registry::BuildAtlas() {
    assert(avatarSize > 0 && avatarSize <= atlasSize);
    // By default 512 / 50 gives 10 cells a side, so 100 pictures, with 12 pixels left over in each
    // direction.
    const int perSide = atlasSize / avatarSize;
    const float size = float(avatarSize), texel = 1 / float(atlasSize);

    SpriteTable table;
    for (int x = 0; x < perSide; ++x)
        for (int y = 0; y < perSide; ++y) {
            const std::string name = Format("{0}_{1}", x + 1, y + 1);
            // The index must equal the cell's position in atlasIndex, because OnAvatarLoaded looks
            // cells up by it. With 10 a side, x = 2 and y = 3 give index 23 and the name "3_4".
            atlasIndex.push_back({.index = x * perSide + y, .x = x, .y = y, .name = name});

            // Half a texel smaller on each side, so that neighbours don't bleed in.
            const float left = (float(x) * size + 0.5f) * texel, top = (float(y) * size + 0.5f) * texel;
            // A cell at x = 1 covers pixels 50 to 100, and its sprite reads from 50.5 to 99.5.
            const float side = (size - 1) * texel;
            table.sprites.push_back(
                {.name = name, .size = {size, size}, .textureLow = {left, top + side}, .textureHigh = {left + side, top}});
        }
    // Names are sorted as text, so "10_1" comes before "1_1". atlasIndex is not sorted along with
    // them, since its positions must keep matching the indexes.
    std::ranges::sort(table.sprites, {}, &SpriteTable::Sprite::name);
    atlas = Shared<Texture>::Make("Avatars", Image(atlasSize, atlasSize));
    spriteCollection = Shared<SpriteCollection>::Make("Avatars", atlas, std::move(table));
}

// Reuses the record while somebody holds it. extRec can watch just one, so with a second record
// the cell could seem free while the first was still shown.
Shared<AvatarRecord> Registry::RecordOf(RegistryRecord& cell) const {
    if (auto held = cell.extRec.lock()) return held;
    auto record = std::make_shared<AvatarRecord>(AvatarRecord{spriteCollection, cell.index, cell.name, cell.uid, cell.platform});
    cell.extRec = record;
    return record;
}

void Registry::GetAvatar(SocialPlatform platform, const std::string& uid, const Callback& callback) {
    if (uid.empty()) return callback(false, nullptr);

    // 1. The picture is already loaded, or loading.
    const auto known = std::ranges::find_if(atlasIndex, [&](const auto& cell) { return cell.platform == platform && cell.uid == uid; });
    // A cell keeps its user after its record has expired, so a picture that nobody shows comes
    // back without a download until the cell is claimed for someone else.
    if (known != atlasIndex.end()) return known->loaded ? callback(true, RecordOf(*known)) : known->subscribers.push_back(callback);

    // 2. Otherwise the picture gets the last cell whose record nobody holds.
    const auto cell = std::find_if(atlasIndex.rbegin(), atlasIndex.rend(), [](const auto& one) { return one.extRec.expired(); });
    if (cell == atlasIndex.rend()) {
        DT::LogWarning("Avatars atlas overload");
        return callback(false, nullptr);
    }
    cell->platform = platform;
    cell->uid = uid;
    // Until the new picture arrives, further requests for this user must subscribe instead of
    // getting the previous user's picture.
    cell->loaded = false;
    cell->subscribers.push_back(callback);
    // The task holds the record, so the cell can't be claimed by another user while the task waits
    // or downloads.
    m_sheduler->Shedule(std::make_shared<DownloadTask>(RecordOf(*cell), DownloadTask::Loaded(this, &Registry::OnAvatarLoaded)));
}

void Registry::OnAvatarLoaded(const AvatarRecord& record, const Image& picture) {
    RegistryRecord& cell = atlasIndex[record.Index];
    // The task still holds its record during this call, so this is the same one, now as a shared
    // pointer for the subscribers.
    const Shared<AvatarRecord> held = RecordOf(cell);
    cell.loaded = !picture.Empty();
    if (cell.loaded) {
        Image block = picture.Resized(avatarSize, avatarSize);
        for (size_t alpha = 3; alpha < block.pixels.size(); alpha += 4) block.pixels[alpha] = 255;  // opaque
        atlas->Write(cell.x * avatarSize, cell.y * avatarSize, block);
    } else {
        cell.platform = SocialPlatform::Undefined;  // so that the next request tries again
        cell.uid.clear();
    }

    Event<bool, const Shared<AvatarRecord>&> waiting;  // notifies all of them, even if one throws
    // The list is taken out of the cell before anyone is notified, so these callbacks don't run
    // again for a later download.
    for (const Callback& subscriber : std::exchange(cell.subscribers, {})) waiting += subscriber;
    waiting(cell.loaded, held);
}
}
