#pragma once

#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"

struct TemplateReplacement {
    std::string childName;
    Ref<SceneObject> replacement;  // a template
};

// Puts copies of templates in the places of its children when the scene begins.
class ReplaceSubMeshWithTemplate : public Component {
public:
    std::vector<TemplateReplacement> replacements;

    void BeforeFirstFrame() override;

    // Spare: nothing calls these.
    void Reset();  // one empty replacement for each name among its children
};
