#pragma once

#include <string>

#include "engine/objects/Component.h"

// Opens the hangar's page that the link names by which the player came: "drovane://garage". Once for each start of the program.
class DeepLinks : public Component {
public:
    static inline Ref<DeepLinks> Instance;

    void WhenWoken() override;

private:
    void OnActiveSceneChanged();
    void HangarInitHandler();
    Routine GetAppLink();

    bool linkProcessed = false;
};
