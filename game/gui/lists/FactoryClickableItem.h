#pragma once

#include "engine/objects/Component.h"

class ScrollableArea;

// Base of cells that react to taps, except while the list is being swiped.
class FactoryClickableItem : public Component {
public:
    virtual Ref<::ScrollableArea> ScrollableArea() const { return scrollableArea; }
    virtual void ScrollableArea(Ref<::ScrollableArea> area) { scrollableArea = std::move(area); }

protected:
    bool IsSwiped() const;  // if so, lifting the finger from a button isn't a tap

private:
    Ref<::ScrollableArea> scrollableArea;
};
