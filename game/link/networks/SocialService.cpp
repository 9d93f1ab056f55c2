#include "game/link/networks/SocialService.h"

#include "game/gui/pages/GUIPager.h"

void SocialService::OpenSettingsSocialTab() {
    if (GUIPager::Instance) GUIPager::SetActivePage("LinkAccountPage", {.AddToHistory = false});
}
