#include "engine/sprites/Vignette.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/sprites/SpritePainter.h"

SCENE_CLASS(Vignette, BaseSprite, dimensions, hole, corners)

// Rays run from the oval to the rectangle's edge, four of them into its corners. A quad fills the gap between two neighbouring rays.
void Vignette::Paint(SpritePainter& to) {
    constexpr int rays = 48;
    const Rect area = Area();
    const Colour full = colour * corners;
    enum End { Oval, Edge };
    const auto at = [&](int ray, End end) {
        const float angle = 2 * Pi * float(ray % rays) / rays;
        const Vec2 way{std::sin(angle), std::cos(angle)};
        const float far = end == Edge ? 1 / std::max(std::abs(way.x), std::abs(way.y)) : hole;
        return SpritePainter::Point{area.Point((Vec2{1, 1} + way * far) / 2),
                                    full.WithAlpha(full.a * InverseLerp(hole, std::numbers::sqrt2_v<float>, far))};
    };
    for (int ray = 0; ray < rays; ++ray) to.Gradient({at(ray, Oval), at(ray, Edge), at(ray + 1, Edge), at(ray + 1, Oval)});
}
