#include "engine/drawing/Veils.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/View.h"
#include "engine/math/Maths.h"
#include "engine/objects/Now.h"

namespace {

constexpr float FadeTime = 0.25f;  // seconds
constexpr size_t Looks = 24;       // half of them at the subject, half past it at its aim
constexpr size_t FewHidden = 2;    // of them: a pole or a corner is no veil

struct Sight {
    std::vector<Vec3> ways;  // from the eye
    Box around;              // all of them
};

// To where the subject stands. It isn't as wide as long, and a wall beside it hides nothing.
Sight SightOfSubject(const View& view) {
    constexpr float golden = 137.508f;          // degrees: so they lie evenly in a circle
    constexpr float width = 0.7f, near = 0.5f;  // shares of the radius
    const auto& subject = view.subject;
    const Vec3 eye = view.camera.position;
    const float distance = Distance(eye, subject.middle);
    if (subject.radius == 0 || distance <= subject.radius * near) return {};

    const Vec3 aim = subject.aim == Vec3{} ? subject.middle : MoveTowards(eye, subject.aim, distance);
    Sight sight{.around = {eye, eye}};
    for (size_t i = 0; i < Looks; i++) {
        const float aside = subject.radius * width * std::sqrt((float(i) + 0.5f) / Looks);
        const Vec3 at = (i % 2 ? aim : subject.middle) + view.camera.rotation * Quat::Euler(0, 0, golden * float(i)) * Vec3::Right * aside;
        sight.ways.push_back((at - eye) * (1 - near * subject.radius / distance));
        sight.around.Hold(eye + sight.ways.back());
    }
    return sight;
}

// Whether it stands in more than so many of the ways.
bool Hides(const DrawList::Item& thing, Vec3 from, const Sight& sight, size_t allowed) {
    // 1. Most things don't come near any of them.
    const Vec3 eye = thing.pose.PointInside(from);
    std::vector<Vec3> ways;
    for (const Vec3 look : sight.ways) {
        float distance = 0;
        if (!thing.bounds.Ray(from, look, &distance) || distance >= 1) continue;
        ways.push_back(thing.pose.PointInside(from + look) - eye);
    }

    // 2. Each face that looks at the eye takes those that it meets.
    const Mesh& mesh = *thing.mesh;
    const auto& corners = mesh.Vertices();
    size_t hidden = 0;
    for (size_t i = 0; i + 2 < mesh.Indices().size() && hidden <= allowed && hidden + ways.size() > allowed; i += 3) {
        const Mesh::Vertex& first = corners[mesh.Indices()[i]];
        const Vec3 a = first.position - eye, b = corners[mesh.Indices()[i + 1]].position - eye,
                   c = corners[mesh.Indices()[i + 2]].position - eye;
        if (Dot(first.normal, a) >= 0) continue;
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
    const float step = float(Now::time - std::exchange(lastTime, Now::time)) / FadeTime;
    const View::Subject& subject = view.subject;
    const Vec3 eye = view.camera.position;

    // 1. One part that hides the subject is enough.
    const Sight sight = SightOfSubject(view);
    std::map<const void*, float> wanted;
    for (const auto& [thing, clear] : glass) wanted[thing] = 0;
    for (const DrawList::Item& part : solids.Items()) {
        const Shader::Surface surface = part.material->Shader()->surface;
        if (part.onlyShadow || part.mesh->ground || part.material->ShinesThrough() || surface == Shader::Surface::Vapour) continue;
        const bool isSign = surface == Shader::Surface::Unlit;  // it hangs there in order to be seen
        const bool isNear = !isSign && view.things.Holds(part.bounds, part.layer, eye);
        const bool mayHide = (subject.layers >> part.layer & 1) && part.bounds.Overlaps(sight.around);
        if (!isNear && !mayHide) continue;
        const auto known = wanted.find(part.thing);
        if (known != wanted.end() && known->second == 1) continue;
        if (isNear || Hides(part, eye, sight, known != wanted.end() ? 0 : FewHidden)) wanted[part.thing] = 1;
    }

    // 2. It fades as a whole.
    std::map<const void*, float> faded;
    for (const auto& [thing, clear] : wanted)
        if (const float now = MoveTowards(glass[thing], clear, step); now > 0) faded[thing] = now;
    glass = std::move(faded);
    if (glass.empty()) return;
    for (DrawList::Item& part : solids.Items())
        if (const auto found = glass.find(part.thing); found != glass.end()) part.opacity = Lerp(1.f, Palest, found->second);
}
