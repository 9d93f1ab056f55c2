#pragma once

#include "engine/widgets/LayoutBox.h"
#include "engine/widgets/ScrollBar.h"

// Lays out boxes one after another: downward from its upper left corner, or to the right.
class LayoutContainer : public LayoutBox {
public:
    ::Axis axis = Axis::Vertical;
    float spacing = 0;
    std::vector<Ref<LayoutBox>> entries;

    Event<> OnContentChange;

    void Insert(int index, Ref<LayoutBox> entry);  // the entry keeps its size; index -1: at the end
    void Remove(const Ref<LayoutBox>& entry);
    void Refresh();  // places all active entries again; call it after changing one
    float InnerLength() const { return innerLength; }

    void WhenWoken() override { Refresh(); }

private:
    float innerLength = 0;
};
