#include "game/hud/modules/LonePlayerSign.h"

#include <utility>

#include "engine/data/SceneClass.h"
#include "engine/net/RealtimeClient.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/options/GameData.h"
#include "game/hud/panels/BattleGUI.h"
#include "game/link/texts/Localizer.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/world/sound/AudioDispatcher.h"

SCENE_CLASS(LonePlayerSign, Component, cameSound)

void LonePlayerSign::WhenWoken() {
    instance = this;
    constexpr int afterTheBattle = 4;  // which has cleared the line
    for (const EventId change : {EventId::MainTankAppeared, EventId::TankJoinedBattle, EventId::TankLeftTheGame})
        Dispatcher::Subscribe(change, {this, &LonePlayerSign::Show}, afterTheBattle);
}

void LonePlayerSign::Show() {
    if (GameData::isBotsEnabled || Realtime().OfflineMode() || !BattleController::MyVehicle()) return;
    if (BattleController::TimeRemaining() <= 0) return;  // the others' clocks ended the battle a moment earlier
    const bool wasAlone = std::exchange(isAlone, BattleController::allVehicles.size() < 2);
    hadCompany |= !isAlone;
    if (isAlone && !wasAlone) aloneFrom = BattleController::TimeInBattleNet();
    if (wasAlone && !isAlone) {
        BattleController::Instance->ProlongGameForFree(BattleController::TimeInBattleNet() - aloneFrom);
        Rouse();
    }
    BattleGUI::SetStatusText(Text());
}

// Who has waited long looks elsewhere, and the other one comes shooting.
void LonePlayerSign::Rouse() {
    constexpr float toBeRead = 4;
    CallAfter(toBeRead, &LonePlayerSign::Show);
    if (cameSound) AudioDispatcher::PlayClip(cameSound);
}

std::string LonePlayerSign::Text() {
    if (!isAlone) return IsCallPending(&LonePlayerSign::Show) ? Localizer::GetText("lblOpponentCame") : "";
    const std::string waiting = Localizer::GetText("lblWaitingForOpponent");
    return hadCompany ? waiting : waiting + "\n" + Localizer::GetText("lblBattleWaitsForHim");
}

void LonePlayerSign::EachFrame() {
    if (const auto vehicle = BattleController::MyVehicle(); isAlone && vehicle) vehicle->MarkActivity();
}
