#include "game/gui/pages/RightPanel.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/gui/lists/ScrollableVerticalPanel.h"
#include "game/gui/pages/ChangeElementStateRequestInfo.h"
#include "game/gui/windows/MessageBox.h"

SCENE_CLASS(RightPanel, Component, rightPanel)

void RightPanel::WhenWoken() {
    Instance = this;
    Dispatcher::Subscribe(EventId::MessageBoxChangeVisibility, this, &RightPanel::UpdateVisibility);
    Dispatcher::Subscribe(EventId::ChangeElementStateRequest, this, &RightPanel::OnChangeElementStateRequest);
}

void RightPanel::OnChangeElementStateRequest(const EventInfo_U& told) {
    const auto& request = told[0].As<ChangeElementStateRequestInfo>();
    if (!request.ForMe(ChangeElementStateRequestInfo::Element::RightPanel)) return;
    std::erase(panelHiders, request.sender);
    if (!request.state) panelHiders.push_back(request.sender);
    UpdateVisibility();
}

void RightPanel::UpdateVisibility() {
    std::erase_if(panelHiders, [](const auto& hider) { return !hider; });
    rightPanel->object.Active(!MessageBox::IsShown() && panelHiders.empty());
}

bool RightPanel::IsSwiped() {
    const auto panel = Instance ? Instance->rightPanel : nullptr;
    return panel && panel->scrollableArea && panel->scrollableArea->IsSwipeInProgress();
}
