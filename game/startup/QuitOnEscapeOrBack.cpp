#include "game/startup/QuitOnEscapeOrBack.h"

#include "engine/data/SceneClass.h"
#include "engine/input/RawInput.h"
#include "game/options/GameData.h"
#include "game/startup/MessageBox.h"

SCENE_CLASS(QuitOnEscapeOrBack, Component)

// A phone's back key arrives as Escape, too.
void QuitOnEscapeOrBack::EachFrame() {
    if (RawInput::Pressed(Key::Escape) && !MessageBox::IsShown()) GameData::QuitGame();
}
