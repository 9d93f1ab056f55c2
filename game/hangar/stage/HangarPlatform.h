#pragma once

#include "engine/objects/SceneObject.h"

// Shows the vehicle that is installed for battle, on its own object.
class HangarPlatform : public Component {
public:
    void WhenWoken() override;
    void BeforeFirstFrame() override { Refresh(); }

private:
    void Refresh() { ShowInstalled(); }
    Task<> ShowInstalled();
    void Paint();  // with the camouflage that it wears

    int shownId = 0;
    Ref<SceneObject> vehicle;
};
