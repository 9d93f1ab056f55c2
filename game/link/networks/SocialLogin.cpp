#include "game/link/networks/SocialLogin.h"

#include "engine/device/Device.h"
#include "game/link/networks/SocialService.h"

Event<> SocialLogin::OnLastInviteChanged, SocialLogin::OnLoginRequired;

ISocialService& SocialLogin::GetSocialService() {
    static SocialService loggedOut;
    return service ? *service : loggedOut;
}

bool SocialLogin::IsWebPlatform() {
    return Device::Platform() == Device::RuntimePlatform::WebPlayer;
}
