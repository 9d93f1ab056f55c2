#pragma once

#include "game/progress/rewards/DailyBonusInfo.h"
#include "game/progress/rewards/PrizeTile.h"

class ActivatedUpDownButton;
class BaseSprite;

// One day of the daily bonus: taken, today's, to come, or lost by a missed day. Each of its looks may be missing.
class DailyBonusItem : public PrizeTile {
public:
    std::vector<Ref<TextMesh>> dayNumLabels;
    Ref<BaseSprite> currencySprite;
    Ref<ActivatedUpDownButton> objectsToChangeAlphaWhenDayPassed, objectsToActivateForCurrentDay, objectsToActivateInFutureDays,
        objectsToActivateInMissedDays;
    Ref<ActivatedUpDownButton> specialActivator;  // a look that several states share:
    bool specialActivator_passedDay = false, specialActivator_curDay = false, specialActivator_futureDay = false,
         specialActivator_missedDay = false;

    int DayIndex() const { return data.day - 1; }

    void Initialize(const std::vector<std::any>& parameters) override;
    std::string GetUniqId() const override { return std::to_string(DayIndex()); }
    void UpdateElements() override;

private:
    DailyBonusInfo data;
};
