/*
 * Walks the object tree upwards through parents or downwards through children, and returns lists
 * of what it meets. The searches by name below an object take the full list from
 * GetAllChildrenRecursively and strike out what doesn't match, while FindInParents takes the first
 * match from the list of parents. SortRecursively changes the tree itself.
 */
#include "game/spare/SpareTransformExtensions.h"

#include <algorithm>

#include "engine/base/LetterCase.h"
#include "game/foundation/tools/TransformExtensions.h"

namespace TransformExtensions {
std::vector<Ref<SceneObject>> GetAllParentsRecursively(const Ref<SceneObject>& transform) {
    std::vector<Ref<SceneObject>> parents;
    // The object itself is left out, so a root gives an empty list.
    for (auto parent = transform->Parent(); parent; parent = parent->Parent()) parents.push_back(parent);
    return parents;
}

std::vector<Ref<SceneObject>> FindChildsInHierarchy(const Ref<SceneObject>& transform, std::string_view name) {
    auto found = GetAllChildrenRecursively(transform);
    // The whole name must match, in the same case, unlike in GetAllExceptChildrenOf.
    std::erase_if(found, [&](auto& one) { return one->name != name; });
    return found;
}

std::vector<Ref<SceneObject>> FindChildsInHierarchyContains(const Ref<SceneObject>& transform, std::string_view pattern) {
    auto found = GetAllChildrenRecursively(transform);
    // An empty pattern is found in every name, so it keeps the full list.
    std::erase_if(found, [&](auto& one) { return one->name.find(pattern) == std::string::npos; });
    return found;
}

Ref<SceneObject> FindInParents(const Ref<SceneObject>& transform, std::string_view name) {
    for (auto& parent : GetAllParentsRecursively(transform))
        if (parent->name == name) return parent;
    return {};
}

std::vector<Ref<SceneObject>> GetAllExceptChildrenOf(const Ref<SceneObject>& transform, const std::vector<std::string>& excludedElements) {
    std::vector<Ref<SceneObject>> found{transform};
    for (auto& child : transform->Children()) {
        const std::string name = InSmallLetters(child->name);
        // Skipping comes before the recursion, so the whole branch drops out: "wheel" excludes a
        // child "Wheel" and all below it. The starting object's own name isn't tested.
        if (std::ranges::any_of(excludedElements, [&](auto& excluded) { return InSmallLetters(excluded) == name; })) continue;
        std::ranges::move(GetAllExceptChildrenOf(child, excludedElements), std::back_inserter(found));
    }
    return found;
}

void SetLocalX(const Ref<SceneObject>& source, float value) {
    source->pose.position.x = value;
}

void SetLocalY(const Ref<SceneObject>& source, float value) {
    source->pose.position.y = value;
}

void SetLocalZ(const Ref<SceneObject>& source, float value) {
    source->pose.position.z = value;
}

void SortRecursively(const Ref<SceneObject>& transform, bool byFolding, bool ascending) {
    auto children = transform->Children();
    std::ranges::stable_sort(children, [&](const Ref<SceneObject>& a, const Ref<SceneObject>& b) {
        // If just one of the two has children, it goes first, whatever `ascending` says.
        if (byFolding && a->Children().empty() != b->Children().empty()) return b->Children().empty();
        const auto order = InSmallLetters(a->name) <=> InSmallLetters(b->name);
        // Names that differ only in case count as equal, and the stable sort keeps their present
        // order.
        return ascending ? order < 0 : order > 0;
    });
    for (auto& child : children) {
        // Once each child in turn has gone to the end, the sorted order remains: B, C, A becomes
        // B, C, A, then C, A, B, then A, B, C.
        child->Parent(transform);  // makes it the last child
        SortRecursively(child, byFolding, ascending);
    }
}
}
