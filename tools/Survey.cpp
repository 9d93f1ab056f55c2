// Finds faults that a player would notice in a vehicle or a battle map; tools/survey runs it. Each section compares two things that should
// agree, and reports where they differ. The number before each line is the difference, as a multiple of what a player would just notice.
//     survey_drovane [VEHICLE | SCENE]      without an argument, lists them all
#include <cstdarg>
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <random>

#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/drawing/scene/StandsOnGround.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/MeshCollider.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/vehicles/base/VehicleLayers.h"
#include "game/vehicles/gear/CaterpillarMotion.h"
#include "game/world/crash/CrashableObjectBase.h"
#include "harness/Driver.h"
#include "harness/Guest.h"

namespace {
std::string subject;  // the vehicle or map that Tell() reports on

__attribute__((format(printf, 2, 3))) void Tell(float times, const char* what, ...) {
    if (times < 1) return;
    std::printf("%4.1f  %s: ", times, subject.c_str());
    va_list values;
    va_start(values, what);
    std::vprintf(what, values);
    va_end(values);
    std::puts("");
}

bool Flies() {
    return GameData::IsGame(flying);
}

// What can be seen of an object and everything below it, as colliders for rays. They stay when the object moves on.
class Seen {
public:
    explicit Seen(const SceneObject& root, const Ref<SceneObject>& without = {}) {
        for (const auto& renderer : root.GetBelow<MeshRenderer>()) {
            const auto& materials = renderer->sharedMaterials;
            if (!renderer->Enabled() || !renderer->mesh || renderer->onlyShadow || (without && without->Holds(renderer->object)) ||
                renderer->object.GetAbove<CrashableObjectBase>() ||  // it breaks, so it stops nothing
                (!materials.empty() && materials[0] && materials[0]->ShinesThrough()))
                continue;
            const auto copy = SceneObject::Create(renderer->object.Path());
            copy->layer = layer;
            copy->World(renderer->object.World());
            copy->Add<MeshCollider>()->mesh = renderer->mesh;
            copies.push_back(copy);
            for (const auto& vertex : renderer->mesh->Vertices()) bounds.Hold(copy->World().Point(vertex.position));
        }
        for (int i = 0; i < 12; ++i) BattleFrame();  // new scenery is found after a tenth of a second
    }
    ~Seen() {
        for (const auto& copy : copies) copy->Destroy();
    }
    static Physics::Hit Ray(Vec3 from, Vec3 way, float length) { return Physics::Ray(from, way, length, Layers::Bit(layer)); }

    static inline const int layer = Layers::Named("2D");  // it collides with nothing
    Box bounds;

private:
    std::vector<Ref<SceneObject>> copies;
};

// A vehicle on a plain far above the map.
struct ProvingGround : Driver {
    static constexpr Vec3 plain{0, 500, 0};

    explicit ProvingGround(int id) : Driver(Maps().front(), id) {
        const auto ground = SceneObject::Create("Plain");
        ground->layer = Layers::Named("Terrain");
        ground->pose.position = plain - Vec3::Up;
        ground->Add<BoxCollider>()->size = {4000, 2, 4000};
        vehicle->MakeRespawn(plain + Vec3::Up * (Flies() ? 100 : 0.3f), {}, /*restoreLife=*/true);
        Hold({}, Flies() ? 0.2 : 2.5);
        place = vehicle->object.World();
    }
    Pose place;  // where it has come to rest
};

// How much can be seen in the plane in which the gun moves up and down, and where. Guns and rotors don't count.
std::pair<float, Vec3> SeenAhead(const Pose& gun, float distance, const Box& bounds) {
    constexpr float step = 0.1f;  // metres
    float height = 0;
    Vec3 point;
    for (float y = bounds.min.y; y < bounds.max.y; y += step) {
        const Vec3 way = gun.rotation.Forward() * distance + Vec3::Up * (y - gun.position.y);
        const auto hit = Seen::Ray(gun.position, way, distance * 2);
        if (!hit || hit.collider->object.name.ends_with("/Gun") || hit.collider->object.name.find("Rotor") != std::string::npos) continue;
        height += step;
        point = hit.point;
    }
    return {height, point};
}

bool FindsTarget(VehicleController& me, VehicleController& enemy, float distance) {
    me.Aiming();
    if (me.Target() == Ref(&enemy)) return true;
    const Pose gun = me.ShotPoint()->World();
    const auto hit = Physics::Ray(gun.position, gun.rotation.Forward(), distance * 2, me.layers->EnemyLayerMask());
    return hit && hit.collider->Body() == enemy.rb;
}

// Turns the gun across another player's vehicle, from all sides: does it find what can be seen?
void CompareAim(const ProvingGround& ground) {
    constexpr float noticed = 0.07f;  // of the width; with most vehicles it is 0.02, from corners and thin ends
    constexpr float larger = 0.3f;    // of all aims that find it; with most vehicles below 0.05, but cars and aircraft are easier to aim at
    constexpr float step = 0.1f, enough = 0.3f;  // metres: nobody aims at a sliver lower than that
    const auto& me = ground.vehicle;
    Pose there = ground.place;
    there.position.z += 60;
    const Guest enemy(1, there.position);
    for (int i = 0; i < 90; ++i) {
        enemy.Tell(there);
        BattleFrame();
    }
    const Seen seen(enemy.vehicle->object);
    const Vec3 size = seen.bounds.Size(), middle = seen.bounds.Centre();
    const float reach = std::max(size.x, size.z) / 2 + 3;  // its colliders may be larger

    int width = 0, lost = 0, found = 0, empty = 0;
    std::map<std::string, int> places;
    for (const float distance : Flies() ? std::vector{40.f, 80.f} : std::vector{15.f, 40.f, 100.f})
        for (int bearing = 0; bearing < 360; bearing += 15)
            for (float x = -reach; x < reach; x += step) {
                const Quat turn = Quat::Euler(0, float(bearing), 0);
                const Vec3 from = middle - turn.Forward() * distance + turn.Right() * x;
                me->object.World({{from.x, ground.place.position.y, from.z}, turn});
                const auto [height, point] = SeenAhead(me->ShotPoint()->World(), distance, seen.bounds);
                const bool finds = FindsTarget(*me, *enemy.vehicle, distance);
                found += finds;
                empty += finds && height == 0;
                if (height < enough) continue;
                ++width;
                if (finds) continue;
                ++lost;
                const float along = (point.z - middle.z) / size.z;
                const std::string sides[] = {"behind", "the left", "the front", "the right"}, parts[] = {"tail", "middle", "nose"};
                ++places["from " + sides[(bearing + 45) / 90 % 4] + ", its " + parts[along < -0.25f ? 0 : along < 0.25f ? 1 : 2]];
            }
    const float air = float(empty) / float(std::max(found, 1));
    Tell(GameData::IsGame(Game::Tanks) ? air / larger : 0,
         "%.0f %% of the aims that find it point beside what one sees of it: its body is too large", 100 * air);
    if (!lost) return;
    const auto most = std::ranges::max_element(places, {}, [](const auto& place) { return place.second; });
    const float share = float(lost) / float(width);
    Tell(share / noticed, "%.0f %% of its width can't be aimed at (%s)", 100 * share, most->first.c_str());
}

struct Roller {
    const char* name;
    std::function<float()> roll;  // metres since the last frame
    float way = 0;
};

// The length in metres of a track's picture, measured along an edge that lies on the ground.
float PictureLength(const MeshRenderer& track, const CaterpillarMotion& motion) {
    const auto& vertices = track.mesh->Vertices();
    const auto& corners = track.mesh->Indices();
    const float ground = track.mesh->Bounds().min.y + 0.05f;
    float longest = 0, length = 0;
    for (size_t i = 0; i < corners.size(); ++i) {
        const auto &a = vertices[corners[i]], &b = vertices[corners[i % 3 == 2 ? i - 2 : i + 1]];
        const Vec2 texels = b.texel - a.texel;
        const float way = (b.position.z - a.position.z) * track.object.World().scale.z, share = motion.perpendicular ? texels.x : texels.y;
        if (a.position.y < ground && b.position.y < ground && share != 0 && std::abs(way) > longest) {
            longest = std::abs(way);
            length = way / share;
        }
    }
    const Vec2 repeats = track.sharedMaterials.at(0)->TextureScale("_MainTex");
    return length / (motion.perpendicular ? repeats.x : repeats.y);
}

constexpr const char* wheel = "heel";  // finds both "Wheel" and "wheel" in an object's path

std::vector<Roller> Rollers(const VehicleController& vehicle) {
    std::vector<Roller> rollers;
    const auto motion = vehicle.object.Get<CaterpillarMotion>();
    for (const auto& renderer : vehicle.object.GetBelow<MeshRenderer>()) {
        if (motion && motion->IsTrack(renderer->object)) {
            const auto offset = [renderer, motion] {
                const Vec2 at = renderer->sharedMaterials.at(0)->TextureOffset("_MainTex");
                return motion->perpendicular ? at.x : at.y;
            };
            rollers.push_back({"tracks", [=, length = PictureLength(*renderer, *motion), last = offset()]() mutable {
                                   const float by = offset() - last;
                                   last += by;
                                   return (by - std::round(by)) * length;
                               }});
        } else if (renderer->mesh && renderer->object.Path().find(wheel) != std::string::npos) {
            const Vec3 size = renderer->mesh->Bounds().Size() * renderer->object.World().scale;
            const float radius = std::max(size.y, size.z) / 2;
            if (renderer->object.Position().y - radius > ProvingGround::plain.y + 0.2f) continue;  // it only carries a track
            const auto place = [renderer, &vehicle] { return renderer->object.World().Inside(vehicle.object.World()).rotation; };
            rollers.push_back({"wheels", [=, last = place()]() mutable {
                                   const Quat now = place(), turn = now * last.Inverse();
                                   last = now;
                                   return 2 * std::asin(turn.w < 0 ? -turn.x : turn.x) * radius;
                               }});
        }
    }
    return rollers;
}

// Drives straight ahead: do wheels and tracks run as fast as the ground passes?
void CompareRolling(const ProvingGround& ground) {
    constexpr float noticed = 0.25f;  // of the way: the wheels' own blur hides less than that
    const auto compare = [&](const char* whose, const VehicleController& vehicle, const std::function<void()>& drive) {
        Driver::Hold({}, 3, drive);
        auto rollers = Rollers(vehicle);
        const Vec3 start = vehicle.object.Position();
        Driver::Hold({}, 1, [&] {
            drive();
            for (Roller& one : rollers) one.way += one.roll();
        });
        const float way = vehicle.object.Position().z - start.z;
        std::map<std::string, float> worst;  // for tracks, and for wheels
        for (const Roller& one : rollers) {
            const float ways = one.way / way;
            float& most = worst.try_emplace(one.name, ways).first->second;
            if (std::abs(ways - 1) > std::abs(most - 1)) most = ways;
        }
        for (const auto& [name, ways] : worst)
            Tell(std::abs(ways - 1) / noticed, "%s %s run %.1f times the way", whose, name.c_str(), ways);
    };
    if (Flies()) return;
    Driver::Press({Key::W});
    compare("its", *ground.vehicle, [] {});
    Driver::Press({Key::W}, RawEvent::Kind::KeyUp);

    // Another player's vehicle moves as that player's messages say, ten times a second.
    constexpr float speed = 6;
    Pose there = ground.place;
    there.position.x += 30;
    const Guest other(2, there.position);
    compare("another player's", *other.vehicle, [&] {
        there.position.z += speed * float(Now::frameTime);
        if (Now::frame % 6 == 0) other.Tell(there, {0, 0, speed});
    });
}

// Does the vehicle visibly touch the ground on a plain? One without wheels and tracks hovers, and may do so.
void CompareStand(const ProvingGround& ground) {
    constexpr float noticed = 0.2f;  // metres; the vehicles of the editions stand within 0.1
    const auto& me = ground.vehicle->object;
    const auto rolls = [](const auto& renderer) { return renderer->object.Path().find(wheel) != std::string::npos; };
    if (Flies() || (!me.Get<CaterpillarMotion>() && std::ranges::none_of(me.GetBelow<MeshRenderer>(), rolls))) return;
    const float high = Seen(me).bounds.min.y - ProvingGround::plain.y;
    Tell(std::abs(high) / noticed, "it %s %.1f m %s the ground", high > 0 ? "hovers" : "is sunk", std::abs(high),
         high > 0 ? "above" : "into");
}

// Does the gun pass through the hull when the turret turns?
void CompareGun(const ProvingGround& ground) {
    constexpr int step = 5;        // degrees
    constexpr float noticed = 25;  // degrees; in less than that, the gun only grazes the hull
    const auto& me = ground.vehicle;
    if (Flies() || !me->Turret() || !me->CannonEnd()) return;
    me->object.World(ground.place);
    const Seen hull(me->object, me->Turret());
    std::vector<std::pair<int, int>> arcs;  // first and last yaw
    int degrees = 0;
    for (int yaw = 0; yaw < 360; yaw += step) {
        me->Turret()->pose.rotation = Quat::Euler(0, float(yaw), 0);
        const Pose end = me->CannonEnd()->World();
        const Vec3 back = -end.rotation.Forward();
        constexpr float root = 0.3f;  // this share of its length is inside the turret, or hidden by it
        if (!Seen::Ray(end.position, back, Dot(me->Turret()->Position() - end.position, back) * (1 - root))) continue;
        degrees += step;
        if (!arcs.empty() && arcs.back().second == yaw - step)
            arcs.back().second = yaw;
        else
            arcs.emplace_back(yaw, yaw);
    }
    std::string where;
    for (const auto& [first, last] : arcs)
        where += (where.empty() ? "" : ", ") + std::to_string(first) + " to " + std::to_string(last) + "°";
    Tell(float(degrees) / noticed, "its gun passes through its hull at %s", where.c_str());
}

Box MapBounds() {
    const auto corner = Scenes::Find("Level")->Child("MapCornerBL");
    Box map{corner->Position(), corner->Child("MapCornerTR")->Position()};
    map.min.y = -INFINITY;
    map.max.y = INFINITY;
    return map;
}

// Fires shots across a map, from random places at others: does something invisible stop them, or something visible let them pass?
void CompareShots(const Driver& driver) {
    constexpr float noticed = 0.01f;  // of the shots; a player fires some two hundred in three battles
    constexpr float ofOne = 0.9f;     // of the shots that meet one thing on the ground; up to 0.9 where one can see between its parts
    constexpr int enough = 60;        // such shots, otherwise it may be chance
    constexpr int shots = 60000;
    constexpr float level = 0.9f;         // the y of a surface's normal: anything flatter is water and such
    constexpr float tall = 3, thick = 1;  // metres: smaller things without a collider are wheat, bushes or rails
    const bool low = GameData::IsGame(Game::Morkane);
    const float reach = !Flies() ? 0.5f : low ? 1.5f : 3.f;  // metres beside a thing that nobody would notice
    const float farthest = !Flies() ? 90 : low ? 150 : 500;
    const uint32_t terrain = Layers::Mask({"Terrain"}), solid = driver.vehicle->HitMask() & ~terrain;
    const auto isNear = [&](Vec3 point, float distance, uint32_t layers, Physics::Triggers triggers = Physics::Triggers::Ignored) {
        return !Physics::InSphere(point, distance, layers, triggers).empty();
    };

    std::mt19937 generator(1);
    const auto chance = [&](float from, float to) { return std::uniform_real_distribution(from, to)(generator); };
    const Box map = MapBounds();
    const auto place = [&] {  // a random one for a gun
        for (;;) {
            Vec3 at{chance(map.min.x, map.max.x), chance(5, low ? 60 : 350), chance(map.min.z, map.max.z)};
            if (!Flies()) {
                const auto ground = Physics::Ray({at.x, 80, at.z}, -Vec3::Up, 200, terrain | solid, Physics::Triggers::Ignored);
                if (!ground || ground.collider->object.layer != Layers::Named("Terrain")) continue;
                at = ground.point + Vec3::Up * 1.7f;
            }
            if (!isNear(at, 1.5f, solid | Layers::Mask({"OutOfMap"}))) return at;
        }
    };

    struct Thing {
        int right = 0, wrong = 0;
        const char* what = "";
        Vec3 from, to;
    };
    std::map<std::string, Thing> things;
    const auto thing = [&](const Physics::Hit& hit) -> Thing& {  // all cottages count as one thing
        std::string name = hit.collider->object.Path();
        std::erase_if(name, [](char letter) { return letter >= '0' && letter <= '9'; });
        return things[name];
    };
    int all = 0;
    while (all < shots) {
        const Vec3 from = place(), to = place() + Vec3::Up * chance(-0.9f, 0.3f), way = to - from;
        const float length = way.Length();
        if (length < 15 || length > farthest || Physics::Ray(from, way, length, terrain, Physics::Triggers::Ignored)) continue;
        ++all;
        const Vec3 inside = way.Normalised() * thick;
        const auto see = Seen::Ray(from, way, length), hit = Physics::Ray(from, way, length, solid, Physics::Triggers::Ignored);
        if (see && hit && std::abs(see.distance - hit.distance) < 2 * thick) {
            ++thing(see).right;
            ++thing(hit).right;
        }
        const char* what = nullptr;
        if (hit && !see && !hit.collider->object.GetAbove<CrashableObjectBase>() &&
            !isNear(hit.point, reach, Layers::Bit(Seen::layer) | terrain))
            what = "ends in the air beside";
        else if (see && !hit && see.normal.y < level && see.collider->Bounds().Size().y > tall &&
                 !Seen::Ray(see.point + inside, -inside, thick) &&
                 !isNear(see.point, reach, solid | terrain | Layers::Mask({"Sensor", "Debris"}), Physics::Triggers::Included))
            what = "passes through";
        else
            continue;
        Thing& met = thing(hit ? hit : see);
        ++met.wrong;
        met.what = what;
        met.from = from;
        met.to = hit ? hit.point : see.point;
    }
    for (const auto& [name, one] : things) {
        const float share = float(one.wrong) / float(all);
        const float ofMet = float(one.wrong) / float(one.wrong + one.right);
        const Vec3 turn = Quat::Look(one.to - one.from).EulerAngles();
        Tell(std::max(share / noticed, Flies() || one.wrong < enough ? 0 : ofMet / ofOne),
             "one shot in %.0f, %.0f %% of those that meet it, %s %s at %.0f,%.0f,%.0f (tools/look: at=%.0f,%.0f,%.0f turn=%.0f,%.0f,0)",
             1 / share, 100 * ofMet, one.what, name.c_str(), one.to.x, one.to.y, one.to.z, one.from.x, one.from.y, one.from.z, turn.x,
             turn.y);
    }
}

// Does a thing, or one side of it, hang in the air? It may also stand on another thing.
void CompareFooting() {
    constexpr float noticed = 0.5f;  // metres
    constexpr float foot = 0.3f;     // metres above a thing's lowest corner, up to which its corners should touch the ground
    constexpr float sunk = 5;        // metres: nothing is deeper than that in another thing; ships are the deepest
    constexpr float hill = 50;       // metres: nor deeper than that in the ground
    const Box map = MapBounds();
    const uint32_t others = Layers::Mask({"Default", "Terrain", "Sensor", "Debris"}) | Layers::Bit(Seen::layer);
    const auto survey = [&](const SceneObject& thing) {
        std::vector<Vec3> corners;
        for (const auto& renderer : thing.GetBelow<MeshRenderer>())
            if (renderer->mesh)
                for (const auto& vertex : renderer->mesh->Vertices()) corners.push_back(renderer->object.World().Point(vertex.position));
        const auto reached = [&](Vec3 corner) { return map.Contains(corner); };
        if (corners.empty() || !std::ranges::all_of(corners, reached)) return;
        const float lowest = std::ranges::min(corners, {}, &Vec3::y).y;
        const std::string path = thing.Path() + "/";
        float least = INFINITY, most = -INFINITY;
        Vec3 where;
        for (const Vec3 corner : corners) {
            if (corner.y > lowest + foot) continue;
            const auto high = [&](float from, uint32_t layers) {  // above the next thing that isn't part of this one
                for (Vec3 at = corner + Vec3::Up * from;; at.y -= 0.01f) {
                    const auto below = Physics::Ray(at, -Vec3::Up, 1000, layers, Physics::Triggers::Ignored);
                    if (!below) return INFINITY;
                    if (!(below.collider->object.Path() + "/").starts_with(path)) return corner.y - below.point.y;
                    at = below.point;
                }
            };
            const float gap = std::min(high(sunk, others), high(hill, Layers::Mask({"Terrain"})));
            if (gap == INFINITY) continue;
            least = std::min(least, gap);
            if (gap > most) {
                most = gap;
                where = corner;
            }
        }
        const bool isWhole = least > noticed;
        if (isWhole && !thing.GetFirstBelow<Collider>()) return;  // wires, birds, a balloon
        Tell(most / noticed, "%s%s hangs %.1f m in the air at %.0f,%.0f,%.0f", isWhole ? "" : "one side of ", thing.Path().c_str(), most,
             where.x, where.y, where.z);
    };
    const std::function<void(const SceneObject&)> visit = [&](const SceneObject& group) {
        for (const auto& child : group.Children())
            if (!child->Shown())
                continue;
            else if (child->GetFirstBelow<StandsOnGround>())
                visit(*child);
            else
                survey(*child);
    };
    visit(*Scenes::Find("Level"));
}

void SurveyVehicle(int id) {
    const ProvingGround ground(id);
    subject = std::to_string(id) + " " + ground.vehicle->VehicleInfo()->vehicleName;
    CompareStand(ground);
    CompareAim(ground);
    CompareRolling(ground);
    CompareGun(ground);
}

void SurveyMap(const std::string& scene) {
    const Driver driver(scene);
    subject = scene;
    driver.vehicle->object.Position({0, 2000, 0});  // out of the way
    const Seen seen(*Scenes::Find("Level"));
    CompareShots(driver);
    if (!Flies()) CompareFooting();
}
}

int main(int count, char** arguments) {
    if (count == 1) {
        for (int id : Vehicles()) std::printf("%d\n", id);
        for (const auto& scene : Maps()) std::puts(scene.c_str());
        return 0;
    }
    const std::string which = arguments[1];
    if (const int id = std::atoi(which.c_str()))
        SurveyVehicle(id);
    else
        SurveyMap(which);
}
