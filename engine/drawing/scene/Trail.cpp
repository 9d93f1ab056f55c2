#include "engine/drawing/scene/Trail.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/Now.h"

SCENE_CLASS(Trail, Line, seconds, minStep, emitting, Clear)

void Trail::Clear() {
    points.clear();
    times.clear();
}

void Trail::WhenEnabled() {
    Line::WhenEnabled();
    inWorld = true;  // its points stay where the object was
    Clear();
}

void Trail::EachFrameLate() {
    // 1. Remove old points.
    while (!times.empty() && Now::time - times.back() > seconds) {
        times.pop_back();
        points.pop_back();
    }
    if (!emitting) return;

    // 2. The first point stays with the object, and a new one follows once it has moved on.
    const Vec3 here = object.Position();
    if (points.size() < 2 || Distance(points[1], here) >= minStep) {
        points.insert(points.begin(), here);
        times.push_front(Now::time);
    }
    points.front() = here;
    times.front() = Now::time;
}
