#include "game/gui/lists/VerticalPanel.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/ObjectRenderer.h"

namespace Bravik::ButtonsPanel {
SCENE_CLASS(PanelButton, StateEventSender, height, priority)
SCENE_CLASS(VerticalPanel, Component, startYPos, endOffset, spaceBetweenButtons, alignBy, buttons)

void PanelButton::CalculateHeight() {
    Box drawn;
    for (const auto& renderer : object.GetBelow<ObjectRenderer>()) drawn.Hold(renderer->Bounds());
    height = drawn.Empty() ? 0 : drawn.Size().y;
}

void VerticalPanel::BeforeFirstFrame() {
    std::erase_if(buttons, [](const auto& button) { return !button; });  // the SalesButton removes itself when there is no sale
    for (const auto& button : buttons) button->StateChanged += {this, &VerticalPanel::OnButtonStateChanged};
    Align();
}

void VerticalPanel::WhenEnabled() {
    if (std::exchange(doAlignOnEnable, false)) Align();
}

std::vector<Ref<PanelButton>> VerticalPanel::ShownButtons() const {
    std::vector<Ref<PanelButton>> shown;
    for (const auto& button : buttons)
        if (button && button->Enabled() && button->object.Shown()) shown.push_back(button);
    return shown;
}

int VerticalPanel::GetActiveButtonsCount() const {
    return int(std::ranges::count_if(buttons, [](const auto& button) { return button && button->object.Active(); }));
}

bool VerticalPanel::CanAlign() {
    doAlignOnEnable = !Enabled() || !object.Shown();
    return !doAlignOnEnable && !buttons.empty();
}

void VerticalPanel::Align() {
    if (!CanAlign()) return;
    if (alignBy == AlignType::Top) AlignByTop();
    if (alignBy == AlignType::Center) AlignByCenter();
    if (alignBy == AlignType::Bottom) AlignByBottom();
}

void VerticalPanel::AlignBySide(AlignType type) {
    const float direction = type == AlignType::Bottom ? 1.f : -1.f;
    float y = startYPos;
    for (const auto& button : ShownButtons()) {
        button->object.pose.position = {button->object.pose.position.x, y, 0};
        y += direction * (button->height + spaceBetweenButtons);
    }
}

// Assumes that all buttons have the same height.
void VerticalPanel::AlignByCenter() {
    const auto shown = ShownButtons();
    float place = -float(shown.size() - 1) / 2;
    for (const auto& button : shown) button->object.pose.position.y = -startYPos - place++ * (button->height + spaceBetweenButtons);
}

void VerticalPanel::AddButton(const Ref<PanelButton>& button, int index) {
    if (std::ranges::find(buttons, button) != buttons.end()) return;
    button->object.Parent(&object);
    const int end = int(buttons.size());
    buttons.insert(buttons.begin() + (index < 0 ? end : std::min(index, end)), button);
    button->StateChanged += {this, &VerticalPanel::OnButtonStateChanged};
    Align();
}
}
