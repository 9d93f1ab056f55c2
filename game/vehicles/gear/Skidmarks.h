#pragma once

#include <vector>

#include "engine/drawing/chip/Material.h"
#include "engine/models/Mesh.h"
#include "engine/objects/Component.h"

// The marks of all tracks and tyres in a battle: one mesh, whose oldest quads make room for the newest. Its object stands at the origin.
class Skidmarks : public Component {
public:
    static constexpr float GROUND_OFFSET = 0.02f;                                                 // metres
    static constexpr float MIN_DISTANCE = 0.25f, MIN_SQR_DISTANCE = MIN_DISTANCE * MIN_DISTANCE;  // between two sections
    static constexpr int NO_SECTION = -1;

    static inline Ref<Skidmarks> Instance;

    Shared<Material> skidmarksMaterial;  // its shader is "Faded"
    int maxMarks = 256;                  // sections
    float markWidth = 0.56f;

    // Continues the strip that ends in the section `lastIndex`, or begins a new one. Returns the section in which it now ends.
    int AddSkidMark(Vec3 position, Vec3 normal, float opacity, int lastIndex);

    void WhenWoken() override;
    void BeforeFirstFrame() override;
    void EachFrameLate() override;

private:
    // A line across a strip. Its quad lies between this line and the previous one.
    struct MarkSection {
        Vec3 Pos, Normal;
        Vec3 Tangent;  // to the left
        uint8_t Intensity = 0;
        int LastIndex = NO_SECTION;
    };
    void UpdateSkidmarksMesh();

    std::vector<MarkSection> skidmarks;  // a ring buffer
    int markIndex = 0;                   // the section to write next
    Shared<Mesh> marksMesh;
    std::vector<Mesh::Vertex> vertices;  // four a section
    std::vector<uint32_t> triangles;     // six corners a section
    bool meshUpdated = false;
};
