#include "game/startup/QuitOnEscapeOrBack.h"

#include "engine/data/SceneClass.h"
#include "engine/input/RawInput.h"
#include "game/gui/windows/MessageBox.h"
#include "game/options/GameData.h"

SCENE_CLASS(QuitOnEscapeOrBack, Component)

// A phone's back key arrives as Escape, too.
void QuitOnEscapeOrBack::EachFrame() {
    if (RawInput::Pressed(Key::Escape) && !MessageBox::IsShown()) GameData::QuitGame();
}
