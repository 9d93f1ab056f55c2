#include "engine/objects/SceneObject.h"

#include <algorithm>
#include <cassert>

#include "engine/base/MainThread.h"
#include "engine/device/Log.h"
#include "engine/objects/World.h"

// Whether every object's treeOrder and treeEnd are up to date.
static bool numbered = false;

Ref<SceneObject> SceneObject::Create(std::string name, Ref<SceneObject> parent) {
    auto* object = new SceneObject(std::move(name));
    object->isTemplate = !parent && SceneWorld::makingTemplates > 0;
    object->Attach(parent.Pointer());
    object->Settle();
    return object;
}

void SceneObject::Attach(SceneObject* newParent) {
    assert(IsMainThread());
    parent = newParent;
    auto& row = parent ? parent->children : isTemplate ? SceneWorld::templates : SceneWorld::roots;
    row.push_back(this);
    numbered = false;
}

void SceneObject::Detach() {
    auto& row = parent ? parent->children : isTemplate ? SceneWorld::templates : SceneWorld::roots;
    std::erase(row, this);
    numbered = false;
}

void SceneObject::Settle() {
    if (SceneWorld::wakingTogether > 0) {  // a whole tree is being created, and wakes once it is complete
        SceneWorld::unsettled.push_back(this);
        return;
    }
    std::vector<Component*> changed;
    UpdateShown(changed);
    SceneWorld::RunHooks(changed);
}

void SceneObject::UpdateShown(std::vector<Component*>& changed) {
    const bool now = active && (parent ? parent->shown : !isTemplate);
    if (now == shown) return;
    shown = now;
    changed.insert(changed.end(), components.begin(), components.end());
    for (SceneObject* child : children) child->UpdateShown(changed);
}

void SceneObject::Active(bool on) {
    assert(IsMainThread());
    if (active == on) return;
    active = on;
    Settle();
}

void SceneObject::Parent(Ref<SceneObject> newParent, bool keepWorldPose) {
    for (const SceneObject* above = newParent.Pointer(); above; above = above->parent)
        if (above == this) return Log::Error("'" + Path() + "' can't stand below itself");
    const Pose world = World();
    Detach();
    Attach(newParent.Pointer());
    if (keepWorldPose) World(world);
    Settle();
}

std::vector<Ref<SceneObject>> SceneObject::Children() const {
    return {children.begin(), children.end()};
}

Ref<SceneObject> SceneObject::Child(std::string_view path) const {
    const SceneObject* at = this;
    while (at && !path.empty()) {
        const size_t slash = std::min(path.find('/'), path.size());
        const std::string_view step = path.substr(0, slash);
        path.remove_prefix(std::min(slash + 1, path.size()));
        const auto found = std::ranges::find(at->children, step, &SceneObject::name);
        at = found == at->children.end() ? nullptr : *found;
    }
    return const_cast<SceneObject*>(at);
}

std::vector<Ref<SceneObject>> SceneObject::Below(bool hiddenToo) const {
    std::vector<Ref<SceneObject>> found;
    Visit(hiddenToo, [&](const SceneObject& one) {
        if (&one != this) found.push_back(const_cast<SceneObject*>(&one));
    });
    return found;
}

Ref<SceneObject> SceneObject::Root() const {
    const SceneObject* at = this;
    while (at->parent) at = at->parent;
    return const_cast<SceneObject*>(at);
}

std::string SceneObject::Path() const {
    return parent ? parent->Path() + "/" + name : name;
}

void SceneObject::Number(int& next) {
    treeOrder = next++;
    for (SceneObject* child : children) child->Number(next);
    treeEnd = next;
}

int SceneObject::TreeOrder() const {
    if (!numbered) {
        int next = 0;
        for (SceneObject* root : SceneWorld::roots) root->Number(next);
        numbered = true;
    }
    return treeOrder;
}

bool SceneObject::Holds(const SceneObject& other) const {
    const int place = other.TreeOrder();
    return place >= treeOrder && place < treeEnd;
}

Pose SceneObject::World() const {
    return parent ? parent->World() * pose : pose;
}

void SceneObject::World(const Pose& world) {
    pose = parent ? world.Inside(parent->World()) : world;
}

void SceneObject::Position(Vec3 world) {
    pose.position = parent ? parent->World().PointInside(world) : world;
}

void SceneObject::Rotation(Quat world) {
    pose.rotation = parent ? parent->World().rotation.Inverse() * world : world;
}

void SceneObject::KeepAcrossScenes() {
    Root()->keptAcrossScenes = true;
}

void SceneObject::Destroy() {
    assert(IsMainThread());
    if (dying) return;
    dying = true;
    Detach();  // lookups no longer find it, but it can still reach its parents
    SceneWorld::dyingObjects.push_back(this);
}
