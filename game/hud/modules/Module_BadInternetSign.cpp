#include "game/hud/modules/Module_BadInternetSign.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/tweens/TweenBase.h"

SCENE_CLASS(Module_BadInternetSign, InterfaceModuleBase, tweenScript)

void Module_BadInternetSign::WhenWoken() {
    InterfaceModuleBase::WhenWoken();
    if (!tweenScript) tweenScript = object.Get<TweenBase>();
    Dispatcher::Subscribe(EventId::HighPingAlarm, this, &Module_BadInternetSign::OnHighPingAlarm);
    Dispatcher::Subscribe(EventId::BattleEnd, this, &Module_BadInternetSign::Hide);
}

void Module_BadInternetSign::OnHighPingAlarm(bool isOn) {
    if (BattleController::IsBattleFinished()) return Hide();
    if (tweenScript) tweenScript->SetActiveAnimation(isOn);
    SetActive(isOn);
}
