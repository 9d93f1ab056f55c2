#pragma once

#include <utility>
#include <vector>

#include "game/hud/panels/IECell.h"

// The row of effects on the player's vehicle. The ids are those that the vehicle gives its effects.
class IEPanel : public Component {
public:
    static inline Ref<IEPanel> Instance;

    Ref<IECell> ieCellTemplate;
    Ref<SceneObject> cellsWrapper;
    float cellWidth = 100;
    bool useSpritesWithFrame = true;  // for the cells: icons without an entry in IECell::bonusesData are shown in their framed form

    Ref<IECell> AddCell(int interfaceId, const std::string& iconName);  // null if there is no icon
    void RemoveCell(int interfaceId);
    Ref<IECell> GetCell(int interfaceId) const;

    void WhenWoken() override { Instance = this; }
    void EachFrameLate() override;

    // Spare: nothing calls these.
    void RemoveAllItemsCells();  // all except effects; as AddCell makes only effects, there are none so far

private:
    void Arrange();

    std::vector<std::pair<int, Ref<IECell>>> commonCells;  // in the order in which they were added
};
