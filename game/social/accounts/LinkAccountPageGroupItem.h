#pragma once

#include "game/social/accounts/NetworkRow.h"

class ClickableItem;
class TextMesh;

// The row for one group, which players can join, and visit once they are members.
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
