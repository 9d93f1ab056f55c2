#pragma once

#include "engine/sprites/ClickableItem.h"

struct IActivated;

// Asks the camera for the zoom, and shows whether it is on.
class ZoomButton : public Component {
public:
    static inline Ref<ZoomButton> Instance;

    Ref<ClickableItem> sprZoom;
    Ref<IActivated> activationScript;  // may be missing

    Ref<ClickableItem> UIItem() const { return sprZoom; }

    void WhenWoken() override;

private:
    void ChangeZoomState();
    void OnZoomStateChanged();
};
