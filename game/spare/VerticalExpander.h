#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/gui/layout/ScreenBottom.h"

class LayoutBox;
class ObjectRenderer;
class SlicedSprite;

// Spare: stretches a box down to the lower edge of the screen.
class VerticalExpander : public Component {
public:
    Ref<LayoutBox> mainLayout;
    Ref<ObjectRenderer> bottomSpriteRenderer;        // a bar at the bottom that must not be covered
    float manualBottomOffset = 0;                    // room left below the box; 0: the bar's height
    std::vector<Ref<SlicedSprite>> spritesToExpand;  // despite the name, their heights are only rounded to whole units

    void VerticalAlign();

    void EachFrameLate() override;

private:
    ScreenBottom screenBottom;
};
