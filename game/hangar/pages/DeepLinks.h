#pragma once

#include <string>

#include "engine/objects/Component.h"

// Opens the hangar page named by the link that started the game, such as "drovane://garage", once per run.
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
