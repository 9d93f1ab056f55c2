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

// A line that shows the award for a place in the tournament.
struct AwardForPlace {
    Ref<SceneObject> awardContainer;  // the whole line; pages hide lines without an award
    Ref<LabelLocalizationAgent> awardPlace;
    Ref<TextMesh> awardAmount;
    MoneyIcon moneyIcon;

    void Show(const std::string& place, const ProfileInfo::Price& award);
};

}
