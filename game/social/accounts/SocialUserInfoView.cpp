#include "game/social/accounts/SocialUserInfoView.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/gui/avatars/Avatar.h"
#include "game/social/networks/SocialSettings.h"

SCENE_CLASS(SocialUserInfoView, Component, avatar, nameLabel)

void SocialUserInfoView::Initialize(Ref<ISocialService> service) {
    if (!service->IsLoggedIn()) return;
    const auto player = service->Player();
    if (!player || !player->social) {  // a stored login, while the network can't be reached
        nameLabel->text = SocialSettings::platformToName.at(service->Platform());
        return;
    }
    nameLabel->text = player->social->FirstName + " " + player->social->LastName;
    avatar->Init(*player);
    avatar->DownloadAvatar();
}
