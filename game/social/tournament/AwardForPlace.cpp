#include "game/social/tournament/AwardForPlace.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/link/texts/LabelLocalizationAgent.h"

SCENE_RECORD(Tanks::Models::MoneyIcon, sprMoney)
SCENE_RECORD(Tanks::Models::AwardForPlace, awardContainer, awardPlace, awardAmount, moneyIcon)

void Tanks::Models::MoneyIcon::SetCurrency(ProfileInfo::PriceCurrency shown) {
    currency = shown;
    sprMoney->picture = ProfileInfo::Price(0, currency).SpriteName();
}

void Tanks::Models::AwardForPlace::Show(const std::string& place, const ProfileInfo::Price& award) {
    awardPlace->Parameter(place);
    awardAmount->text = award.LocalizedValue();
    moneyIcon.SetCurrency(award.currency);
}
