#include "game/hud/panels/IEPanel.h"

#include <algorithm>

#include "engine/data/SceneClass.h"

SCENE_CLASS(IEPanel, Component, ieCellTemplate, cellsWrapper, cellWidth)

static constexpr auto idOf = &std::pair<int, Ref<IECell>>::first;

Ref<IECell> IEPanel::AddCell(int interfaceId, const std::string& iconName) {
    if (iconName.empty() || iconName == "None") return {};
    const auto object = ieCellTemplate->object.Copy(cellsWrapper);
    object->Active(true);
    cells.emplace_back(interfaceId, object->Get<IECell>());
    cells.back().second->IconName(iconName);
    Arrange();
    return cells.back().second;
}

void IEPanel::RemoveCell(int interfaceId) {
    const auto cell = std::ranges::find(cells, interfaceId, idOf);
    if (cell == cells.end()) return;
    cell->second->object.Destroy();
    cells.erase(cell);
    Arrange();
}

Ref<IECell> IEPanel::GetCell(int interfaceId) const {
    const auto cell = std::ranges::find(cells, interfaceId, idOf);
    return cell == cells.end() ? Ref<IECell>() : cell->second;
}

// The row grows to the left and stays in the middle.
void IEPanel::Arrange() {
    const float last = static_cast<float>(cells.size()) - 1;
    for (size_t i = 0; i < cells.size(); ++i) cells[i].second->object.pose.position.x = cellWidth * (last / 2 - static_cast<float>(i));
}
