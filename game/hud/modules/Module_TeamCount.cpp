#include "game/hud/modules/Module_TeamCount.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/tools/HelpToolsLooks.h"
#include "game/link/profile/ProfileOperations.h"

SCENE_CLASS(Module_TeamCount, InterfaceModuleBase, ourTeamCountLabels, enemyTeamCountLabels, hideIfStatTableAppears)

static bool InTeams() {
    return BattleController::Instance && BattleController::Instance->IsTeamMode();
}

void Module_TeamCount::BeforeFirstFrame() {
    InterfaceModuleBase::BeforeFirstFrame();
    if (ProfileInfo::IsBattleTutorial()) return;
    Dispatcher::Subscribe(EventId::TeamScoreChanged, this, &Module_TeamCount::Refresh);
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &Module_TeamCount::OnMainTankAppeared);
    if (hideIfStatTableAppears)
        Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, this, &Module_TeamCount::OnStatTableChangeVisibility);
    Refresh();
}

void Module_TeamCount::OnMainTankAppeared() {
    SetActive(InTeams());
}

void Module_TeamCount::OnStatTableChangeVisibility(bool isShown) {
    if (InTeams()) GiveWayToStatTable(isShown);
}

void Module_TeamCount::Refresh() {
    HelpTools::SetTextToAllLabelsInCollection(ourTeamCountLabels, std::to_string(ScoreCounter::FriendTeamScore));
    HelpTools::SetTextToAllLabelsInCollection(enemyTeamCountLabels, std::to_string(ScoreCounter::EnemyTeamScore));
}
