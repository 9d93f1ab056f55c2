#include "engine/drawing/Veils.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/View.h"
#include "engine/drawing/chip/Material.h"
#include "engine/math/Maths.h"
#include "engine/models/Ground.h"
#include "engine/models/Mesh.h"
#include "engine/objects/Now.h"

namespace {

constexpr float fadeTime = 0.25f;  // seconds

// Lines of sight that must stay clear.
struct Sight {
    size_t allowed = 0;           // how many of them a thing may hide, because a pole or a corner doesn't matter
    std::vector<Vec3> ways = {};  // from the eye to the end of each line
    Box around = {};              // all of them

    void Add(Vec3 eye, Vec3 way) {
        ways.push_back(way);
        around.Hold(eye);
        around.Hold(eye + way);
    }
};

// Lines that lead alternately to the subject and to what it aims at. Around each they fill a circle that is smaller than the subject's
// radius, because a vehicle is longer than wide. They end a little in front of the subject, because a wall beside it hides nothing.
Sight SightOfSubject(const View& view) {
    constexpr size_t looks = 24;
    constexpr float golden = 137.508f;          // degrees from one line to the next, which fills a circle evenly
    constexpr float width = 0.7f, near = 0.5f;  // shares of the radius
    const auto& subject = view.subject;
    const Vec3 eye = view.camera.position;
    const float distance = Distance(eye, subject.middle);
    Sight sight{.allowed = 2};
    if (distance <= subject.radius * near) return sight;

    const Vec3 aim = subject.aim == Vec3{} ? subject.middle : MoveTowards(eye, subject.aim, distance);
    for (size_t i = 0; i < looks; i++) {
        const float aside = subject.radius * width * std::sqrt((float(i) + 0.5f) / looks);
        const Vec3 at = (i % 2 ? aim : subject.middle) + view.camera.rotation * Quat::Euler(0, 0, golden * float(i)) * Vec3::Right * aside;
        sight.Add(eye, (at - eye) * (1 - near * subject.radius / distance));
    }
    return sight;
}

// Lines through the whole picture and a little beside it, nearly as far as the subject. Without them, a player who drives along a street
// would see one wall after another rush past.
Sight SightOfPicture(const View& view) {
    constexpr int columns = 8, rows = 4;
    constexpr float width = 1.2f, depth = 0.9f;
    const Vec3 eye = view.camera.position;
    Sight sight{.allowed = rows};  // a tree trunk may hide one column
    if (const float ahead = depth * Dot(view.subject.middle - eye, view.camera.rotation.Forward()); ahead > view.nearest)
        for (float x = 0.5f; x < columns; x++)
            for (float y = 0.5f; y < rows; y++)
                sight.Add(eye, view.FromViewport({0.5f + (x / columns - 0.5f) * width, y / rows, ahead}) - eye);
    return sight;
}

// Lines all around the camera. They turn a house to glass before the camera enters it, because otherwise its inside would flash up.
Sight SightOfLens(const View& view) {
    constexpr float reach = 2.5f, up = 35;  // metres, degrees
    Sight sight;
    for (float turn = 0; turn < 360; turn += 45)
        for (float tilt : {-up, up})  // the upper lines lead between the lower ones
            sight.Add(view.camera.position, Quat::Euler(tilt, turn + tilt, 0) * Vec3::Forward * reach);
    return sight;
}

// Ends the lines of sight just above the floor on which the subject stands, as if that rose gently towards the eye. Otherwise, a bridge
// would be glass for those who drive over it, and a street would be glass below a low helicopter.
void EndAtFloor(Sight& sight, const View& view) {
    constexpr float steepest = 0.2f, gap = 0.2f;  // metres up for each metre along; metres above the floor
    const auto& subject = view.subject;
    const Vec3 eye = view.camera.position - subject.feet, along = ProjectOnPlane(eye, subject.up);
    const float up = Dot(eye, subject.up), away = along.Length();
    if (up < 2 * gap || away <= 0) return;
    // The floor rises at most half as steeply as the way to the eye, so that the eye stays above it.
    const Vec3 normal = subject.up - along / away * std::min(steepest, up / away / 2);
    const float high = Dot(eye, normal) - gap;
    for (Vec3& way : sight.ways)
        if (const float end = high + Dot(way, normal); end < 0) way = way * (high / (high - end));
}

// Sinks the ground that is higher than the subject's feet, with everything that stands on it, but not what flies. `veil.ground` is the
// height of the ground with which a part sinks. The bounds are extended down to the feet, because otherwise the camera might leave out
// something that has sunk into its view.
void Sink(const View::Subject& subject, DrawList& solids) {
    constexpr float reach = 30, largest = 25;  // metres from the subject, and metres wide; anything beyond either, such as a bridge, stays
    constexpr float hovers = 1.5f, flies = 4;  // metres above the ground: a hovering bonus sinks with it, a flying bird stays

    // 1. Things near the subject, each with all its parts.
    const DrawList::Item* land = nullptr;
    std::map<const void*, Box> things;
    for (const DrawList::Item& part : solids.Items()) {
        const Vec3 size = part.bounds.Size(), way = part.bounds.Centre() - subject.feet;
        if (part.mesh->ground)
            land = &part;
        else if (std::max(size.x, size.z) < largest && std::max(std::abs(way.x), std::abs(way.z)) < reach)
            things[part.thing].Hold(part.bounds);
    }
    if (!land) return;

    // 2. A thing sinks as far as the ground below its centre.
    std::map<const void*, float> grounds;
    for (const auto& [thing, place] : things) {
        const Vec3 at = land->pose.PointInside(place.Centre());
        const float ground = land->pose.Point({at.x, land->mesh->ground->HeightAt({at.x, at.z}), at.z}).y;
        const float stands = 1 - Clamp01(InverseLerp(hovers, flies, place.min.y - ground));
        if (ground > subject.feet.y && stands > 0) grounds[thing] = Lerp(subject.feet.y, ground, stands);
    }
    for (DrawList::Item& part : solids.Items()) {
        const auto found = grounds.find(part.thing);
        if (!part.mesh->ground && found == grounds.end()) continue;
        part.veil.ground = part.mesh->ground ? INFINITY : found->second;  // every point of the ground sinks by its own height
        part.bounds.min.y = std::min(part.bounds.min.y, subject.feet.y);
    }
}

// Whether a thing hides more than `allowed` lines of sight. Faces that are seen from inside count, too.
bool Hides(const DrawList::Item& thing, Vec3 from, const Sight& sight, size_t allowed) {
    // 1. Most things aren't near any line. The others are checked in their own coordinates.
    if (!thing.bounds.Overlaps(sight.around)) return false;
    const Vec3 eye = thing.pose.PointInside(from);
    std::vector<Vec3> ways;
    Box reached;
    reached.Hold(Vec3{});
    for (const Vec3 look : sight.ways) {
        float distance = 0;
        if (!thing.bounds.Ray(from, look, &distance) || distance >= 1) continue;
        ways.push_back(thing.pose.PointInside(from + look) - eye);
        reached.Hold(ways.back());
    }

    // 2. Each face removes the lines that cross it: those that pass its three edges on the same side and end beyond its plane.
    const Mesh& mesh = *thing.mesh;
    const auto& corners = mesh.Vertices();
    size_t hidden = 0;
    for (size_t i = 0; i + 2 < mesh.Indices().size() && hidden <= allowed && hidden + ways.size() > allowed; i += 3) {
        const Vec3 a = corners[mesh.Indices()[i]].position - eye, b = corners[mesh.Indices()[i + 1]].position - eye,
                   c = corners[mesh.Indices()[i + 2]].position - eye;
        const auto isBeyond = [&](float Vec3::* axis) {
            return std::max({a.*axis, b.*axis, c.*axis}) < reached.min.*axis || std::min({a.*axis, b.*axis, c.*axis}) > reached.max.*axis;
        };
        if (isBeyond(&Vec3::x) || isBeyond(&Vec3::y) || isBeyond(&Vec3::z)) continue;
        const Vec3 ab = Cross(a, b), bc = Cross(b, c), ca = Cross(c, a);
        const float volume = Dot(a, bc);
        hidden += std::erase_if(ways, [&](Vec3 way) {
            const float u = Dot(way, bc), v = Dot(way, ca), w = Dot(way, ab), sum = u + v + w;
            return (u >= 0) == (v >= 0) && (v >= 0) == (w >= 0) && sum != 0 && volume / sum > 0 && volume / sum < 1;
        });
    }
    return hidden > allowed;
}

}

void Veils::Update(const View& view, DrawList& solids) {
    const float step = float(Now::time - std::exchange(lastTime, Now::time)) / fadeTime;
    const View::Subject& subject = view.subject;
    const Vec3 eye = view.camera.position;

    // 1. Ground never turns to glass, but sinks.
    if (subject.sunk > 0) Sink(subject, solids);

    // 2. One part in the way turns the whole thing to glass. A thing that is already glass stays so while it hides even a single line.
    std::vector<Sight> sights;
    if (subject.radius > 0) sights = {SightOfSubject(view), SightOfPicture(view), SightOfLens(view)};
    for (Sight& sight : sights) EndAtFloor(sight, view);
    std::map<const void*, float> wanted;
    for (const auto& [thing, clear] : glass) wanted[thing] = 0;
    for (const DrawList::Item& part : solids.Items()) {
        if (part.onlyShadow || part.mesh->ground || part.material->ShinesThrough()) continue;
        const bool isSign = part.material->Shader()->surface == Shader::Surface::Unlit;  // signs are meant to be seen
        // Things that `view.things` applies to are glass near the eye, whether they hide anything or not.
        const bool isNear = !isSign && view.things.Holds(part.bounds, part.layer, eye);
        if (!isNear && !(subject.layers >> part.layer & 1)) continue;  // its layer can't hide the subject
        const auto known = wanted.find(part.thing);
        if (known != wanted.end() && known->second == 1) continue;
        const Vec3 raised = eye + Vec3::Up * subject.SinksBy(part.bounds.Centre(), part.veil.ground);  // by as much as the part has sunk
        const auto isHidden = [&](const Sight& sight) { return Hides(part, raised, sight, known != wanted.end() ? 0 : sight.allowed); };
        if (isNear || std::ranges::any_of(sights, isHidden)) wanted[part.thing] = 1;
    }

    // 3. Each thing fades as a whole.
    std::map<const void*, float> faded;
    for (const auto& [thing, clear] : wanted)
        if (const float now = MoveTowards(glass[thing], clear, step); now > 0) faded[thing] = now;
    glass = std::move(faded);
    for (DrawList::Item& part : solids.Items())
        if (const auto found = glass.find(part.thing); found != glass.end()) part.veil.opacity = Lerp(1.f, Palest, found->second);
}
