/*
 * Asks the Registry for the picture of `platform` and `uid`, and puts it on the object's sprite
 * when OnAvatar gets the answer. Both fields come from scene data or from LoadAvatar's arguments.
 */
#include "game/spare/SpriteAvatar.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/Sprite.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/avatars/Registry.h"

SCENE_CLASS(SpriteAvatar, Component, platform, uid)

using namespace SocialNetworks::Avatars;

void SpriteAvatar::LoadAvatar() {
    if (platform != SocialPlatform::Undefined && !uid.empty())
        Registry::Instance()->GetAvatar(platform, uid, {this, &SpriteAvatar::OnAvatar});
}

void SpriteAvatar::LoadAvatar(SocialPlatform ofNetwork, std::string userId) {
    platform = ofNetwork;
    uid = std::move(userId);
    LoadAvatar();
}

void SpriteAvatar::OnAvatar(bool success, const Shared<AvatarRecord>& record) {
    // An answer can come after the fields have changed: if "1" was asked for and then "2", the one
    // for "1" is dropped here.
    if (!success || record->Platform != platform || record->Uid != uid) return;
    avatarRec = record;
    Ref<BaseSprite> sprite = object.Get<BaseSprite>();
    if (!sprite) {
        DT::Log("SpriteAvatar - Missing sprite object. Creating.");
        sprite = object.Add<Sprite>();
    }
    record->ShowOn(*sprite);
}
