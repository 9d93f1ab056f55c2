#pragma once

#include <string>

#include "engine/objects/Component.h"

class ClickableItem;
class TextMesh;

// A row of a context menu, identified by its object's name.
class ContextMenuItem : public Component {
public:
    Ref<TextMesh> textMesh;  // its object is named after the text's key
    Ref<ClickableItem> uiItem;

    void Label(const std::string& key);
    void ClickMethod(const std::string& name);  // selects another operation of the component that handles its clicks
};
