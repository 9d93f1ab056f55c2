#include "game/hangar/pages/GameInfo.h"

#include "game/options/Interface.h"

std::string Scripts::Common::GameInfo::GetHangarSceneSceneObjectName(Interface interface, bool isVip) {
    if (interface != Interface::Drovane) return "";
    return isVip ? "Hangar_Drovane_Premium" : "Hangar_Drovane_Standart";
}
