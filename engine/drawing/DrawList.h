#pragma once

#include <vector>

#include "engine/math/Pose.h"

class Material;
class Mesh;

// The solid things of one frame. Meshes and materials must live until the list is drawn.
class DrawList {
public:
    // How a thing gets out of the way of the view's subject: it turns to glass, or sinks together with the ground. See Veils.
    struct Veil {
        float opacity = 1;         // below 1 it is glass
        float ground = -INFINITY;  // height of the ground with which it sinks. -INFINITY: it stays; INFINITY: it is ground itself

        auto operator<=>(const Veil&) const = default;
    };
    struct Item {
        const Mesh* mesh;
        const Material* material;
        Pose pose;
        Box bounds;  // in the world
        int sortingOrder;
        bool castsShadow;
        int layer;          // its object's, see Layers
        bool onlyShadow;    // the mesh itself is invisible
        const void* thing;  // identifies the whole thing that this is a part of, in every frame; all its parts turn to glass together
        Veil veil = {};
    };

    // For the items that are added next.
    int layer = 0;
    const void* thing = nullptr;

    void Clear() { items.clear(); }
    void Add(const Mesh& mesh, const Material& material, const Pose& pose, int sortingOrder = 0, bool castsShadow = true,
             bool onlyShadow = false);
    const std::vector<Item>& Items() const { return items; }
    std::vector<Item>& Items() { return items; }

private:
    std::vector<Item> items;
};
