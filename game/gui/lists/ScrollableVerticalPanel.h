#pragma once

#include "game/gui/layout/ScreenBottom.h"
#include "game/gui/lists/VerticalPanel.h"

class LayoutBox;
class ScrollableArea;

// A scrolling column above the hangar's bottom panel. Buttons of equal priority are shuffled at every alignment, so none is always first.
class ScrollableVerticalPanel : public Bravik::ButtonsPanel::VerticalPanel {
public:
    Ref<::ScrollableArea> scrollableArea;
    Ref<SceneObject> bottomMask;  // spare: no template sets it

    void Align() override;
    void BeforeFirstFrame() override;
    void EachFrameLate() override;

protected:
    void AlignByTop() override;

private:
    void SortButtons();
    void FitWindow();
    void VerticalAlign();

    Ref<LayoutBox> mainLayout;
    float contentLength = 0;  // set only by AlignByTop
    ScreenBottom screenBottom;
};
