#include "game/progress/rewards/DailyBonusItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/progress/rewards/GameDataRewards.h"

SCENE_CLASS(DailyBonusItem, PrizeTile, dayNumLabels, currencySprite, objectsToChangeAlphaWhenDayPassed, objectsToActivateForCurrentDay,
            objectsToActivateInFutureDays, objectsToActivateInMissedDays, specialActivator, specialActivator_passedDay,
            specialActivator_curDay, specialActivator_futureDay, specialActivator_missedDay)

void DailyBonusItem::Initialize(const std::vector<std::any>& parameters) {
    data = std::any_cast<DailyBonusInfo>(parameters.at(0));
    object.name = Format("day_{0:00}", data.day);
    UpdateElements();
}

void DailyBonusItem::UpdateElements() {
    // 1. The prize.
    ShowPrize(data.entity, data.bgType);
    for (const auto& label : dayNumLabels)
        if (label) label->text = std::to_string(data.day);
    if (currencySprite) {
        currencySprite->object.Active(data.entity.type == Bravik::EntityTypes::money);
        currencySprite->picture = data.entity.Price().SpriteName();
    }

    // 2. The state. Each missed day costs the player a day at the end of the cycle.
    const bool missed = DayIndex() >= std::ssize(*GameData::dailyBonusInfos) - ProfileInfo::dailyBonusMissed;
    const bool today = !missed && data.day == ProfileInfo::dailyBonusDay;
    const bool taken = !missed && data.day < ProfileInfo::dailyBonusDay;
    const bool toCome = !missed && !today && !taken;
    const auto show = [](const Ref<ActivatedUpDownButton>& look, bool on) {
        if (look) look->Activated(on);
    };
    show(objectsToActivateInMissedDays, missed);
    show(objectsToActivateForCurrentDay, today);
    show(objectsToChangeAlphaWhenDayPassed, taken);
    show(objectsToActivateInFutureDays, toCome);
    show(specialActivator, (missed && specialActivator_missedDay) || (today && specialActivator_curDay) ||
                               (taken && specialActivator_passedDay) || (toCome && specialActivator_futureDay));
}
