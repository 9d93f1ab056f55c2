#pragma once

#include <vector>

#include "engine/math/Pose.h"

class Material;
class Mesh;

// The solid things of one frame. Meshes and materials must live until the list is drawn.
class DrawList {
public:
    // How it makes way for what a picture is about, see Veils.
    struct Veil {
        float opacity = 1;         // below it is glass
        float ground = -INFINITY;  // how high that lies on which it stands and with which it sinks; ground itself has no end

        auto operator<=>(const Veil&) const = default;
    };
    struct Item {
        const Mesh* mesh;
        const Material* material;
        Pose pose;
        Box bounds;  // in the world
        int sortingOrder;
        bool castsShadow;
        int layer;
        bool onlyShadow;    // nobody sees the thing itself
        const void* thing;  // that it is a part of; the same in each frame
        Veil veil = {};
    };
    int layer = 0;                // of what is added next
    const void* thing = nullptr;  // that it belongs to

    void Clear() { items.clear(); }
    void Add(const Mesh& mesh, const Material& material, const Pose& pose, int sortingOrder = 0, bool castsShadow = true,
             bool onlyShadow = false);
    const std::vector<Item>& Items() const { return items; }
    std::vector<Item>& Items() { return items; }

private:
    std::vector<Item> items;
};
