#include "game/hud/modules/Module_ButtonOpenBattleSettings.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"

SCENE_CLASS(Module_ButtonOpenBattleSettings, InterfaceModuleBase)

void Module_ButtonOpenBattleSettings::WhenWoken() {
    InterfaceModuleBase::WhenWoken();
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &Module_ButtonOpenBattleSettings::Show);
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, this, &Module_ButtonOpenBattleSettings::GiveWayToStatTable);
}
