#include "game/social/players/Avatar.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(Avatar, Component, unknownAvatarSprite, avatarTexture)

void Avatar::Init(const Tanks::Models::Player&) {
    avatarTexture->object.Active(false);
    if (unknownAvatarSprite) unknownAvatarSprite->object.Active(true);
}
