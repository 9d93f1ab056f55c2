#include "game/world/decoration/ReplaceSubMeshWithTemplate.h"

#include <algorithm>

#include "engine/data/SceneClass.h"

// "template" is a keyword of C++, so the field has this name only in scenes.
static const bool described = RecordInfo::Of<TemplateReplacement>().Describe(
    "TemplateReplacement", {MemberOf<TemplateReplacement, &TemplateReplacement::childName>("childName"),
                            MemberOf<TemplateReplacement, &TemplateReplacement::replacement>("template")});
SCENE_CLASS(ReplaceSubMeshWithTemplate, Component, replacements)

void ReplaceSubMeshWithTemplate::BeforeFirstFrame() {
    for (const auto& [childName, replacement] : replacements) {
        const auto child = object.Child(childName);
        if (!child || !replacement) continue;
        // The copy gets the child's own scale as its scale in the world, whatever the scale of this object.
        replacement->Copy({child->Position(), child->Rotation(), child->pose.scale}, &object);
        child->Destroy();
    }
}

void ReplaceSubMeshWithTemplate::Reset() {
    replacements.clear();
    for (const auto& child : object.Children())
        if (std::ranges::count(replacements, child->name, &TemplateReplacement::childName) == 0) replacements.push_back({child->name});
}
