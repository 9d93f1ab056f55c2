#include "game/foundation/tools/DebugPanel.h"

#include <algorithm>
#include <sstream>

#include "engine/data/SceneClass.h"
#include "engine/device/Log.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/foundation/tools/DT.h"

SCENE_CLASS(DebugPanel, Component, wrapper, list, lines, Clear, Toggle)

void DebugPanel::WhenWoken() {
    if (Instance) return;
    Instance = this;
    if (wrapper) wrapper->Active(DT::useDebugPanelForLogging);
}

void DebugPanel::Log(std::string message) {
    if (!Instance) return ::Log::Error("Instance = NULL. Cant Log to DebugPanel!");
    std::istringstream rows(message);
    for (std::string row; std::getline(rows, row);) Instance->listLog.push_back(row);
}

void DebugPanel::Clear() {
    listLog.clear();
}

// Called by a button of the template, which has a wrapper.
void DebugPanel::Toggle() {
    wrapper->Active(!wrapper->Active());
}

// The list is as long as all lines together, but only those in sight are laid out.
void DebugPanel::EachFrameLate() {
    if (!list || !lines || !list->object.Shown()) return;
    const float step = lines->EstimatedBounds("A\nA").height - lines->EstimatedBounds("A").height;
    if (step <= 0) return;  // there is no font
    list->ContentLength(step * float(listLog.size()));

    const float above = list->Value() * std::max(list->ContentLength() - list->VisibleLength(), 0.f);
    const auto first = size_t(above / step), count = size_t(list->VisibleLength() / step) + 2;
    std::string text;
    for (size_t i = first; i < std::min(first + count, listLog.size()); ++i) text += listLog[i] + "\n";
    lines->text = text;
    lines->object.pose.position.y = -step * float(first);
}
