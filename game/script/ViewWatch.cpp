#include "game/script/ViewWatch.h"

#include <algorithm>

#include "engine/drawing/ParticleBatch.h"
#include "engine/drawing/chip/Material.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/drawing/scene/SceneDrawing.h"
#include "engine/drawing/scene/SceneRenderer.h"
#include "engine/math/Maths.h"
#include "engine/models/Mesh.h"
#include "engine/physics/Physics.h"
#include "game/battle/course/BattleController.h"
#include "game/hud/cameras/BattleCamera.h"
#include "game/vehicles/base/VehicleController.h"

namespace {
constexpr int columns = 12, rows = 8;  // of the points in the picture that are measured
constexpr float anySteepness = 2;      // more than any normal's height

// Like Blocks below, for things that BattleCamera has let sink with the ground. That bends them, so their normals are recomputed.
bool BlocksSunk(const DrawList::Item& thing, const View& view, Vec3 way, float nearest, float steepest) {
    const Vec3 eye = view.camera.position;
    const auto& corners = thing.mesh->Vertices();
    const auto& order = thing.mesh->Indices();
    for (size_t i = 0; i + 2 < order.size(); i += 3) {
        const auto corner = [&](size_t at) {
            const Vec3 point = thing.pose.Point(corners[order[i + at]].position);
            return point - Vec3::Up * view.subject.SinksBy(point, thing.veil.ground) - eye;
        };
        const Vec3 a = corner(0), b = corner(1), c = corner(2), across = Cross(b - a, c - a);
        const Vec3 normal = (Dot(across, thing.pose.rotation * corners[order[i]].normal) < 0 ? -across : across).Normalised();
        const float towards = Dot(normal, way), share = Dot(normal, a) / towards;
        if (towards >= 0 || share < nearest || share > 1) continue;
        const float u = Dot(way, Cross(b, c)), v = Dot(way, Cross(c, a)), w = Dot(way, Cross(a, b));
        if ((u >= 0) == (v >= 0) && (v >= 0) == (w >= 0) && normal.y < steepest) return true;
    }
    return false;
}

// Whether the thing blocks this way from the eye. Only faces count that look at the eye and lie beyond `nearest`, the share of the way
// where the picture begins. Faces whose normal is as high as `steepest` or higher don't count, so that floors can be left out.
bool Blocks(const DrawList::Item& thing, const View& view, Vec3 way, float nearest, float steepest) {
    const Vec3 eye = view.camera.position;
    if (thing.veil.ground > -INFINITY) return BlocksSunk(thing, view, way, nearest, steepest);
    const Vec3 from = thing.pose.PointInside(eye), to = thing.pose.PointInside(eye + way) - from;
    const auto& corners = thing.mesh->Vertices();
    const auto& order = thing.mesh->Indices();
    for (size_t i = 0; i + 2 < order.size(); i += 3) {
        const Vec3 a = corners[order[i]].position - from, normal = corners[order[i]].normal;
        const float towards = Dot(normal, to);
        if (towards >= 0 || Dot(normal, a) >= 0) continue;
        const float share = Dot(normal, a) / towards;
        if (share < nearest || share > 1) continue;
        const Vec3 b = corners[order[i + 1]].position - from, c = corners[order[i + 2]].position - from;
        // If all three have the same sign, the way goes through the triangle.
        const float u = Dot(to, Cross(b, c)), v = Dot(to, Cross(c, a)), w = Dot(to, Cross(a, b));
        if ((u >= 0) != (v >= 0) || (v >= 0) != (w >= 0)) continue;
        if ((thing.pose.rotation * normal).y < steepest) return true;
    }
    return false;
}

// Whether the ground is missing where the picture should have some.
bool IsVoid(const DrawList& solids, const View& view, Vec3 way) {
    constexpr float down = 0.1f;  // below the horizon, as the height of a way of length 1
    const float far = view.farthest;
    way = way.Normalised();
    if (way.y > -down || std::ranges::none_of(solids.Items(), [](const DrawList::Item& thing) { return bool(thing.mesh->ground); }))
        return false;
    return std::ranges::none_of(solids.Items(), [&](const DrawList::Item& thing) {
        float at = 0;
        return !thing.onlyShadow && thing.veil.opacity > 0.5f && thing.bounds.Ray(view.camera.position, way * far, &at) && at < 1 &&
               Blocks(thing, view, way * far, view.nearest / far, anySteepness);
    });
}

// How clear the view along this way is: 1 in free air, 0 behind a wall. `throughFloors` ignores flat surfaces, such as the ground below a
// vehicle, because they hide nothing. Things on the layers in `without` are ignored, too.
float Clearness(const DrawList& solids, const View& view, Vec3 way, uint32_t without, bool throughFloors) {
    constexpr float glass = Veils::Palest;  // opacity of things right in front of the lens
    constexpr float flat = 0.6f;            // a face whose normal is at least this high is a floor
    static const uint32_t floors = Layers::Mask({"Terrain", "Water"});
    const Vec3 eye = view.camera.position;
    const float ahead = Dot(way, view.camera.rotation.Forward());
    if (ahead <= 0) return 1;
    float clear = 1;
    for (const auto& thing : solids.Items()) {
        if (thing.onlyShadow || thing.material->ShinesThrough() || (without >> thing.layer & 1)) continue;
        if (float at = 0; !thing.bounds.Ray(eye, way, &at) || at >= 1) continue;
        const bool isGround = thing.mesh->ground != nullptr;
        const float steepest = throughFloors && floors >> thing.layer & 1 ? flat : anySteepness;
        if (!Blocks(thing, view, way, view.nearest / ahead, steepest)) continue;
        // Things in front of the lens are drawn as glass, but become solid again towards the end of its reach. So only what lies wholly
        // within three quarters of that reach counts as glass.
        const bool isAtLens = !isGround && !Blocks(thing, view, way, std::min(1.f, 0.75f * view.lens.reach / ahead), steepest);
        clear *= 1 - (isAtLens ? std::min(glass, thing.veil.opacity) : thing.veil.opacity);
        if (clear < 0.05f) return 0;
    }
    return clear;
}
}

void ViewWatch::Begin(const std::filesystem::path& file) {
    lines.open(file);
    firstFrame = Now::frame;
    Run(Watch());
}

Routine ViewWatch::Watch() {
    for (;;) {
        co_await EndOfFrame;
        const auto me = BattleController::MyVehicle();
        const bool shown = me && me->IsAvailable() && !BattleCamera::Instance->IsZoomed();
        inPlay = shown ? inPlay + Now::frameTime : 0;
        if (inPlay > 0.5f && Now::frame % 3 == 0) Look();
        if (inPlay > 1) WriteLine();  // half a second after the first look: what is glass from the start has faded by then
    }
}

// Decides what is glass, twenty times a second. Drawing a picture does the same, but without a window no picture is drawn.
void ViewWatch::Look() {
    const auto eye = Camera::Main();
    static ParticleBatch particles;
    solids.Clear();
    particles.Clear();
    for (SceneRenderer* one : SceneDrawing::Renderers()) {
        solids.layer = one->object.layer;  // AddTo marks everything that it adds with these two
        solids.thing = one->whole;
        if (!(eye->hiddenLayers >> solids.layer & 1)) one->AddTo(solids, particles);
    }
    eye->veils.Update(eye->View(), solids);
}

// The columns, which tools/measure-view reads: frame; the hull's middle in the picture x y; whether it is ahead; its width as a share of
// the picture's height; its lowest corner; the gun's sight x y; the horizon; metres to the hull; whether it is behind ground; its place x y
// z; the picture's aspect.
// Ten times a second also: the shares of the picture that the hull covers and that something hides; how many enemies in the picture the gun
// could hit, and how many of them can't be seen; the share of holes in the ground; the hidden share of the hull.
void ViewWatch::WriteLine() {
    constexpr float range = 500, near = 60;  // metres that the gun reaches, and within which enemies count
    const auto me = BattleController::MyVehicle();
    const View view = Camera::Main()->View();
    const Pose body = me->Body()->World(), gun = me->ShotPoint()->World(), eye = view.camera;
    const Box& hull = me->BodyMeshBounds;
    const Vec3 middle = body.Point(hull.Centre()), seen = view.ToViewport(middle), forward = eye.rotation.Forward();
    static const uint32_t ground = Layers::Mask({"Terrain"}), scenery = ground | Layers::Mask({"Default"});
    const auto aimed = Physics::Ray(gun.position, gun.rotation.Forward(), range, scenery, Physics::Triggers::Ignored);
    const Vec3 sight = view.ToViewport(gun.position + gun.rotation.Forward() * (aimed ? aimed.distance : range));
    const Vec3 horizon = view.ToViewport(eye.position + ProjectOnPlane(forward, Vec3::Up).Normalised() * 1000);
    const float size = hull.Size().x / 2 / view.HalfHeightAt(std::max(seen.z, 0.1f));
    float lowest = 1;  // among the corners in the picture's middle half, where the armour bar could cover them
    for (int i = 0; i < 4; i++) {
        const Vec3 corner = view.ToViewport(body.Point({i % 2 ? hull.min.x : hull.max.x, hull.min.y, i / 2 ? hull.min.z : hull.max.z}));
        if (std::abs(corner.x - 0.5f) < 0.25f || corner.z < 0) lowest = std::min(lowest, corner.z > 0 ? corner.y : -1);
    }
    const bool isBehindGround = bool(Physics::Line(gun.position, eye.position, ground, Physics::Triggers::Ignored));

    lines << Now::frame - firstFrame << ' ' << seen.x << ' ' << seen.y << ' ' << (seen.z > 0) << ' ' << size << ' ' << lowest << ' '
          << sight.x << ' ' << (sight.z > 0 ? sight.y : -1) << ' ' << horizon.y << ' ' << Distance(eye.position, middle) << ' '
          << isBehindGround << ' ' << middle.x << ' ' << middle.y << ' ' << middle.z << ' ' << view.aspect;
    if ((Now::frame - firstFrame) % 6 == 0) {
        int covered = 0, hidden = 0, hullHidden = 0, enemies = 0, unseen = 0, empty = 0;
        const float depth = std::max(Dot(middle - eye.position, forward) - hull.Size().x / 2, 0.f);
        for (int i = 0; i < columns * rows; i++) {
            const Vec3 way = view.FromViewport({(i % columns + 0.5f) / columns, (i / columns + 0.5f) / rows, 1}) - eye.position;
            const Vec3 inside = body.PointInside(eye.position);
            const bool isHull = hull.Ray(inside, body.PointInside(eye.position + way) - inside);
            const bool isHidden = Clearness(solids, view, way * depth, Layers::Bit(me->object.layer), /*throughFloors=*/true) < 0.5f;
            covered += isHull;
            hidden += isHidden;
            hullHidden += isHull && isHidden;
            empty += IsVoid(solids, view, way);
        }
        for (const auto& [id, other] : BattleController::allVehicles) {
            if (!other || other == me || !other->IsAvailable() || other->IsMainsFriend() || other->BodyMeshBounds.Empty()) continue;
            const Vec3 at = other->Body()->World().Point(other->BodyMeshBounds.Centre()), shown = view.ToViewport(at);
            if (Distance(at, middle) > near || shown.z < 0 || std::abs(shown.x - 0.5f) > 0.5f || std::abs(shown.y - 0.5f) > 0.5f) continue;
            if (Physics::Line(gun.position, at, scenery, Physics::Triggers::Ignored)) continue;
            enemies++;
            unseen += Clearness(solids, view, at - eye.position, Layers::Bit(me->object.layer) | Layers::Bit(other->object.layer),
                                /*throughFloors=*/false) < 0.5f;
        }
        lines << ' ' << float(covered) / (columns * rows) << ' ' << float(hidden) / (columns * rows) << ' ' << enemies << ' ' << unseen
              << ' ' << float(empty) / (columns * rows) << ' ' << float(hullHidden) / float(std::max(covered, 1));
    }
    lines << '\n';
}
