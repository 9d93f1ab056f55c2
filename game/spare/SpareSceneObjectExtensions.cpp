#include "game/spare/SpareSceneObjectExtensions.h"

#include <algorithm>

#include "engine/data/FieldType.h"

void SceneObjectExtensions::SetActive(const std::vector<Ref<SceneObject>>& objects, bool state) {
    for (auto& object : objects)
        if (object) object->Active(!state);  // true hides them, as the header warns
}

Ref<Component> ComponentExtensions::CopyComponent(const Ref<SceneObject>& object, const Ref<Component>& component) {
    const ClassInfo& type = component->Class();
    const auto present = object->GetAll<Component>();
    const auto same = std::ranges::find_if(present, [&](auto& one) { return &one->Class() == &type; });
    Component* copy = same != present.end() ? same->Pointer() : object->Add(type);
    for (const ClassInfo* level = &type; level; level = level->base)
        for (const Field& field : level->fields) field.type->copy(field.in(copy), field.in(component.Pointer()));
    return copy;
}
