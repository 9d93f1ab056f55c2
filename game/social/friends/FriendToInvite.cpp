#include "game/social/friends/FriendToInvite.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/LayoutBox.h"
#include "game/gui/avatars/Avatar.h"
#include "game/gui/windows/MessageBox.h"
#include "game/link/analytics/GAEvent.h"
#include "game/link/texts/Localizer.h"
#include "game/social/networks/NetworkTools.h"
#include "game/social/networks/SocialSettings.h"
#include "game/social/vk/VKSdk.h"

SCENE_CLASS(FriendToInvite, Component, Name, avatar, layout, bgRenderer, Invite)

static void OnInvited() {
    if (SocialSettings::IsBonusForInviteAvailable())
        NetworkTools::ClaimFuelForInvite(GAEvent::Action::GotViaVKAndroidInvitation, /*granted=*/{});
}

static void OnRefused(int code) {
    constexpr int tooManyRequests = 9, accessDenied = 15;
    if (code == accessDenied) MessageBox::Show(MessageBox::Type::Info, Localizer::GetText("vkInviteDisallowed"));
    if (code == tooManyRequests) MessageBox::Show(MessageBox::Type::Info, Localizer::GetText("vkFloodControl"));
}

float FriendToInvite::Height() const {
    return layout ? layout->area.height : bgRenderer->Bounds().max.y - bgRenderer->Bounds().min.y;
}

void FriendToInvite::Init(const Vkontakte::VkUser& shown) {
    user = shown;
    avatar->Init(Tanks::Models::Player(SocialPlatform::Vkontakte, user.Id));
    avatar->DownloadAvatar();
    Name->text = user.FirstName + " " + user.LastName;
}

void FriendToInvite::Invite() {
    Vkontakte::VKSdk::SendRequest(user.Id, {&OnInvited}, {&OnRefused});
}
