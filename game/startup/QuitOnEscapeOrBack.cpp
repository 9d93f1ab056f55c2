#include "game/startup/QuitOnEscapeOrBack.h"

#include "engine/data/SceneClass.h"
#include "engine/input/RawInput.h"
#include "game/foundation/options/GameData.h"

SCENE_CLASS(QuitOnEscapeOrBack, Component)

void QuitOnEscapeOrBack::EachFrame() {
    if (RawInput::Pressed(Key::Escape)) GameData::QuitGame();
}
