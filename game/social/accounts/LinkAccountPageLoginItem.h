#pragma once

#include "game/social/accounts/NetworkRow.h"

class ClickableItem;
class TextMesh;

// The row that logs the player in to one network.
class LinkAccountPageLoginItem : public NetworkRow {
public:
    Event<> LoginSucceed;

    Ref<SceneObject> loginGroup;   // shown until the player is logged in
    Ref<SceneObject> failureNote;  // shown after a failed attempt; may be missing
    Ref<ClickableItem> loginButton;
    std::vector<Ref<TextMesh>> socialNetworkName;

    void Initialize(Ref<ISocialService> service);

    void WhenWoken() override;

private:
    void OnClick();
    void OnLoginSucceed();
    void OnLoginFail();
    void EndWaiting();

    Ref<ISocialService> socialService;
    bool loginRequestSended = false;
};
