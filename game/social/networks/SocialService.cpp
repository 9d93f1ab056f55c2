#include "game/social/networks/SocialService.h"

#include "game/social/networks/LinkAccountPage.h"

void SocialService::OpenSettingsSocialTab() {
    LinkAccountPage::OpenPageStatic();
}
