#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "game/options/GameDataModes.h"

// Shows what belongs to the battle's mode, such as the teams' flags, and hides what belongs to the others.
class GameModeObjectsSwitcher : public Component {
public:
    struct DummyClass {  // what belongs to one mode
        GameDataModes::GameMode gameMode = GameDataModes::GameMode::Unknown;
        std::vector<Ref<SceneObject>> list;
    };
    std::vector<DummyClass> objects;  // where one stands in two lists, the later decides

    void WhenWoken() override;
    void BeforeFirstFrame() override { Switch(); }

private:
    void Switch();
};
