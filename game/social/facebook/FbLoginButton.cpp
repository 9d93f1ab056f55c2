#include "game/social/facebook/FbLoginButton.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/tools/DT.h"

SCENE_CLASS(FbLoginButton, Component, activateGO, loginGO, lFbRewardMoney, moneyIcon)

void FbLoginButton::WhenWoken() {
    if (!lFbRewardMoney) DT::LogError("lFbRewardMoney is null!");
    if (!moneyIcon) DT::LogError("moneyIcon is null");
}

void FbLoginButton::isActivateMode(bool on) {
    m_isActivate = on;
    ApplyMode();
}

void FbLoginButton::ApplyMode() {
    if (activateGO) activateGO->Active(m_isActivate);
    if (loginGO) loginGO->Active(!m_isActivate);
}
