#pragma once

#include "engine/objects/Component.h"

class ScrollableArea;

// Base of cells that are tapped: they ignore taps while the list is swiped.
class FactoryClickableItem : public Component {
public:
    virtual Ref<::ScrollableArea> ScrollableArea() const { return scrollableArea; }
    virtual void ScrollableArea(Ref<::ScrollableArea> area) { scrollableArea = std::move(area); }

protected:
    bool IsSwiped() const;  // the finger that lifts from a button then hasn't tapped it

private:
    Ref<::ScrollableArea> scrollableArea;
};
