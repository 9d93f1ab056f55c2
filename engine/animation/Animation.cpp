#include "engine/animation/Animation.h"

#include <algorithm>
#include <cassert>

#include "engine/data/SceneClass.h"
#include "engine/device/Log.h"
#include "engine/math/Maths.h"

SCENE_CLASS(Animation, Component, clip, clips, playAtStart, speed, Stop)

void Animation::WhenEnabled() {
    if (playAtStart) Play();
}

void Animation::Play() {
    Play(clip);
}

void Animation::Play(const std::string& name) {
    if (const auto found = Find(name)) Play(found);
}

void Animation::Play(Shared<AnimationClip> next) {
    CrossFade(std::move(next), 0);
}

void Animation::CrossFade(Shared<AnimationClip> next, float seconds) {
    assert(seconds >= 0);
    if (!next) return;
    fadeLength = seconds;
    faded = 0;
    playing = std::move(next);
    waiting.clear();
    Bind();
    Time(speed < 0 ? playing->length : 0);
}

void Animation::PlayNext(const std::string& name) {
    if (!playing) return Play(name);
    if (const auto found = Find(name)) waiting.push_back(found);
}

void Animation::Stop() {
    playing = nullptr;
    waiting.clear();
}

Shared<AnimationClip> Animation::Find(const std::string& name) const {
    if (clip && clip->name == name) return clip;
    const auto found = std::ranges::find_if(clips, [&](auto& one) { return one && one->name == name; });
    if (found != clips.end()) return *found;
    Log::Warning(Describe() + " has no clip '" + name + "'");
    return {};
}

void Animation::Time(float seconds) {
    time = seconds;
    Show();
}

void Animation::EachFrame() {
    if (!playing) return;
    time += Now::frameTime * speed;
    faded += Now::frameTime;
    const bool over = speed < 0 ? time <= 0 : time >= playing->length;
    if (!over) return Show();
    if (playing->loop && playing->length > 0) return Time(Repeat(time, playing->length));

    // The end is shown fully, even if the clip was still fading in. Play() clears the waiting clips, so they are put aside first.
    faded = fadeLength;
    Time(speed < 0 ? 0 : playing->length);
    if (waiting.empty()) return Stop();
    auto rest = std::exchange(waiting, {});
    const auto next = rest.front();
    rest.pop_front();
    Play(next);
    waiting = std::move(rest);
}

// Looks up what the clip moves, once instead of in every frame.
void Animation::Bind() {
    targets.clear();
    moved.clear();
    for (const AnimationClip::Track& track : playing->tracks) {
        const Ref<SceneObject> target = track.path == "." ? Ref<SceneObject>(&object) : object.Child(track.path);
        if (!target) {
            Log::Warning(Describe() + ": clip '" + playing->name + "' moves '" + track.path + "', which isn't there");
            continue;
        }
        if (track.kind.empty()) {
            targets.push_back({&track.curve, PlaceOf(target, track.field), {}});
            continue;
        }
        const size_t known = targets.size();
        for (Component* component : target->Components()) {
            const Field* field = component->Class().name == track.kind ? component->Class().FindField(track.field) : nullptr;
            if (field && field->type == TypeOf<float>())
                targets.push_back({&track.curve, static_cast<float*>(field->in(component)), component});
        }
        if (targets.size() == known)
            Log::Warning(Describe() + ": clip '" + playing->name + "' changes the number '" + track.kind + " " + track.field + "' of '" +
                         track.path + "', which isn't there");
    }
}

float* Animation::PlaceOf(const Ref<SceneObject>& target, const std::string& part) {
    auto place = std::ranges::find(moved, target, &Moved::object);
    if (place == moved.end()) {
        const Pose& pose = target->pose;
        place = moved.insert(moved.end(), {target, pose.position, pose.rotation.EulerAngles(), pose.scale, pose});
    }
    Vec3& vector = part.starts_with("angle") ? place->angles : part.starts_with("scale") ? place->scale : place->position;
    switch (part.back()) {
        case 'x':
        case 'X':
            return &vector.x;
        case 'y':
        case 'Y':
            return &vector.y;
        default:
            return &vector.z;
    }
}

void Animation::Show() {
    for (const Target& target : targets)
        if (!target.component.WasSet() || target.component) *target.value = target.curve->At(time);  // skips components that are gone
    for (const Moved& place : moved)
        if (place.object) place.object->pose = {place.position, Quat::Euler(place.angles), place.scale};
    if (faded < fadeLength) Blend(faded / fadeLength);
}

// Blends the clip with the pose before it. `share` is the clip's part.
void Animation::Blend(float share) {
    for (const Target& target : targets)
        if (target.component) *target.value = Lerp(target.before, *target.value, share);
    for (const Moved& place : moved) {
        if (!place.object) continue;
        Pose& pose = place.object->pose;
        pose = {Lerp(place.before.position, pose.position, share), Lerp(place.before.rotation, pose.rotation, share),
                Lerp(place.before.scale, pose.scale, share)};
    }
}
