#include "engine/drawing/chip/PaintedPictures.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <random>
#include <thread>

#include "engine/drawing/chip/Texture.h"
#include "engine/math/Maths.h"
#include "engine/models/PackedColour.h"

namespace PaintedPictures {

namespace {

// Smooth noise from 0 to 1 that repeats after a whole unit of x and y.
class RepeatingNoise {
public:
    RepeatingNoise(int cells, unsigned seed) : cells(cells) {
        std::minstd_rand random(seed);
        random.discard(10);  // similar seeds begin with similar numbers
        for (int i = 0; i < cells * cells; i++) values.push_back(float(random() % 10000) / 10000);
    }

    float At(float x, float y) const {
        x = Repeat(x, 1) * float(cells);
        y = Repeat(y, 1) * float(cells);
        const int column = int(x), row = int(y);
        const float right = SmoothStep(0, 1, x - float(column)), up = SmoothStep(0, 1, y - float(row));
        return Lerp(Lerp(Value(column, row), Value(column + 1, row), right),
                    Lerp(Value(column, row + 1), Value(column + 1, row + 1), right), up);
    }

private:
    float Value(int column, int row) const { return values[size_t(row % cells * cells + column % cells)]; }

    int cells;
    std::vector<float> values;
};

// Rises smoothly from 0 at `low` to 1 at `high`.
float Ramp(float low, float high, float v) {
    return SmoothStep(0, 1, InverseLerp(low, high, v));
}

void Paint(Image& image, int x, int y, Colour colour) {
    const PackedColour packed = PackedColour::From(colour);
    uint8_t* pixel = image.At(x, y);
    pixel[0] = packed.r;
    pixel[1] = packed.g;
    pixel[2] = packed.b;
    pixel[3] = packed.a;
}

constexpr int pictureSide = 128;  // pixels of one particle picture
constexpr std::string_view names[] = {"glow", "smoke", "spark", "ring", "fire", "clod"};

// See ParticleOval. The function Shown paints nothing outside them.
constexpr Vec2 ovals[] = {{0.86f, 0.86f}, {0.96f, 0.96f}, {1, 0.2f}, {1, 1}, {0.96f, 0.96f}, {0.96f, 0.96f}};

// Vapour is a heap of round billows: dense in the middle, darker in the creases, and transparent at the rim.
struct Puff {
    float density = 0, light = 0;  // from 0 to 1
};
Puff PuffAt(Vec2 at) {
    struct Billow {
        Vec2 middle;
        float height, reach;
    };
    // They lie on a spiral, the outer ones smaller and lower.
    static const auto billows = [] {
        constexpr int count = 14;
        std::array<Billow, count> heap;
        std::minstd_rand random(3);
        random.discard(10);
        const auto share = [&random] { return float(random() % 10000) / 10000; };
        for (int i = 0; i < count; i++) {
            const float far = 0.66f * std::sqrt((float(i) + 0.3f) / count), angle = float(i) * 2.4f + 0.5f * share();
            const float reach = (0.42f - 0.3f * far) * (0.8f + 0.5f * share());
            heap[size_t(i)] = {
                {far * std::cos(angle), far * std::sin(angle)}, 0.75f * std::sqrt(1 - far * far), std::min(reach, 0.95f - far)};
        }
        return heap;
    }();
    float clear = 1, top = 0, roundness = 0;  // `roundness` is that of the highest billow, which is the one that is seen
    for (const Billow& billow : billows) {
        const float inside = 1 - (at - billow.middle).LengthSquared() / (billow.reach * billow.reach);
        if (inside <= 0) continue;
        clear *= 1 - 0.8f * SmoothStep(0, 1, inside);
        const float height = billow.height + billow.reach * std::sqrt(inside);
        if (height > top) {
            top = height;
            roundness = std::sqrt(inside);
        }
    }
    return {SmoothStep(0, 1, 1 - clear), Ramp(0.1f, 1, roundness)};
}

// How far out a point is in a clod, from 0 in the middle to 1 at the edge. A clod has corners and facets, like everything solid
// in this world.
float ReachInClod(Vec2 at) {
    constexpr int corners = 9;
    float reach = 0;
    for (int i = 0; i < corners; i++) {
        const float angle = (float(i) + 0.3f * float(i * 4 % 7) / 7) * 2 * Pi / corners, distance = 0.78f + 0.13f * float(i * 5 % 7) / 7;
        reach = std::max(reach, Dot(at, {std::cos(angle), std::sin(angle)}) / distance);
    }
    return reach;
}

// The colour of a particle's picture at a point, premultiplied; x and y from -1 to 1.
Colour Shown(std::string_view picture, float x, float y) {
    const auto covers = [](float cover, Colour colour = {}) { return colour * Colour{cover, cover, cover, cover}; };
    const float far = std::sqrt(x * x + y * y);
    if (picture == "spark") return covers(Clamp01(1.2f - 8 * std::abs(y) * (1 + std::abs(x))) * (1 - Ramp(0.3f, 1, std::abs(x))));
    if (picture == "ring") return covers(Ramp(0.6f, 0.8f, far) * (1 - Ramp(0.8f, 1, far)));
    if (picture == "clod") return covers(Ramp(1, 0.9f, ReachInClod({x, y})));
    if (picture == "glow") {
        const float soft = 1 - Ramp(0, 1, far);
        return covers(soft * soft);
    }

    const auto [density, light] = PuffAt({x, y});
    const float grey = Lerp(0.8f, 1.f, light);
    if (picture == "smoke") return covers(density, {grey, grey, grey});

    // Fire is red at the rim and white-hot inside, where it adds half of its light to what is behind it.
    const float heat = density * Lerp(0.3f, 1.f, light);
    return covers(density, {1, Lerp(0.36f, 1.f, heat), Lerp(0.06f, 0.85f, heat * heat), 1 - heat / 2});
}

}

Image CamouflageMask(unsigned seed) {
    const RepeatingNoise coarse(4, seed), other(4, seed + 100), fine(11, seed + 200);
    Image image(128, 128);
    for (int y = 0; y < image.height; y++)
        for (int x = 0; x < image.width; x++) {
            const float u = float(x) / float(image.width), v = float(y) / float(image.height), ragged = 0.12f * fine.At(u, v);
            const bool second = coarse.At(u, v) + ragged > 0.66f, third = other.At(u, v) + ragged > 0.7f;
            Paint(image, x, y, third ? Colour{0, 0, 1} : second ? Colour{0, 1, 0} : Colour{1, 0, 0});
        }
    return image;
}

// Paints six squares side by side, with the colour of the sky in each direction.
static Image Cube(auto colourToward) {
    constexpr int side = 256;
    Image image(6 * side, side);
    const auto paintFace = [&](int face) {
        for (int y = 0; y < side; y++)
            for (int x = 0; x < side; x++) {
                const float s = (float(x) + 0.5f) / side * 2 - 1, t = (float(y) + 0.5f) / side * 2 - 1;
                const Vec3 ways[] = {{1, -t, -s}, {-1, -t, s}, {s, 1, t}, {s, -1, -t}, {s, -t, 1}, {-s, -t, -1}};
                Paint(image, face * side + x, y, colourToward(ways[face].Normalised()));
            }
    };

    // Paint all faces at once, because a battle's first picture waits for them.
    std::vector<std::thread> painters;
    for (int face = 0; face < 6; face++) painters.emplace_back(paintFace, face);
    for (std::thread& painter : painters) painter.join();
    return image;
}

Image Clouds(unsigned cover) {
    const RepeatingNoise coarse(9, 3), middle(23, 4), fine(61, 5);
    const float least = 0.72f - 0.004f * float(cover);  // of the noise, above which there are clouds
    return Cube([&](Vec3 way) -> Colour {
        if (way.y <= 0) return {0, 0, 0, 0};

        // Clouds lie on a shallow dome, so they are small and flat towards the horizon. They are grey where they are thick.
        const float u = way.x / (way.y + 0.22f) / 5, v = way.z / (way.y + 0.22f) / 5;
        const float thick = 0.6f * coarse.At(u, v) + 0.28f * middle.At(u, v) + 0.12f * fine.At(u, v) - least;
        const float grey = 1 - 0.24f * Ramp(0.05f, 0.22f, thick);
        return {grey, grey, Lerp(grey, 1.f, 0.2f), Ramp(0, 0.07f, thick) * Ramp(0.02f, 0.16f, way.y)};
    });
}

Image Nebula(unsigned seed) {
    const RepeatingNoise slow(4, seed), coarse(9, seed + 1), middle(23, seed + 2), fine(57, seed + 3);
    return Cube([&](Vec3 way) {
        // The gas lies in a wavy band around the horizon, which shows pilots whether they fly level.
        const float u = std::atan2(way.x, way.z) / (2 * Pi), v = way.y / 4;
        const float swirl = 0.05f * middle.At(u + 0.4f, v);
        const float thick = 0.5f * coarse.At(u + swirl, v - swirl) + 0.32f * middle.At(u + swirl, v + swirl) + 0.18f * fine.At(u, v);
        const float band = Ramp(0.75f, 0, std::abs(way.y + 0.5f * slow.At(u, 0) - 0.25f));
        const float density = band * Ramp(0.25f, 0.85f, thick);
        const Colour gas = Lerp(FromHex(0x1E8CA8), FromHex(0x9A3C9C), Ramp(0.35f, 0.65f, coarse.At(u + 0.3f, v * 0.5f + 0.2f)));
        return Lerp(gas, FromHex(0xF0B48C), Ramp(0.65f, 1.2f, density)).WithAlpha(0.06f * band + 0.8f * density * density);
    });
}

Image Named(std::string_view name) {
    const size_t digits = std::min(name.find_first_of("0123456789"), name.size());
    unsigned number = 0;
    const auto [end, error] = std::from_chars(name.data() + digits, name.data() + name.size(), number);
    if (error != std::errc() || end != name.data() + name.size()) return {};
    const std::string_view kind = name.substr(0, digits);
    if (kind == "camouflage") return CamouflageMask(number);
    if (kind == "clouds") return Clouds(number);
    return kind == "nebula" ? Nebula(number) : Image();
}

const Texture& Particles() {
    static const Texture texture("particles",
                                 [] {
                                     Image image(pictureSide * int(std::size(names)), pictureSide);
                                     for (int y = 0; y < image.height; y++)
                                         for (int x = 0; x < image.width; x++) {
                                             auto centred = [](int pixel) {
                                                 return (float(pixel % pictureSide) + 0.5f) / pictureSide * 2 - 1;
                                             };
                                             Paint(image, x, y, Shown(names[x / pictureSide], centred(x), centred(y)));
                                         }
                                     return image;
                                 },
                                 {.premultiplied = true});
    return texture;
}

static size_t PlaceOf(std::string_view name) {
    const auto found = std::ranges::find(names, name);
    return found == std::end(names) ? 0 : size_t(found - names);
}

Rect Particle(std::string_view name) {
    constexpr float width = 1.f / std::size(names);
    return {width * float(PlaceOf(name)), 0, width, 1};
}

Vec2 ParticleOval(std::string_view name) {
    return ovals[PlaceOf(name)];
}

}
