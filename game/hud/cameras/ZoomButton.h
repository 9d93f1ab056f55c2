#pragma once

#include "engine/widgets/ClickableItem.h"
#include "game/battle/course/BattleEvents.h"

struct IActivated;

// Switches the camera's zoom on and off, and shows whether it is on.
class ZoomButton : public Component {
public:
    static inline Ref<ZoomButton> Instance;

    Ref<ClickableItem> sprZoom;
    Ref<IActivated> activationScript;  // may be missing

    void WhenWoken() override;
    void BeforeFirstFrame() override { UpdateButton(); }

    // Spare: nothing calls these.
    Ref<ClickableItem> UIItem() const { return sprZoom; }

protected:
    virtual void UpdateButton() {}  // spare: for derived buttons, of which there are none yet

private:
    void OnTankKilled(const Kill& kill);
    void ChangeZoomState();
    void OnZoomStateChanged();
};
