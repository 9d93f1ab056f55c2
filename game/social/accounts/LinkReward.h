#pragma once

#include "engine/objects/Tracked.h"

class SlicedSprite;
class TextMesh;

// Shows the reward for the first link to a social network. Either widget may be missing. Without a reward, the label is empty and the icon
// stays as it is.
void ShowLinkReward(const Ref<TextMesh>& amount, const Ref<SlicedSprite>& icon);

namespace ProfileInfo {
bool IsNeededToShowRewardForLinkSocial();
}
