#pragma once

#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"

struct TemplateReplacement {
    std::string childName;
    Ref<SceneObject> replacement;  // a template
};

// Replaces its children with copies of templates when the scene begins.
class ReplaceSubMeshWithTemplate : public Component {
public:
    std::vector<TemplateReplacement> replacements;

    void BeforeFirstFrame() override;

    // Spare: nothing calls these.
    void Reset();  // one empty replacement for each name among its children
};
