#pragma once

#include "game/progress/rewards/DailyBonusInfo.h"
#include "game/progress/rewards/PrizeTile.h"

class ActivatedUpDownButton;
class BaseSprite;

// One day of the daily bonus: taken, today's, still to come, or lost because a day was missed. The objects for any of these may be missing.
class DailyBonusItem : public PrizeTile {
public:
    std::vector<Ref<TextMesh>> dayNumLabels;
    Ref<BaseSprite> currencySprite;
    Ref<ActivatedUpDownButton> objectsToChangeAlphaWhenDayPassed, objectsToActivateForCurrentDay, objectsToActivateInFutureDays,
        objectsToActivateInMissedDays;
    Ref<ActivatedUpDownButton> specialActivator;  // activated in those states whose flag below is set
    bool specialActivator_passedDay = false, specialActivator_curDay = false, specialActivator_futureDay = false,
         specialActivator_missedDay = false;

    int DayIndex() const { return data.day - 1; }

    void Initialize(const std::vector<std::any>& parameters) override;
    std::string GetUniqId() const override { return std::to_string(DayIndex()); }
    void UpdateElements() override;

private:
    DailyBonusInfo data;
};
