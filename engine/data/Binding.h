#pragma once

#include "engine/objects/ClassInfo.h"
#include "engine/objects/Component.h"

// An operation that scene data binds to a control: `click=Hangar2D#ButtonClick`. The control passes itself as the argument.
struct Binding {
    Ref<Component> target;
    const Operation* operation = nullptr;

    explicit operator bool() const { return operation && target; }
    void operator()(const Ref<Component>& control) const;  // does nothing if the target is gone; exceptions are logged
};
