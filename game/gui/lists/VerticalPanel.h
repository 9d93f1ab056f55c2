#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "game/gui/pages/StateEventSender.h"

namespace Bravik::ButtonsPanel {
class PanelButton : public StateEventSender {
public:
    float height = 0;
    int priority = 0;  // lower ones come first in a ScrollableVerticalPanel

    // Spare: nothing calls these.
    void CalculateHeight();  // from the bounds of everything drawn in it
};

// A column of buttons. Hidden ones take up no room.
class VerticalPanel : public Component {
public:
    INNER_ENUM(AlignType, Top, Center, Bottom)

    float startYPos = 0;  // of the first button; measured downwards in a scrolling or centred column, otherwise upwards
    float endOffset = 0;  // room after the last button of a scrolling column
    float spaceBetweenButtons = 10;
    AlignType alignBy = AlignType::Top;
    std::vector<Ref<PanelButton>> buttons;

    void AddButton(const Ref<PanelButton>& button, int index = -1);  // -1: at the end
    virtual void Align();

    void WhenEnabled() override;
    void BeforeFirstFrame() override;

    // Spare: nothing calls these.
    int GetActiveButtonsCount() const;

protected:
    virtual void AlignByTop() { AlignBySide(AlignType::Top); }
    virtual void AlignByBottom() { AlignBySide(AlignType::Bottom); }
    virtual void AlignByCenter();
    std::vector<Ref<PanelButton>> ShownButtons() const;
    bool CanAlign();  // false while hidden: the panel is then aligned when it is shown

private:
    void AlignBySide(AlignType type);
    void OnButtonStateChanged() { Align(); }

    bool doAlignOnEnable = false;
};
}
