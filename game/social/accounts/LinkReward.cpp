#include "game/social/accounts/LinkReward.h"

#include <algorithm>

#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/gui/tools/MiscToolsLooks.h"
#include "game/link/profile/Price.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/social/networks/GameDataSocial.h"
#include "game/social/networks/SocialSettings.h"

void ShowLinkReward(const Ref<TextMesh>& amount, const Ref<SlicedSprite>& icon) {
    const auto& reward = GameData::socialActivationReward;
    if (amount) amount->text = reward ? reward->LocalizedValue() : "";
    if (!reward) return;
    if (amount) MiscTools::SetMoneySpecificColorIfCan(amount, reward);
    if (!icon) return;
    icon->picture = reward->SpriteName();
    icon->dimensions = icon->PictureSize();
}

bool ProfileInfo::IsNeededToShowRewardForLinkSocial() {
    // Either the rewarded action or the link itself shows that the player has linked a network.
    const bool wasRewarded = std::ranges::find(socialActivity, SocialAction::activated) != socialActivity.end();
    return !SocialSettings::AvailableSocialServices().empty() && !wasRewarded && !isSocialActivated &&
           IsAny(GameData::socialActivationReward);
}
