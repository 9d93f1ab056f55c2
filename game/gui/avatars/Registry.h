#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/gui/avatars/AvatarRecord.h"

struct Image;
class Texture;
namespace Sheduler {
class TasksSheduler;
}

namespace SocialNetworks::Avatars {
// All players' pictures, as cells of one texture, so that a list of them takes one draw call. Each is downloaded once, two at a time.
class Registry : public Component {
public:
    using Callback = Handler<bool, const Shared<AvatarRecord>&>;  // whether there is a picture

    static Ref<Registry> Instance();  // created on first use

    int avatarSize = 50, atlasSize = 512;  // pixels

    // Calls back at once if the picture is already loaded, or if there is no free cell for it.
    void GetAvatar(SocialPlatform platform, const std::string& uid, const Callback& callback);

    void WhenWoken() override;

    // Spare: nothing calls these.
    int AvatarSize() const { return avatarSize; }
    int AtlasSize() const { return atlasSize; }
    const Shared<SpriteCollection>& Collection() const { return spriteCollection; }

private:
    struct RegistryRecord {
        int index = 0, x = 0, y = 0;
        std::string name;
        SocialPlatform platform = SocialPlatform::Undefined;
        std::string uid;  // empty if the cell is unused
        bool loaded = false;
        std::weak_ptr<AvatarRecord> extRec;  // the record given to callers; the cell is in use while any of them holds it
        std::vector<Callback> subscribers;
    };

    void BuildAtlas();
    Shared<AvatarRecord> RecordOf(RegistryRecord& cell) const;
    void OnAvatarLoaded(const AvatarRecord& record, const Image& picture);

    static inline Ref<Registry> m_instance;
    Shared<Texture> atlas;
    Shared<SpriteCollection> spriteCollection;
    std::vector<RegistryRecord> atlasIndex;
    Ref<Sheduler::TasksSheduler> m_sheduler;
};
}
