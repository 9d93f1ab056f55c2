#include "game/link/networks/SocialService.h"

#include "game/link/networks/SocialLogin.h"

void SocialService::OpenSettingsSocialTab() {
    SocialLogin::OnLoginRequired();  // an event: LinkAccountPage opens
}
