#include "game/social/accounts/LinkReward.h"

#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/gui/tools/MiscToolsLooks.h"
#include "game/link/profile/Price.h"
#include "game/options/GameData.h"

void ShowLinkReward(const Ref<TextMesh>& amount, const Ref<SlicedSprite>& icon) {
    const auto& reward = GameData::socialActivationReward;
    if (amount) amount->text = reward ? reward->LocalizedValue() : "";
    if (!reward) return;
    if (amount) MiscTools::SetMoneySpecificColorIfCan(amount, reward);
    if (!icon) return;
    icon->picture = reward->SpriteName();
    icon->dimensions = icon->PictureSize();
}
