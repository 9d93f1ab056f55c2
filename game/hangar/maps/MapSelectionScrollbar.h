#pragma once

#include "engine/objects/Component.h"

class ClickableItem;
class MapSelector;
class ScrollableArea;
enum class MapId;

// The strip of maps. A tap brings a frame to the middle of the screen; a tap on the one in the middle goes on to the battle.
class MapSelectionScrollbar : public Component {
public:
    static inline Ref<MapSelectionScrollbar> Instance;

    float mapInCenterOffset = 20;  // a frame so near to the middle counts as there
    float scrollingSpeed = 2;      // a larger one brings frames to the middle sooner

    Ref<MapSelector> SelectedMap() const;  // none without frames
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
    MapId selectedMapId{};                       // not the frame, which is made anew with each level
    bool isLaidOut = false, isCentered = false;  // the latter once a frame has come to the middle since the strip was shown
    Routine movingSelectedMapToCenter;
};
