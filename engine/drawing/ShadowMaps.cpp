#include "engine/drawing/ShadowMaps.h"

#include <algorithm>
#include <cassert>
#include <cmath>

#include "engine/drawing/Frustum.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/ShaderSources.h"
#include "engine/math/Maths.h"

namespace {

constexpr float NearHalfWidth = 16;  // world units

constexpr float FewestPixels = 100;  // in the bounds of a thing whose shadow is missed

// Texels between the maps. Rows whose length is a power of two would all compete for the same few lines of a cache.
constexpr int Gap = 32;

// The sun's camera over a square of ground ahead of the player's camera.
View SunView(const View& view, Vec3 toSun, float halfWidth, int texels) {
    // 1. The middle lies ahead, where most of the map is seen.
    const Vec3 forward = ProjectOnPlane(view.camera.rotation.Forward(), Vec3::Up).Normalised();
    Vec3 middle = view.camera.position + forward * (halfWidth * 0.8f);

    // 2. It moves in whole texels, or the edges of all shadows would crawl when the camera moves.
    const Quat light = Quat::Look(-toSun);
    const float texel = 2 * halfWidth / float(texels);
    const Vec3 inLight = light.Inverse() * middle;
    middle = light * Vec3{std::floor(inLight.x / texel) * texel, std::floor(inLight.y / texel) * texel, inLight.z};

    // 3. High trees and hills outside the square still throw their shadow into it.
    const float height = halfWidth + 60;
    View sun;
    sun.camera = {middle + toSun * height, light};
    sun.orthographic = true;
    sun.halfHeight = halfWidth;
    sun.aspect = 1;
    sun.nearest = 0;
    sun.farthest = 2 * height;
    return sun;
}

}

ShadowMaps::ShadowMaps() : program(ShaderSources::ShadowVertex, ShaderSources::ShadowFragment), light(program.Place("light")) {
    glGenTextures(1, &texture);
    glGenFramebuffers(1, &target);
}

ShadowMaps::~ShadowMaps() {
    if (!Gl::Ready()) return;
    glDeleteTextures(1, &texture);
    glDeleteFramebuffers(1, &target);
}

void ShadowMaps::Plan(const View& view, const SeenSize& size, const Box& seen, const DrawList& list, Vec3 toSun,
                      const Renderer::Quality& quality, MeshBatches& batches) {
    assert(quality.nearShadowMapSize <= quality.shadowMapSize);

    // 1. Where the maps lie, in the world and in the texture.
    const int nearSide = quality.nearShadowMapSize, farSide = quality.shadowMapSize;
    near = {SunView(view, toSun, NearHalfWidth, nearSide), 0, nearSide};
    far = {SunView(view, toSun, std::max(quality.shadowDistance / 2, NearHalfWidth), farSide), nearSide + Gap, farSide};
    intoLight.rotation = far.sun.camera.rotation.Inverse();
    obstacles.clear();
    if (!quality.shadows) return;

    // 2. A shadow ends at the lowest thing that is seen, or else with the map.
    const Frustum camera(view);
    const auto casts = [&](const DrawList::Item& item) {
        if (!item.castsShadow || item.material->ShinesThrough() || size.Pixels(item.bounds) < FewestPixels) return false;
        const float length = std::min((item.bounds.max.y - seen.min.y) / std::max(toSun.y, 0.001f), far.sun.farthest);
        if (length < 0 || !camera.Sees(item.bounds, toSun * -length)) return false;
        obstacles.push_back(item.bounds.Moved(intoLight));
        return true;
    };
    for (Map* map : {&near, &far})
        map->casters = batches.Collect(list, Frustum(map->sun), map->sun.camera.position, MeshBatches::Order::NearToFar, false, casts);
}

bool ShadowMaps::MayShade(const Box& box) const {
    if (obstacles.empty() || !(Frustum(far.sun).Sees(box) || Frustum(near.sun).Sees(box))) return false;
    const Box lit = box.Moved(intoLight);
    return std::ranges::any_of(obstacles, [&](const Box& obstacle) {
        return obstacle.min.z <= lit.max.z && obstacle.min.x <= lit.max.x && obstacle.max.x >= lit.min.x && obstacle.min.y <= lit.max.y &&
               obstacle.max.y >= lit.min.y;
    });
}

ShadowMaps::Lookup ShadowMaps::LookupOf(const Map& map) const {
    const float half = float(map.side) / 2, width = float(Width()), height = float(far.side);
    return {map.sun.Projection(), {half / width, half / height, (float(map.left) + half) / width, half / height}};
}

void ShadowMaps::Draw(const std::function<void(const MeshBatches::Batch&)>& drawBatch) {
    if (obstacles.empty()) return;

    // 1. The texture is written and read in every frame, so its bytes count. Sixteen bits tell depths apart to 6 mm.
    glBindTexture(GL_TEXTURE_2D, texture);
    const GLuint screen = Gl::DrawInto(target);
    if (textureWidth != Width()) {
        textureWidth = Width();
        glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT16, textureWidth, far.side, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_SHORT, nullptr);
        for (GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
        for (GLenum edge : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, edge, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);  // of four texels, as it is smooth
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, texture, 0);
    }

    // 2. Depth only, pushed back a little so that surfaces don't shade themselves.
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1.5f, 2);
    program.Use();
    for (const Map* map : {&near, &far}) {
        glViewport(map->left, 0, map->side, map->side);
        glUniformMatrix4fv(light, 1, GL_FALSE, map->sun.Projection().m);
        for (const auto& batch : map->casters) drawBatch(batch);
    }
    glDisable(GL_POLYGON_OFFSET_FILL);
    glBindFramebuffer(GL_FRAMEBUFFER, screen);
}
