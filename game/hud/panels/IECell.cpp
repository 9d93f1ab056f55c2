#include "game/hud/panels/IECell.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(IECell, Component, sprite, timerTextMesh)

void IECell::Timer(int seconds) {
    timer = std::max(seconds, 0);
    timerTextMesh->text = std::to_string(timer);
}
