#pragma once

#include <string>
#include <vector>

#include "engine/content/SceneText.h"

struct ReadingFor;

// A value over time, smooth through its keys and never beyond them. In scene data: [0:1 0.5:2 1:0], time and value.
struct Curve {
    struct Key {
        float time, value;
    };
    std::vector<Key> keys;  // by time

    float At(float time) const;    // before the first key and after the last their values; 0 without keys
    bool Read(const Value& from);  // false when that isn't a curve
    float Length() const { return keys.empty() ? 0 : keys.back().time; }
};

// For scene data: how a field of this type is read, and what a message about a mistake calls it.
bool ReadValue(Curve& to, const Value& from, const ReadingFor& object);
const char* ValueName(Curve*);
