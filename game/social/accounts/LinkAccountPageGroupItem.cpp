#include "game/social/accounts/LinkAccountPageGroupItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/social/networks/SocialNetworkGroup.h"

SCENE_CLASS(LinkAccountPageGroupItem, NetworkRow, joinGroupButton, linkButton, joinGroupRoot, linkGroupRoot, nameLabels)

void LinkAccountPageGroupItem::WhenWoken() {
    joinGroupButton->OnClick += {this, &LinkAccountPageGroupItem::OnJoinClick};
    linkButton->OnClick += {this, &LinkAccountPageGroupItem::OnLinkClick};
}

void LinkAccountPageGroupItem::Initialize(Shared<SocialNetworkGroup> group) {
    socialNetworkGroup = group;
    group->Joined += {this, &LinkAccountPageGroupItem::Refresh};
    group->JoinFailed += {this, [] { TellPlayer("msgJoinGroupFailed"); }};
    for (const auto& label : nameLabels) label->text = group->Info.Name;
    ShowLogo(group->Info.Platform);
    Refresh();
}

void LinkAccountPageGroupItem::Refresh() {
    joinGroupRoot->Active(!socialNetworkGroup->IsMember);
    linkGroupRoot->Active(socialNetworkGroup->IsMember);
}

void LinkAccountPageGroupItem::OnJoinClick() {
    socialNetworkGroup->Join();
}

void LinkAccountPageGroupItem::OnLinkClick() {
    HelpTools::OpenURL(socialNetworkGroup->Info.Url);
}
