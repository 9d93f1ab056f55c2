#pragma once

#include "engine/objects/Component.h"

// Runs routines for code that has no component; they go on when the scene changes.
class RoutineHelper : public Component {
public:
    static inline Ref<RoutineHelper> instance;

    static Routine Play(Routine routine);  // does nothing before the loading scene has created the instance
    static void Stop(const Routine& routine) { routine.Stop(); }

    void WhenWoken() override;
};
