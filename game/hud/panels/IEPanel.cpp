#include "game/hud/panels/IEPanel.h"

#include <algorithm>
#include <cmath>

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/ActiveEffects.h"

SCENE_CLASS(IEPanel, Component, ieCellTemplate, cellsWrapper, cellWidth, useSpritesWithFrame)

static constexpr auto idOf = &std::pair<int, Ref<IECell>>::first;

// Late, when the vehicle has ended the effects whose time is over.
void IEPanel::EachFrameLate() {
    static const std::map<int, VehicleEffect> none;
    const auto vehicle = BattleController::MyVehicle();
    const auto& effects = vehicle ? vehicle->effects->All() : none;
    for (const auto& [id, cell] : std::vector(commonCells)) {
        // A bonus may have replaced another one of the same id in this frame.
        const auto isOf = [=](const auto& entry) { return entry.second.UI_Id() == id && entry.second.IconName() == cell->IconName(); };
        if (cell->IsEffect() && std::ranges::none_of(effects, isOf)) RemoveCell(id);
    }
    for (const auto& [effectId, effect] : effects) {
        const auto shown = GetCell(effect.UI_Id()), cell = shown ? shown : AddCell(effect.UI_Id(), effect.IconName());
        if (cell) cell->Timer(int(std::ceil(effect.Remain())));
    }
}

Ref<IECell> IEPanel::AddCell(int interfaceId, const std::string& iconName) {
    if (iconName.empty() || iconName == "None") return {};
    const auto object = ieCellTemplate->object.Copy(cellsWrapper);
    object->Active(true);
    commonCells.emplace_back(interfaceId, object->Get<IECell>());
    commonCells.back().second->IconName(iconName);
    commonCells.back().second->IsEffect(true);
    Arrange();
    return commonCells.back().second;
}

void IEPanel::RemoveCell(int interfaceId) {
    const auto cell = std::ranges::find(commonCells, interfaceId, idOf);
    if (cell == commonCells.end()) return;
    cell->second->object.Destroy();
    commonCells.erase(cell);
    Arrange();
}

void IEPanel::RemoveAllItemsCells() {
    std::erase_if(commonCells, [](const auto& entry) {
        const Ref<IECell>& cell = entry.second;
        if (cell && cell->IsEffect()) return false;
        if (cell) cell->object.Destroy();
        return true;
    });
}

Ref<IECell> IEPanel::GetCell(int interfaceId) const {
    const auto cell = std::ranges::find(commonCells, interfaceId, idOf);
    return cell == commonCells.end() ? Ref<IECell>() : cell->second;
}

// The row grows to the left, and its wrapper moves right by half as much, which keeps the row centred.
void IEPanel::Arrange() {
    float x = 0;
    for (const auto& [id, cell] : commonCells) cell->object.pose.position = {std::exchange(x, x - cellWidth), 0, 0};
    cellsWrapper->pose.position.x = cellWidth * (float(commonCells.size()) - 1) / 2;
}
