#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/objects/Component.h"

// Plays clips on the objects below its own.
class Animation : public Component {
public:
    Shared<AnimationClip> clip;                // the one that Play() plays
    std::vector<Shared<AnimationClip>> clips;  // others, found by name
    bool playAtStart = false;                  // whenever it is shown
    float speed = 1;                           // negative plays backwards

    void Play();
    void Play(const std::string& name);  // a clip that it doesn't have is logged
    void Play(Shared<AnimationClip> clip);
    void CrossFade(Shared<AnimationClip> clip, float seconds);  // from how things stand now
    void PlayNext(const std::string& name);                     // after those that play or wait
    void Stop();                                                // the pose stays as it is
    bool IsPlaying() const { return bool(playing); }            // false once a clip that doesn't loop has ended
    bool IsPlaying(const Shared<AnimationClip>& which) const { return playing && playing == which; }

    float Time() const { return time; }  // of the playing clip
    void Time(float seconds);            // shows that moment at once
    Shared<AnimationClip> Find(const std::string& name) const;

    void WhenEnabled() override;
    void EachFrame() override;

private:
    struct Target {
        const Curve* curve;
        float* value;              // a field, or a part of a place in `moved`
        Ref<Component> component;  // whose field it is
        float before = *value;     // what it was when the clip began
    };
    struct Moved {
        Ref<SceneObject> object;
        Vec3 position, angles, scale;  // what the curves write; angles in degrees, of which three make one rotation
        Pose before;                   // when the clip began
    };
    void Bind();
    void Show();
    void Blend(float share);
    float* PlaceOf(const Ref<SceneObject>& target, const std::string& part);  // in `moved`; `part` such as "angleX"

    Shared<AnimationClip> playing;
    std::deque<Shared<AnimationClip>> waiting;  // see PlayNext
    std::vector<Target> targets;
    std::deque<Moved> moved;  // a deque, since targets point into it
    float time = 0;
    float fadeLength = 0, faded = 0;  // seconds that CrossFade takes, and that have passed since
};
