// minimap_picture OUT.png PACKED-RESOURCES PLACE [points]: draws a place from above, between its objects "MapCornerBL" and "MapCornerTR".
// With `points`, large arrows show the spawn points with their directions, and small ones the bonus points.
#include <algorithm>
#include <iostream>

#include "engine/content/Resources.h"
#include "engine/data/Templates.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/ScreenArea.h"
#include "engine/drawing/chip/Window.h"
#include "engine/drawing/scene/Atmosphere.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/drawing/scene/MeshScatter.h"
#include "engine/drawing/scene/SceneDrawing.h"
#include "engine/models/Ground.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Layers.h"
#include "engine/objects/Scenes.h"

// Each pixel is the mean of `times` x `times` pixels of the large picture, and a little darker, so that icons stand out.
static Image Shrunk(const Image& large, int times) {
    constexpr float brightness = 0.8f;
    Image small(large.width / times, large.height / times);
    for (int y = 0; y < small.height; ++y)
        for (int x = 0; x < small.width; ++x) {
            for (int channel = 0; channel < 3; ++channel) {
                float sum = 0;
                for (int i = 0; i < times * times; ++i) sum += large.At(x * times + i % times, y * times + i / times)[channel];
                small.At(x, y)[channel] = uint8_t(sum * brightness / float(times * times));
            }
            small.At(x, y)[3] = 255;
        }
    return small;
}

static void MarkPoints() {
    const auto mark = [](const Ref<SceneObject>& point, float scale) {
        const auto arrow = Templates::Build("points", "Arrow : MeshRenderer mesh=pointer sharedMaterials=[luminous] castsShadow=no").at(0);
        arrow->pose = {point->Position() + Vec3::Up * 30, point->World().rotation, Vec3::One * scale};
    };
    for (const char* name : {"SpawnPoints_T", "SpawnPoints_D"})  // for teams, for deathmatch
        if (const auto sides = Scenes::Find(name))
            for (const auto& side : sides->Children())
                for (const auto& point : side->Children()) mark(point, 2.5f);
    if (const auto points = Scenes::Find("BonusPoints"))
        for (const auto& point : points->Children()) mark(point, 1);
}

// How wide a thing is at its foot. A tree's crown may be as wide as a house.
static float Foot(MeshRenderer& thing) {
    const float knee = thing.Bounds().min.y + 2;  // metres
    const Pose place = thing.object.World();
    Box foot;
    for (const auto& vertex : thing.mesh->Vertices())
        if (const Vec3 point = place.Point(vertex.position); point.y < knee) foot.Hold(point);
    return std::max(foot.Size().x, foot.Size().z);
}

// At this scale, trees, bushes and stones are dots that hide the ways between them. Scattered things go as well, because they stop nobody.
static void HideSmallThings() {
    constexpr float small = 7.5f;  // metres
    const uint32_t ground = Layers::Mask({"Terrain", "Water"});
    for (const auto& thing : Scenes::FindAll<MeshRenderer>())
        if (!(ground & Layers::Bit(thing->object.layer)) && thing->mesh && Foot(*thing) < small) thing->object.Active(false);
    for (const auto& strewn : Scenes::FindAll<MeshScatter>()) strewn->object.Active(false);
}

int main(int count, char** arguments) {
    const bool withPoints = count == 5 && std::string_view(arguments[4]) == "points";
    if (count != 4 && !withPoints) {
        std::cerr << "minimap_picture OUT.png PACKED-RESOURCES PLACE [points]\n";
        return 2;
    }
    constexpr int side = 384, finer = 4;  // pixels; the map is drawn `finer` times as large, and then shrunk
    Window window({.title = "Minimap", .width = side * finer, .height = side * finer, .inMemory = true});
    Renderer renderer(window);
    ScreenArea::Size(window.Width(), window.Height());

    // 1. The place in clear air, without small things.
    Ground::hasPatches = false;  // patches of lighter and darker grass would look like spots
    Resources::Open(arguments[2]);
    Templates::Build("minimap", std::string("Level : ") + arguments[3]);
    StepFrame(0.02);
    if (Atmosphere::Current) Atmosphere::Current->mostFog = 0;
    if (withPoints)
        MarkPoints();
    else
        HideSmallThings();
    const auto low = Scenes::Find("MapCornerBL"), high = Scenes::Find("MapCornerTR");
    const Vec3 size = low && high ? high->Position() - low->Position() : Vec3{};
    if (size.x <= 0 || std::abs(size.x - size.z) > 1) {
        std::cerr << arguments[3] << ": expected MapCornerBL and MapCornerTR at the corners of a square\n";
        Frame::DestroyEverything();
        return 1;
    }

    // 2. From straight above, north up.
    constexpr float height = 120;
    auto camera = SceneObject::Create("Camera")->Add<Camera>();
    camera->object.pose = {low->Position() + size / 2 + Vec3::Up * height, Quat::Euler(90, 0, 0)};
    camera->orthographic = true;
    camera->halfHeight = size.z / 2;
    renderer.Begin();
    SceneDrawing::Draw(renderer);
    const bool saved = Shrunk(renderer.Screenshot(), finer).SavePng(arguments[1]);
    Frame::DestroyEverything();
    return saved ? 0 : 1;
}
