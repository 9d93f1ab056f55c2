#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

class BaseSprite;
class TextMesh;

// One thing that a level has opened.
class OpenedItem : public Component {
public:
    Ref<BaseSprite> sprPicture;
    Ref<TextMesh> lblName;
};

// What a level has opened, side by side: its maps, and what everybody may buy from now on. It is hidden when there is nothing.
class OpenedByLevel : public Component {
public:
    Ref<SceneObject> mapCell, vehicleCell, patternCell, decalCell;  // templates
    Ref<SceneObject> row;                                           // its middle
    float interval = 0;                                             // from cell to cell

    void Show(int level);

private:
    template <class Catalogue>
    void AddEach(const Ref<SceneObject>& cell, const Catalogue& catalogue, int level);
    void Add(const Ref<SceneObject>& cell, const std::string& picture, const std::string& name);

    std::vector<Ref<SceneObject>> cells;
};
