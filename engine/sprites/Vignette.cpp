#include "engine/sprites/Vignette.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/sprites/SpritePainter.h"

SCENE_CLASS(Vignette, BaseSprite, dimensions, hole, corners)

// Rays run from the oval to the rectangle's edge, four of them into its corners; a quad lies between each two.
void Vignette::Paint(SpritePainter& to) {
    constexpr int rays = 48;
    const Rect area = Area();
    const Colour full = colour * corners;
    const auto on = [&](int ray, bool edge) {
        const float angle = 2 * Pi * float(ray % rays) / rays;
        const Vec2 way{std::sin(angle), std::cos(angle)};
        const float far = edge ? 1 / std::max(std::abs(way.x), std::abs(way.y)) : hole;
        return SpritePainter::Point{area.Point((Vec2{1, 1} + way * far) / 2),
                                    full.WithAlpha(full.a * InverseLerp(hole, std::numbers::sqrt2_v<float>, far))};
    };
    for (int ray = 0; ray < rays; ++ray) to.Gradient({on(ray, false), on(ray, true), on(ray + 1, true), on(ray + 1, false)});
}
