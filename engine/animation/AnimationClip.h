#pragma once

#include <string>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"

// Moves objects, and changes fields of their components, over time. As text, in a file *.animation:
//
//     Recoil length=0.5 loop=yes
//         Turret/Gun z=[0:0 0.05:-0.4 0.5:0] angleX=[0:0 0.5:3]
//         Smoke : ParticleSystem emissionRate=[0:40 0.5:0]
//
// x, y and z are the local position, angleX, angleY and angleZ the local rotation in degrees, scaleX, scaleY and scaleZ the scale.
class AnimationClip {
public:
    std::string name;
    float length = 0;  // seconds; by default the longest curve's
    bool loop = false;

    struct Track {
        std::string path;  // from the animated object to this one; "." for the animated object itself
        std::string kind;  // component class; empty for the object's position, rotation and scale
        std::string field;
        Curve curve;
    };
    std::vector<Track> tracks;

    static Shared<AnimationClip> Load(const std::string& name);  // logs a missing or damaged clip and returns an empty one
    static Shared<AnimationClip> Read(const std::string& file, std::string_view text);
};
