#include "game/gui/windows/PingIndicator.h"

#include "engine/data/SceneClass.h"
#include "game/gui/pages/ActivationScript.h"

namespace Bravik::Loading {
SCENE_CLASS(PingIndicator, Component, activationScript, pingGood, pingNormal)

void PingIndicator::SetPing(int milliseconds) {
    activationScript->State(milliseconds <= pingGood ? 1 : milliseconds <= pingNormal ? 2 : 3);
}
}
