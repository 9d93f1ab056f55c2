#include "game/link/networks/SocialService.h"

#include "game/social/accounts/LinkAccountPage.h"

void SocialService::OpenSettingsSocialTab() {
    LinkAccountPage::OpenPageStatic();
}
