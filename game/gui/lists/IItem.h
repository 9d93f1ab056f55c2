#pragma once

#include <any>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"

// A cell of a list or grid that a Factory fills.
struct IItem {
    virtual ~IItem() = default;
    virtual Vec2 GetSize() const = 0;
    // Gets what Factory::Create was given; from CreateAll its datum and the one ParamDict that all cells share.
    virtual void Initialize(const std::vector<std::any>& parameters) = 0;
    virtual std::string GetUniqId() const = 0;
    virtual Ref<SceneObject> MainTransform() const = 0;  // what the Factory puts in its place
    virtual void UpdateElements() {}                     // for who has changed its datum; the Factory never calls it
};
