#pragma once

#include <any>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"

// A cell of a list or grid that a Factory fills.
struct IItem {
    virtual ~IItem() = default;
    virtual Vec2 GetSize() const = 0;
    // Receives the parameters of Factory::Create. CreateAll passes the cell's own data and a ParamDict that all cells share.
    virtual void Initialize(const std::vector<std::any>& parameters) = 0;
    virtual std::string GetUniqId() const = 0;
    virtual Ref<SceneObject> MainTransform() const = 0;  // the object that the Factory positions
    virtual void UpdateElements() {}                     // for code that has changed the cell's data; the Factory never calls it
};
