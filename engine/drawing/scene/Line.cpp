#include "engine/drawing/scene/Line.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/drawing/ParticleBatch.h"
#include "engine/drawing/chip/Texture.h"
#include "engine/math/Maths.h"

SCENE_CLASS(Line, Component, points, inWorld, width, endWidth, colour, endColour, glowing, sharedMaterials)

Box Line::Bounds() {
    const Pose pose = inWorld ? Pose() : object.World();
    Box bounds;
    for (Vec3 point : points) bounds.Hold(Box::Around(pose.Point(point), Vec3::One * std::max(width, endWidth)));
    return bounds.Empty() ? Box{object.Position(), object.Position()} : bounds;
}

void Line::AddTo(DrawList&, ParticleBatch& particles) {
    const Pose pose = inWorld ? Pose() : object.World();
    std::vector<ParticleBatch::StripPoint> strip;
    for (size_t i = 0; i < points.size(); i++) {
        const float share = float(i) / float(std::max<size_t>(points.size() - 1, 1));
        const Colour at = Lerp(colour, endColour, share);
        strip.push_back(
            {pose.Point(points[i]), Lerp(width, endWidth, share), glowing ? PackedColour::Glowing(at) : PackedColour::Premultiplied(at)});
    }
    const auto texture = sharedMaterials.empty() ? Shared<Texture>() : sharedMaterials[0]->Texture("_MainTex");
    particles.Strip(texture ? *texture : Texture::White(), strip);
}
