#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

class ScoresController;

// Makes the hangar's leaderboard box and fetches the boards, once a hangar. The box is hidden until they are in it, and what
// is hidden runs no routines: so this one fills it.
class ScoresManager : public Component {
public:
    static inline Ref<ScoresManager> Instance;

    Ref<SceneObject> scoresTemplate, templateContainer;

    void WhenWoken() override;

private:
    void Init();
    Routine SaveScoresToServer();  // the answer brings the boards

    Ref<ScoresController> m_controller;
};
