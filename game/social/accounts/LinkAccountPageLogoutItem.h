#pragma once

#include "game/gui/windows/MessageBox.h"
#include "game/social/accounts/NetworkRow.h"

class SocialUserInfoView;

// The row that shows who is logged in, with a logout button.
class LinkAccountPageLogoutItem : public NetworkRow {
public:
    Event<> LogoutSucceed;

    Ref<SceneObject> logoutGroup;
    Ref<ClickableItem> logoutButton;
    Ref<SocialUserInfoView> socialUserInfoView;

    void Initialize(Ref<ISocialService> service);

    void WhenWoken() override;

private:
    void Refresh();
    void OnClick();
    void OnAnswer(MessageBox::Answer answer);
    void OnLogoutSucceed();

    Ref<ISocialService> socialService;
};
