#pragma once

#include "engine/sprites/ClickableItem.h"
#include "game/foundation/EventInfo.h"

class ActivatedUpDownButton;

// Asks the camera for the zoom, and shows whether it is on.
class ZoomButton : public Component {
public:
    static inline Ref<ZoomButton> Instance;

    Ref<ClickableItem> sprZoom;
    Ref<ActivatedUpDownButton> activationScript;  // may be missing

    Ref<ClickableItem> UIItem() const { return sprZoom; }

    void WhenWoken() override;
    void BeforeFirstFrame() override { UpdateButton(); }

protected:
    virtual void UpdateButton() {}

private:
    void ChangeZoomState();
    void OnZoomStateChanged();
    void OnTankKilled(EventId id, EventInfo* info);
};
