#include "game/social/SocialSettings.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/Dispatcher.h"

SCENE_CLASS(SocialSettings, Component)

Event<> SocialSettings::OnLastInviteChanged;

void SocialSettings::BeforeFirstFrame() {
    Dispatcher::Send(EventId::AfterWebPlatformDefined);
}
