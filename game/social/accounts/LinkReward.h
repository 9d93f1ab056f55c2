#pragma once

#include "engine/objects/Tracked.h"

class SlicedSprite;
class TextMesh;

// Shows what a player gets for his first link to a network. Either widget may be missing; without a reward the label is empty, and the icon
// stays as it is.
void ShowLinkReward(const Ref<TextMesh>& amount, const Ref<SlicedSprite>& icon);
