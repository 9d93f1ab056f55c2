#include "engine/drawing/ShadowMaps.h"

#include <algorithm>
#include <cassert>
#include <cmath>

#include "engine/drawing/Frustum.h"
#include "engine/drawing/chip/Material.h"
#include "engine/drawing/chip/ShaderSources.h"
#include "engine/math/Maths.h"

namespace {

constexpr float nearHalfWidth = 16;   // metres of ground in the near map
constexpr float aboveMap = 60;        // metres above a map's ground up to which things cast shadows into it
constexpr float biasShare = 0.0006f;  // of a map's depth, by which casters are moved away from the sun, so as not to shade themselves
constexpr float fewestPixels = 100;   // covered by a thing; nobody misses the shadow of a smaller one

// The texture has seven columns, three for the near map and four for the far one; the shader relies on that. The far map needn't be as high
// as it is wide, because the sun sees the ground at an angle.
constexpr int nearColumns = 3, farColumns = 4;

// The sun's camera over a piece of ground ahead of the player's camera.
View SunView(const View& view, Vec3 toSun, float halfWidth, int texels, int lines) {
    // 1. The middle is ahead of the camera, where most of the map is seen.
    const Vec3 forward = ProjectOnPlane(view.camera.rotation.Forward(), Vec3::Up).Normalised();
    Vec3 middle = view.camera.position + forward * (halfWidth * 0.8f);

    // 2. The map moves in whole texels. Otherwise, the edges of all shadows would crawl when the camera moves.
    const Quat light = Quat::Look(-toSun);
    const float texel = 2 * halfWidth / float(texels);
    const Vec3 inLight = light.Inverse() * middle;
    middle = light * Vec3{std::floor(inLight.x / texel) * texel, std::floor(inLight.y / texel) * texel, inLight.z};

    // 3. High trees and hills outside this piece still cast shadows into it.
    const float height = halfWidth + aboveMap;
    View sun;
    sun.camera = {middle + toSun * height, light};
    sun.orthographic = true;
    sun.aspect = float(texels) / float(lines);
    sun.halfHeight = halfWidth / sun.aspect;
    sun.nearest = 0;
    sun.farthest = 2 * height;
    return sun;
}

// What the sun's camera sees, in a world that is turned so that the light runs along z.
Box LitBy(const View& sun) {
    const Vec3 middle = sun.camera.rotation.Inverse() * sun.camera.position + Vec3::Forward * (sun.farthest / 2);
    return Box::Around(middle, {2 * sun.halfHeight * sun.aspect, 2 * sun.halfHeight, sun.farthest});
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
    assert(quality.shadowMapLines > 0 && quality.shadowMapLines % nearColumns == 0);

    // 1. Place the maps in the world and in the texture. The near map uses the far one's range of depths, so a surface has the same
    // depth in both.
    lines = quality.shadowMapLines;
    const auto map = [&](float halfWidth, int left, int width) {
        const View sun = SunView(view, toSun, halfWidth, width, lines);
        return Map{sun, left, width, sun.farthest * biasShare};
    };
    near = map(nearHalfWidth, 0, lines);
    far = map(std::max(quality.shadowDistance / 2, nearHalfWidth), lines, lines / nearColumns * farColumns);
    near.sun.camera.position += Project(far.sun.camera.position - near.sun.camera.position, toSun);
    near.sun.farthest = far.sun.farthest;
    intoLight.rotation = far.sun.camera.rotation.Inverse();
    covered = LitBy(near.sun);
    covered.Hold(LitBy(far.sun));
    obstacles.clear();
    if (!quality.shadows) return;

    // 2. A shadow ends at the lowest thing in view, or with the map.
    const Frustum camera(view);
    const auto casts = [&](const DrawList::Item& item) {
        if (!item.castsShadow || item.material->ShinesThrough() || size.Pixels(item.bounds) < fewestPixels) return false;
        const float length = std::min((item.bounds.max.y - seen.min.y) / std::max(toSun.y, 0.001f), far.sun.farthest);
        if (length < 0 || !camera.Sees(item.bounds, toSun * -length)) return false;
        obstacles.push_back(item.bounds.Moved(intoLight));
        return true;
    };
    near.casters = batches.Collect(list, near.sun, lines, MeshBatches::Order::NearToFar, MeshBatches::Alike::Mesh, casts);

    // 3. The far map is never read for a shadow that is well inside the near one.
    const Box inner = Box::Around(LitBy(near.sun).Centre(), LitBy(near.sun).Size() * 0.95f);
    far.casters =
        batches.Collect(list, far.sun, lines, MeshBatches::Order::NearToFar, MeshBatches::Alike::Mesh, [&](const DrawList::Item& item) {
            const Box lit = item.bounds.Moved(intoLight);
            return !(inner.Contains(lit.min) && inner.Contains(lit.max)) && casts(item);
        });
}

bool ShadowMaps::MayShade(const Box& box) const {
    if (obstacles.empty()) return false;
    const Box lit = box.Moved(intoLight);
    if (!lit.Overlaps(covered)) return false;
    return std::ranges::any_of(obstacles, [&](const Box& obstacle) {
        return obstacle.min.z <= lit.max.z && obstacle.min.x <= lit.max.x && obstacle.max.x >= lit.min.x && obstacle.min.y <= lit.max.y &&
               obstacle.max.y >= lit.min.y;
    });
}

void ShadowMaps::Draw(const std::function<void(const MeshBatches::Batch&)>& drawBatch) {
    if (obstacles.empty()) return;

    // 1. The texture is written and read in every frame, so its size matters. Sixteen bits tell depths apart to 6 mm.
    glBindTexture(GL_TEXTURE_2D, texture);
    const GLuint screen = Gl::DrawInto(target);
    if (textureLines != lines) {
        textureLines = lines;
        glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT16, far.left + far.width, lines, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_SHORT,
                     nullptr);
        for (GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
        for (GLenum edge : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, edge, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);  // smooth: the mean of four texels
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, texture, 0);
    }

    // 2. Draw only depths, pushed back a little so that surfaces don't shade themselves: by the map's bias, and further
    // on slanted surfaces.
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1.5f, 2);
    program.Use();
    for (const Map* map : {&near, &far}) {
        glViewport(map->left, 0, map->width, lines);
        View sun = map->sun;
        sun.camera.position -= sun.camera.rotation.Forward() * map->bias;
        glUniformMatrix4fv(light, 1, GL_FALSE, sun.Projection().m);
        for (const auto& batch : map->casters) drawBatch(batch);
    }
    glDisable(GL_POLYGON_OFFSET_FILL);
    glBindFramebuffer(GL_FRAMEBUFFER, screen);
}
