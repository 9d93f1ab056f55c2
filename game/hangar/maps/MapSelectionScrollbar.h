#pragma once

#include "engine/objects/Component.h"

class ClickableItem;
class MapSelector;
class ScrollableArea;
enum class MapId;

// The strip of maps. Tapping a frame moves it to the middle of the screen. Tapping the one in the middle leads on to the battle.
class MapSelectionScrollbar : public Component {
public:
    static inline Ref<MapSelectionScrollbar> Instance;

    float mapInCenterOffset = 20;  // a frame this close to the middle counts as centred
    float scrollingSpeed = 2;      // a larger value centres frames faster

    Ref<MapSelector> SelectedMap() const;  // null if there are no frames
    void SelectedItemToCenter(Ref<ClickableItem> item);
    void FramesChanged() { isLaidOut = false; }

    void WhenWoken() override;
    void EachFrame() override;
    void WhenDisabled() override { isLaidOut = isCentered = false; }

private:
    void LayOut();
    void StartCentering();
    void StopCentering() { movingSelectedMapToCenter.Stop(); }
    Routine MoveToCenter(Ref<MapSelector> frame);
    void GoOn();

    Ref<::ScrollableArea> ScrollableArea;        // on its own object
    MapId selectedMapId{};                       // not a reference to the frame: frames are recreated when the player's level changes
    bool isLaidOut = false, isCentered = false;  // isCentered: a frame has reached the middle since the strip was shown
    Routine movingSelectedMapToCenter;
};
