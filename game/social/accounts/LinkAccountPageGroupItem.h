#pragma once

#include "game/social/accounts/NetworkRow.h"

class ClickableItem;
class TextMesh;

// The row of one group: who isn't a member can join it, who is can visit it.
class LinkAccountPageGroupItem : public NetworkRow {
public:
    Ref<ClickableItem> joinGroupButton, linkButton;
    Ref<SceneObject> joinGroupRoot, linkGroupRoot;
    std::vector<Ref<TextMesh>> nameLabels;

    void Initialize(Shared<SocialNetworkGroup> group);

    void WhenWoken() override;

private:
    void Refresh();
    void OnJoinClick();
    void OnLinkClick();

    Shared<SocialNetworkGroup> socialNetworkGroup;
};
