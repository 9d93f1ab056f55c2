#include "game/social/networks/SocialSettings.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"

SCENE_CLASS(SocialSettings, Component)

Event<> SocialSettings::OnLastInviteChanged;

void SocialSettings::BeforeFirstFrame() {
    Dispatcher::Send(EventId::AfterWebPlatformDefined);
}
