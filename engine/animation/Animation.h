#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/objects/Component.h"

// Plays clips, which move the objects below its own.
class Animation : public Component {
public:
    Shared<AnimationClip> clip;                // the one that Play() plays
    std::vector<Shared<AnimationClip>> clips;  // more clips, to be played by name
    bool playAtStart = false;                  // every time the object is shown
    float speed = 1;                           // negative plays backwards

    void Play();
    void Play(const std::string& name);  // logs a name that it doesn't have
    void Play(Shared<AnimationClip> clip);
    void CrossFade(Shared<AnimationClip> clip, float seconds);  // blends over from the current pose
    void PlayNext(const std::string& name);                     // after the playing clip and those already waiting
    void Stop();                                                // the pose stays as it is
    bool IsPlaying() const { return bool(playing); }            // false once a clip that doesn't loop has ended
    bool IsPlaying(const Shared<AnimationClip>& which) const { return playing && playing == which; }

    float Time() const { return time; }  // of the playing clip
    void Time(float seconds);            // jumps there and shows it at once
    Shared<AnimationClip> Find(const std::string& name) const;

    void WhenEnabled() override;
    void EachFrame() override;

private:
    struct Target {
        const Curve* curve;
        float* value;              // a component's field, or a coordinate in `moved`
        Ref<Component> component;  // the field's owner; not set for a coordinate in `moved`
        float before = *value;     // its value when the clip began
    };
    struct Moved {
        Ref<SceneObject> object;
        Vec3 position, angles, scale;  // what the curves write; angles are Euler angles in degrees
        Pose before;                   // when the clip began
    };
    void Bind();
    void Show();
    void Blend(float share);
    float* PlaceOf(const Ref<SceneObject>& target, const std::string& part);  // where `moved` keeps a part such as "angleX"

    Shared<AnimationClip> playing;
    std::deque<Shared<AnimationClip>> waiting;  // see PlayNext
    std::vector<Target> targets;
    std::deque<Moved> moved;  // a deque, because targets point into it
    float time = 0;
    float fadeLength = 0, faded = 0;  // seconds that CrossFade takes, and that have passed since then
};
