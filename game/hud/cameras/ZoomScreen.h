#pragma once

#include "game/foundation/events/EventInfo.h"
#include "game/hud/panels/InterfaceModuleBase.h"

// What lies over the picture while the camera is zoomed.
class ZoomScreen : public InterfaceModuleBase {
public:
    void WhenWoken() override;

private:
    void OnZoomStateChanged();
    void OnTankKilled(EventId id, EventInfo* info);
    void OnStatTableChangeVisibility(EventId id, EventInfo* info);
};
