#include "game/foundation/tools/DebugPanel.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Log.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/tools/DT.h"

SCENE_CLASS(DebugPanel, Component, wrapper, lines, Clear, Toggle)

void DebugPanel::WhenWoken() {
    if (Instance) return;
    Instance = this;
    if (wrapper) wrapper->Active(DT::useDebugPanelForLogging);
}

void DebugPanel::Log(std::string message) {
    if (!Instance) return ::Log::Error("Instance = NULL. Cant Log to DebugPanel!");
    Instance->listLog.push_back(std::move(message));
    Instance->ShowLines();
}

void DebugPanel::Clear() {
    listLog.clear();
    ShowLines();
}

void DebugPanel::Toggle() {
    wrapper->Active(!wrapper->Active());
}

void DebugPanel::ShowLines() {
    if (!lines) return;
    constexpr size_t most = 40;  // fill the screen
    std::string text;
    for (size_t i = listLog.size() - std::min(listLog.size(), most); i < listLog.size(); ++i) text += listLog[i] + "\n";
    lines->text = text;
}
