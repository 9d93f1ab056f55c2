#include "game/gui/labels/MoneyUpdater.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/MiscToolsNumbers.h"

SCENE_CLASS(MoneyUpdater, Component, goldLable, silverLable)

void MoneyUpdater::WhenWoken() {
    Dispatcher::Subscribe(EventId::ProfileMoneyChange, this, &MoneyUpdater::UpdateMoney);
    Dispatcher::Subscribe(EventId::AfterHangarInit, this, &MoneyUpdater::UpdateMoney);
    UpdateMoney();
}

void MoneyUpdater::UpdateMoney() {
    goldLable->text = MiscTools::GetCultureSpecificFormatOfNumber(ProfileInfo::Gold());
    silverLable->text = MiscTools::GetCultureSpecificFormatOfNumber(ProfileInfo::Silver());
}
