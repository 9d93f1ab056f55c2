#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "game/link/catalogue/EntityData.h"

class ScrollableArea;
class ToggleButton;
class WaitingIndicatorBase;

// An entry of a catalogue in a shop's strip. It updates itself whenever it is shown.
class ShopItemCell : public Component {
public:
    static constexpr float CELL_SPACING = 33;  // in interface units

    Ref<ToggleButton> toggle;  // its object has the LayoutBox that determines the cell's width
    Ref<ScrollableArea> ParentScrollableArea;
    Ref<WaitingIndicatorBase> waitingIndicator;  // shown while a request for the entry is in progress

    virtual std::string ButtonNamePrefix() const = 0;
    virtual Shared<EntityData> Data() { return data; }
    virtual void Data(Shared<EntityData> entry) { data = std::move(entry); }
    template <class T>
    Shared<T> GetData() {  // null if it has another type
        return Data().template As<T>();
    }

    // Sets the entry, names the object after it ("btnVehicle_3") and puts the cell in the next place in the strip.
    virtual void Init(const Shared<EntityData>& entry, const Ref<ScrollableArea>& strip);
    virtual void UpdateElements() {}
    void RotateWaitingIndicator(bool on);

    static void ResetCellOffset();  // the next cell will be the first in a strip

    void WhenEnabled() override { UpdateElements(); }

private:
    void InitScrollableArea(const Ref<ScrollableArea>& strip);

    static inline float cellOffsetX = 0;  // where the next cell begins
    Shared<EntityData> data;
};
