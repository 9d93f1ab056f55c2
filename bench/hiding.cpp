// Measures for how many seconds a blast hides an enemy behind it, so that less than a quarter of the enemy can be seen.
//     hiding [EFFECT...]
#include <algorithm>
#include <cstdio>
#include <cstring>

#include "engine/content/Resources.h"
#include "engine/data/Templates.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/ScreenArea.h"
#include "engine/drawing/chip/Window.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/drawing/scene/SceneDrawing.h"
#include "engine/models/MeshBuilder.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"

namespace {
struct Blast {
    const char *edition, *effect;
    float ahead = 24, behind = 8;  // metres from the camera to the blast, and from there to the enemy
    Vec3 enemy{3.2f, 2.4f, 6};     // its size
};
constexpr Vec3 plane{11, 2.4f, 9};
constexpr Blast all[] = {
    {"drovane", "Explosion"},
    {"drovane", "HitArmour"},
    {"drovane", "HitGround"},
    {"drovane", "MuzzleFlash", 12, 20},
    {"drovane", "GrenadeBlast"},
    {"drovane", "MineBlast"},
    {"drovane", "MissileBlast"},
    {"halvren", "Planes/ShotDown", 90, 30, plane},
    {"halvren", "Planes/AirBurst", 90, 30, plane},
    {"halvren", "MineBlast", 90, 30, plane},
    {"orvalis", "ShipExplosion", 90, 30, plane},
    {"orvalis", "MineBlast", 90, 30, plane},
    {"morkane", "MineBlast", 40, 15, {3, 3, 9}},
    {"morkane", "HelicopterBlast", 40, 15, {3, 3, 9}},
};

// How much the enemy changes the picture, summed over all pixels.
double Seen(Renderer& renderer, const Ref<SceneObject>& enemy) {
    Image pictures[2];
    for (const bool there : {false, true}) {
        enemy->Active(there);
        renderer.Begin();
        SceneDrawing::Draw(renderer);
        pictures[there] = renderer.Screenshot();
    }
    double sum = 0;
    for (size_t i = 0; i < pictures[0].pixels.size(); i++) sum += std::abs(pictures[0].pixels[i] - pictures[1].pixels[i]);
    return sum;
}

double Hidden(Renderer& renderer, const Blast& one) {
    constexpr int times = 8;                        // each blast looks a little different
    constexpr double step = 0.05, longestLife = 4;  // seconds
    const auto add = [](Vec3 size, Vec3 at, Colour colour) {
        MeshBuilder builder;
        builder.Add(Shapes::Box(size), {}, {.colour = colour});
        const auto thing = SceneObject::Create("Thing");
        thing->pose.position = at;
        thing->Add<MeshRenderer>()->mesh = builder.Build("thing");
        return thing;
    };
    add({900, 1, 900}, {0, -0.5f, 0}, FromHex(0x8C9F50));  // the ground
    const auto enemy = add(one.enemy, {0, one.enemy.y / 2, one.ahead + one.behind}, FromHex(0x5A5040)),
               place = SceneObject::Create("Place");
    place->pose.position = {0, 0.5f, one.ahead};
    SceneObject::Create("Eye")->Add<Camera>()->object.pose = {{0, 4.6f, 0}, Quat::Euler(8, 0, 0)};
    const double clear = Seen(renderer, enemy);
    double hidden = 0;
    for (int time = 0; time < times; time++) {
        const auto effect = Templates::Load(one.effect)->Copy(place);
        effect->Active(true);
        for (double at = 0; at < longestLife; at += step) {
            StepFrame(step);
            if (Seen(renderer, enemy) < clear / 4) hidden += step;
        }
        effect->Destroy();
        StepFrame(step);
    }
    Frame::DestroyEverything();
    return hidden / times;
}
}

int main(int count, char** names) {
    for (const Blast& one : all) {
        if (count > 1 && std::none_of(names + 1, names + count, [&](const char* name) { return !std::strcmp(name, one.effect); })) continue;
        Resources::Open(std::string(PACKED_CONTENT "/../") + one.edition + "/resources");
        Window window({.title = "Hiding", .width = 480, .height = 270, .inMemory = true, .samples = 0});
        Renderer renderer(window);
        ScreenArea::Size(480, 270);
        std::printf("%-10s %-20s %.2f s\n", one.edition, one.effect, Hidden(renderer, one));
    }
}
