#include "game/social/accounts/LinkAccountPageLogoutItem.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/ClickableItem.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/link/texts/Localizer.h"
#include "game/social/accounts/SocialUserInfoView.h"

SCENE_CLASS(LinkAccountPageLogoutItem, NetworkRow, logoutGroup, logoutButton, socialUserInfoView)

void LinkAccountPageLogoutItem::WhenWoken() {
    logoutButton->OnClick += {this, &LinkAccountPageLogoutItem::OnClick};
}

void LinkAccountPageLogoutItem::Initialize(Ref<ISocialService> service) {
    socialService = service;
    service->LogoutSucceed += {this, &LinkAccountPageLogoutItem::OnLogoutSucceed};
    ShowLogo(service->Platform());
    Refresh();
}

void LinkAccountPageLogoutItem::Refresh() {
    logoutGroup->Active(socialService->IsLoggedIn());
    socialUserInfoView->Initialize(socialService);
}

void LinkAccountPageLogoutItem::OnClick() {
    MessageBox::Show(MessageBox::Type::Question, Localizer::GetText("lblLogoutConfirmText"), {this, &LinkAccountPageLogoutItem::OnAnswer});
}

void LinkAccountPageLogoutItem::OnAnswer(MessageBox::Answer answer) {
    if (answer == MessageBox::Answer::Yes) socialService->Logout();
}

void LinkAccountPageLogoutItem::OnLogoutSucceed() {
    Refresh();
    BravikSplashScreen::SetActiveWaitingIndicator(false);  // this row never shows the indicator, but a login row may have left it on
    LogoutSucceed();
}
