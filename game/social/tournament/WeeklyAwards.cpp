#include "game/social/tournament/WeeklyAwards.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/Widgets.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/link/texts/Localizer.h"
#include "game/options/Edition.h"
#include "game/options/Game.h"

SCENE_CLASS(WeeklyAwards, AreaWindow, awardLabel, awardForPlace, TakeWeeklyAwardsBtn, ShareWeeklyAwardsBtn)

static const std::string pageName = "WeeklyAwards";

void WeeklyAwards::WhenWoken() {
    Instance = this;
    // The profile, which contains the awards, may arrive after the hangar has started.
    Dispatcher::Subscribe({EventId::AfterHangarInit, EventId::ProfileInfoLoadedFromServer}, this, &WeeklyAwards::EnqueueWeeklyAwards);
    Dispatcher::Subscribe(EventId::WeeklyAwardsChanged, this, &WeeklyAwards::OnWeeklyAwardsChanged);
    GUIPager::OnPageChange += {this, &WeeklyAwards::OnPageChange};
}

// However the page was closed, the remaining awards are still shown.
void WeeklyAwards::OnPageChange(const std::string& previous, const std::string&) {
    if (previous == pageName) EnqueueWhatIsLeft();
}

void WeeklyAwards::EnqueueWhatIsLeft() {
    if (!weeklyAwards.empty() && !GUIPager::QueueContainsPage(pageName)) GUIPager::EnqueuePage(pageName);
}

// Awards stay in the profile, because the player may leave the hangar before seeing them.
void WeeklyAwards::EnqueueWeeklyAwards() {
    using enum Tanks::Models::WeeklyAwardsArea;
    const JsonPrefs won(ProfileInfo::weeklyAwardsDict);
    weeklyAwards.clear();
    for (const auto area : {World, Country, Region, Clans}) {
        for (const Json& record : won.ValueObjectList(Lowered(ToString(area)))) {
            try {
                const Tanks::Models::WeeklyAward award(area, JsonPrefs(record));
                if (!ProfileInfo::seenWeeklyAwards.contains(award.Id)) weeklyAwards.push_back(award);
            } catch (...) {
                LogFailure("reading a won award");  // the others are still shown
            }
        }
    }
    // A player who is reading an award isn't interrupted.
    if (GUIPager::ActivePageName() != pageName) Dispatcher::Send(EventId::WeeklyAwardsChanged);
}

void WeeklyAwards::OnWeeklyAwardsChanged() {
    if (GUIPager::ActivePageName() != pageName) {
        EnqueueWhatIsLeft();
    } else if (weeklyAwards.empty()) {
        GUIPager::ToMainMenu();
    } else {
        BeforeActivation();
    }
}

void WeeklyAwards::BeforeActivation() {
    if (weeklyAwards.empty()) return;
    ShowWeeklyAwardPage(weeklyAwards.front());
    ProfileInfo::seenWeeklyAwards.insert(weeklyAwards.front().Id);
    weeklyAwards.pop_front();
    ProfileInfo::SaveToServer();
}

void WeeklyAwards::ShowWeeklyAwardPage(const Tanks::Models::WeeklyAward& award) {
    Widgets::IgnoreSecondClick();  // a double click on the previous award mustn't skip this one
    awardArea = award.Area;
    ShowArea(*awardLabel, ToString(awardArea), award.AreaName, Edition::Current().looks.weekAwardRegionHeight);
    awardForPlace.Show(std::to_string(award.Place), award.Award);
    Align();
}

// The award is already paid. This only shows the next one, or closes the page.
void WeeklyAwards::TakeWeeklyAwardsBtn() {
    Dispatcher::Send(EventId::WeeklyAwardsChanged);
}

void WeeklyAwards::ShareWeeklyAwardsBtn() {
    Run(Share(Localizer::GetText(Format("textTournament{0}Post", awardArea))));
}
