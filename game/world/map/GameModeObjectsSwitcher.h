#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "game/link/profile/GameDataModes.h"

// Shows the objects of the battle's mode, such as the teams' flags, and hides those of the other modes.
class GameModeObjectsSwitcher : public Component {
public:
    struct DummyClass {  // the objects of one mode
        GameData::GameMode gameMode = GameData::GameMode::Unknown;
        std::vector<Ref<SceneObject>> list;
    };
    std::vector<DummyClass> objects;  // if an object is in two lists, the later one decides

    void WhenWoken() override;
    void BeforeFirstFrame() override { Switch(); }

private:
    void Switch();
};
