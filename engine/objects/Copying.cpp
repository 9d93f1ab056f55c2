#include "engine/objects/Copying.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"
#include "engine/objects/World.h"

// Copying takes two passes: first all objects and components, then their fields, so that references within the tree find their copies.

SceneObject* SceneObject::CopyTree() const {
    copy = new SceneObject(name);
    copy->tag = tag;
    copy->layer = layer;
    copy->pose = pose;
    copy->active = active;
    copy->components.reserve(components.size());
    for (const Component* component : components) copy->Make(component->Class())->enabled = component->enabled;
    copy->children.reserve(children.size());
    for (const SceneObject* child : children) {
        SceneObject* childCopy = child->CopyTree();
        childCopy->parent = copy;
        copy->children.push_back(childCopy);
    }
    return copy;
}

void SceneObject::CopyFields() const {
    for (size_t i = 0; i < components.size(); ++i)
        for (const ClassInfo* info = &components[i]->Class(); info; info = info->base)
            for (const Field& field : info->fields) {
                void* to = field.in(copy->components[i]);
                field.type->copy(to, field.in(components[i]));
                if (field.type->repoint) field.type->repoint(to);
            }
    for (const SceneObject* child : children) child->CopyFields();
}

void SceneObject::ForgetCopies() const {
    copy = nullptr;
    for (const SceneObject* child : children) child->ForgetCopies();
}

Ref<SceneObject> SceneObject::Copy(Ref<SceneObject> parent) const {
    return Copy(pose, parent, /*inWorld=*/false);
}

Ref<SceneObject> SceneObject::Copy(const Pose& worldPose, Ref<SceneObject> parent) const {
    return Copy(worldPose, parent, /*inWorld=*/true);
}

Ref<SceneObject> SceneObject::Copy(const Pose& at, const Ref<SceneObject>& parent, bool inWorld) const {
    SceneObject* made = CopyTree();
    CopyFields();
    ForgetCopies();

    made->isTemplate = !parent && SceneWorld::makingTemplates > 0;
    made->Attach(parent.Pointer());
    if (inWorld) made->World(at);
    made->Settle();
    return made;
}

namespace {
const Component* replaced = nullptr;  // set while references to it are being redirected
Component* replacement = nullptr;

void RepointTree(const SceneObject& object) {
    for (Component* component : object.Components())
        for (const ClassInfo* info = &component->Class(); info; info = info->base)
            for (const Field& field : info->fields)
                if (field.type->repoint) field.type->repoint(field.in(component));
    for (const auto& child : object.Children()) RepointTree(*child);
}
}

// The general class is the first base of the special one. Its fields therefore have the same offsets in both, and so has any base class
// that a reference may point to.
void ReplaceComponent(Component& general, Component& special) {
    for (const ClassInfo* info = &general.Class(); info; info = info->base)
        for (const Field& field : info->fields) field.type->copy(field.in(&special), field.in(&general));

    Ref<SceneObject> root = &general.object;
    while (root->Parent()) root = root->Parent();
    replaced = &general;
    replacement = &special;
    RepointTree(*root);
    replaced = nullptr;
    general.Destroy();
}

// Each field's `repoint` asks here where its references should point from now on. Null leaves them as they are.
Tracked* CopyMap::CopyOf(Tracked& original) {
    if (replaced) return &original == replaced ? replacement : nullptr;
    if (original.life->kind == Life::Kind::Object) return static_cast<SceneObject&>(original).copy;
    if (original.life->kind != Life::Kind::Component) return nullptr;
    const auto& component = static_cast<Component&>(original);
    const SceneObject& object = component.object;
    if (!object.copy) return nullptr;
    const auto place = std::ranges::find(object.components, &component) - object.components.begin();
    return object.copy->components[place];
}
