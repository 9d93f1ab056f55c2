#include "game/foundation/tools/TransformExtensions.h"

#include <algorithm>

#include "engine/drawing/scene/ObjectRenderer.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/BoxCollider2D.h"
#include "game/foundation/tools/LetterCase.h"

namespace TransformExtensions {
std::vector<Ref<SceneObject>> GetAllChildrenRecursively(const Ref<SceneObject>& transform) {
    std::vector<Ref<SceneObject>> all = transform->Below(HiddenToo);
    all.insert(all.begin(), transform);
    return all;
}

std::vector<Ref<SceneObject>> GetAllParentsRecursively(const Ref<SceneObject>& transform) {
    std::vector<Ref<SceneObject>> parents;
    for (auto parent = transform->Parent(); parent; parent = parent->Parent()) parents.push_back(parent);
    return parents;
}

Ref<SceneObject> FindInHierarchy(const Ref<SceneObject>& transform, const std::string& name) {
    if (const auto found = transform->Child(name)) return found;
    for (auto& child : transform->Children())
        if (const auto found = FindInHierarchy(child, name)) return found;
    return {};
}

std::vector<Ref<SceneObject>> FindChildsInHierarchy(const Ref<SceneObject>& transform, std::string_view name) {
    auto found = GetAllChildrenRecursively(transform);
    std::erase_if(found, [&](auto& one) { return one->name != name; });
    return found;
}

std::vector<Ref<SceneObject>> FindChildsInHierarchyContains(const Ref<SceneObject>& transform, std::string_view pattern) {
    auto found = GetAllChildrenRecursively(transform);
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
        if (std::ranges::any_of(excludedElements, [&](auto& excluded) { return InSmallLetters(excluded) == name; })) continue;
        std::ranges::move(GetAllExceptChildrenOf(child, excludedElements), std::back_inserter(found));
    }
    return found;
}

void SortRecursively(const Ref<SceneObject>& transform, bool byFolding, bool ascending) {
    auto children = transform->Children();
    std::ranges::stable_sort(children, [&](const Ref<SceneObject>& a, const Ref<SceneObject>& b) {
        if (byFolding && a->Children().empty() != b->Children().empty()) return b->Children().empty();
        const auto order = InSmallLetters(a->name) <=> InSmallLetters(b->name);
        return ascending ? order < 0 : order > 0;
    });
    for (auto& child : children) {
        child->Parent(transform);  // makes it the last child
        SortRecursively(child, byFolding, ascending);
    }
}

void DestroyChildren(const Ref<SceneObject>& source) {
    for (auto& child : source->Children()) child->Destroy();
}

namespace {
void SetPosition(const Ref<SceneObject>& source, float Vec3::* part, float value) {
    Vec3 position = source->Position();
    position.*part = value;
    source->Position(position);
}
}

void SetX(const Ref<SceneObject>& source, float value) {
    SetPosition(source, &Vec3::x, value);
}
void SetY(const Ref<SceneObject>& source, float value) {
    SetPosition(source, &Vec3::y, value);
}
void SetZ(const Ref<SceneObject>& source, float value) {
    SetPosition(source, &Vec3::z, value);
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

void AddToSortingOrderRecursively(const Ref<SceneObject>& transform, int order, bool changeSprites, bool changeLabels,
                                  bool changeBoxColliders) {
    if (!transform) return;
    for (auto& one : GetAllChildrenRecursively(transform)) {
        if (const auto sprite = one->Get<BaseSprite>(); sprite && changeSprites) sprite->sortingOrder += order;
        if (const auto label = one->Get<TextMesh>(); label && changeLabels) label->sortingOrder += order;
        if (const auto box = one->Get<BoxCollider2D>(); box && changeBoxColliders)
            box->centre.z += static_cast<float>(order);  // its z is what `sortingOrder` is for sprites
    }
}
}
