/*
 * Searches, destroys, moves and re-sorts objects in the scene's tree. The changes to sorting order
 * go through GetAllChildrenRecursively, so they reach hidden objects too. SetX, SetY and SetZ
 * share one helper that changes a single coordinate.
 */
#include "game/foundation/tools/TransformExtensions.h"

#include "engine/drawing/scene/ObjectRenderer.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/BoxCollider2D.h"

namespace TransformExtensions {
std::vector<Ref<SceneObject>> GetAllChildrenRecursively(const Ref<SceneObject>& transform) {
    std::vector<Ref<SceneObject>> all = transform->Below(HiddenToo);
    // The object goes in front of those below it, so AddToSortingOrderRecursively shifts it as
    // well.
    all.insert(all.begin(), transform);
    return all;
}

// Tries the direct children first, then searches below each child in turn. A deep match under an
// early child therefore wins over a shallower one under a later child: A/x/name is found before
// B/name. The result is null if nothing matches.
Ref<SceneObject> FindInHierarchy(const Ref<SceneObject>& transform, const std::string& name) {
    if (const auto found = transform->Child(name)) return found;
    for (auto& child : transform->Children())
        if (const auto found = FindInHierarchy(child, name)) return found;
    return {};
}

void DestroyChildren(const Ref<SceneObject>& source) {
    for (auto& child : source->Children()) child->Destroy();
}

namespace {
// `part` selects the coordinate. The whole position is read and written back, so the other two
// keep their values.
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
void AddToSortingOrderRecursively(const Ref<SceneObject>& transform, int order, bool changeSprites, bool changeLabels,
                                  bool changeBoxColliders) {
    // A null object is accepted here, unlike in the other functions, which dereference theirs at
    // once.
    if (!transform) return;
    for (auto& one : GetAllChildrenRecursively(transform)) {
        // The shift is added to the present order, so sprites that are shifted together keep their
        // order among themselves.
        if (const auto sprite = one->Get<BaseSprite>(); sprite && changeSprites) sprite->sortingOrder += order;
        if (const auto label = one->Get<TextMesh>(); label && changeLabels) label->sortingOrder += order;
        if (const auto box = one->Get<BoxCollider2D>(); box && changeBoxColliders)
            box->centre.z += float(order);  // its z is what `sortingOrder` is for sprites
    }
}
}
