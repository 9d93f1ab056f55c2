#pragma once

#include <string>

#include "engine/objects/SceneObject.h"
#include "game/link/profile/Price.h"

class BaseSprite;
class LabelLocalizationAgent;
class TextMesh;

namespace Tanks::Models {

struct MoneyIcon {
    Ref<BaseSprite> sprMoney;
    ProfileInfo::PriceCurrency currency{};

    void SetCurrency(ProfileInfo::PriceCurrency shown);
};

// A line that tells what a place in the tournament brings.
struct AwardForPlace {
    Ref<SceneObject> awardContainer;  // the whole line: a page hides those that it has no award for
    Ref<LabelLocalizationAgent> awardPlace;
    Ref<TextMesh> awardAmount;
    MoneyIcon moneyIcon;

    void Show(const std::string& place, const ProfileInfo::Price& award);
};

}
