#include "game/world/map/GameModeObjectsSwitcher.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/tools/MiscToolsScene.h"

SCENE_RECORD(GameModeObjectsSwitcher::DummyClass, gameMode, list)
SCENE_CLASS(GameModeObjectsSwitcher, Component, objects)

void GameModeObjectsSwitcher::WhenWoken() {
    Dispatcher::Subscribe(EventId::GameModeChanged, this, &GameModeObjectsSwitcher::Switch);
}

void GameModeObjectsSwitcher::Switch() {
    for (const auto& [gameMode, list] : objects) MiscTools::SetObjectsActivity(list, GameData::IsMode(gameMode));
}
