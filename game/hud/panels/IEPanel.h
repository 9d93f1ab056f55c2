#pragma once

#include <utility>
#include <vector>

#include "game/hud/panels/IECell.h"

// The row of effects on the own vehicle, each under the number that the vehicle gives it.
class IEPanel : public Component {
public:
    static inline Ref<IEPanel> Instance;

    Ref<IECell> ieCellTemplate;
    Ref<SceneObject> cellsWrapper;
    float cellWidth = 100;
    bool useSpritesWithFrame = true;  // read by its cells: an icon for which they have no entry is shown in its framed form

    Ref<IECell> AddCell(int interfaceId, const std::string& iconName);  // none without an icon
    void RemoveCell(int interfaceId);
    void RemoveAllItemsCells();  // all but effects; as AddCell makes only those, it finds none so far
    Ref<IECell> GetCell(int interfaceId) const;

    void WhenWoken() override { Instance = this; }

private:
    void Arrange();

    std::vector<std::pair<int, Ref<IECell>>> commonCells;  // in the order in which they came
};
