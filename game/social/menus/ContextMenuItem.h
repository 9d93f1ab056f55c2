#pragma once

#include <string>

#include "engine/objects/Component.h"

class ClickableItem;
class TextMesh;

// A row of a context menu. Its object's name is the row's name.
class ContextMenuItem : public Component {
public:
    Ref<TextMesh> textMesh;  // its object is named after the text's key
    Ref<ClickableItem> uiItem;

    void Label(const std::string& key);
    void ClickMethod(const std::string& name);  // another operation of the component that hears its clicks
};
