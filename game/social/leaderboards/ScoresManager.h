#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

class ScoresController;

// Creates the hangar's leaderboard box, and fetches the boards once per visit. The box stays hidden until it is filled, and hidden objects
// run no routines, so this component fills it.
class ScoresManager : public Component {
public:
    static inline Ref<ScoresManager> Instance;

    Ref<SceneObject> scoresTemplate, templateContainer;

    void WhenWoken() override;

private:
    void Init();
    Routine SaveScoresToServer();  // the answer contains the boards

    Ref<ScoresController> m_controller;
};
