#pragma once

#include <string>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"

// How places and fields below an object change over time. A text file (*.animation):
//
//     Recoil length=0.5 loop=yes
//         Turret/Gun z=[0:0 0.05:-0.4 0.5:0] angleX=[0:0 0.5:3]
//         Smoke : ParticleSystem emissionRate=[0:40 0.5:0]
//
// x y z are the local place, angleX angleY angleZ the local turn in degrees, scaleX scaleY scaleZ the size.
class AnimationClip {
public:
    std::string name;
    float length = 0;  // seconds; without one, the longest curve's
    bool loop = false;

    struct Track {
        std::string path;  // of the object below the animated one; "." for itself
        std::string kind;  // component class; empty for the object's own place
        std::string field;
        Curve curve;
    };
    std::vector<Track> tracks;

    static Shared<AnimationClip> Load(const std::string& name);  // an empty clip when missing or damaged, which is logged
    static Shared<AnimationClip> Read(const std::string& file, std::string_view text);
};
