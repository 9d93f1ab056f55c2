#include "game/social/accounts/LinkAccountPageLoginItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/gui/windows/BravikSplashScreen.h"

SCENE_CLASS(LinkAccountPageLoginItem, NetworkRow, loginGroup, failureNote, loginButton, socialNetworkName)

void LinkAccountPageLoginItem::WhenWoken() {
    loginButton->OnClick += {this, &LinkAccountPageLoginItem::OnClick};
}

void LinkAccountPageLoginItem::Initialize(Ref<ISocialService> service) {
    socialService = service;
    loginRequestSended = false;
    for (const auto& label : socialNetworkName) label->text = SocialSettings::platformToName.at(service->Platform());
    ShowLogo(service->Platform());
    service->LoginSucceed += {this, &LinkAccountPageLoginItem::OnLoginSucceed};
    service->LoginFail += {this, &LinkAccountPageLoginItem::OnLoginFail};
}

void LinkAccountPageLoginItem::OnClick() {
    if (std::exchange(loginRequestSended, true)) return;
    if (failureNote) failureNote->Active(false);
    BravikSplashScreen::SetActiveWaitingIndicator(true);
    socialService->Login();
}

void LinkAccountPageLoginItem::OnLoginSucceed() {
    loginGroup->Active(false);  // for good, because the page creates new rows after a login
    EndWaiting();
    LoginSucceed();
}

void LinkAccountPageLoginItem::OnLoginFail() {
    if (failureNote) failureNote->Active(true);
    EndWaiting();
}

void LinkAccountPageLoginItem::EndWaiting() {
    BravikSplashScreen::SetActiveWaitingIndicator(false);
    loginRequestSended = false;
}
