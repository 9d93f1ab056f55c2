#pragma once

#include <deque>

#include "game/gui/pages/IQueueablePage.h"
#include "game/social/players/WeeklyAward.h"
#include "game/social/tournament/AreaWindow.h"
#include "game/social/tournament/AwardForPlace.h"

// Shows the player's awards from the weekly tournament one after another. The game server has already paid them.
class WeeklyAwards : public AreaWindow, public IQueueablePage {
public:
    static inline Ref<WeeklyAwards> Instance;

    Ref<TextMesh> awardLabel;
    Tanks::Models::AwardForPlace awardForPlace;

    // Called by the template's buttons.
    void TakeWeeklyAwardsBtn();
    void ShareWeeklyAwardsBtn();

    void BeforeActivation() override;
    void Activated() override {}
    void WhenWoken() override;

private:
    void EnqueueWeeklyAwards();
    void OnWeeklyAwardsChanged();
    void OnPageChange(const std::string& previous, const std::string& page);
    void EnqueueWhatIsLeft();
    void ShowWeeklyAwardPage(const Tanks::Models::WeeklyAward& award);

    std::deque<Tanks::Models::WeeklyAward> weeklyAwards;
    Tanks::Models::WeeklyAwardsArea awardArea{};
};
