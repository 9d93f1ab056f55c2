#pragma once

#include <deque>

#include "game/gui/pages/IQueueablePage.h"
#include "game/progress/tournament/AreaWindow.h"
#include "game/progress/tournament/AwardForPlace.h"
#include "game/social/players/WeeklyAward.h"

// Shows what the player has won in the week's tournament, one award after the other. The game server has paid them already.
class WeeklyAwards : public AreaWindow, public IQueueablePage {
public:
    static inline Ref<WeeklyAwards> Instance;

    Ref<TextMesh> awardLabel;
    Tanks::Models::AwardForPlace awardForPlace;

    // Its template's buttons call these.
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
