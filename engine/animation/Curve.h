#pragma once

#include <string>
#include <vector>

#include "engine/content/SceneText.h"

struct ReadingFor;

// A value over time: a smooth curve through its keys that never overshoots them. In scene data: [0:1 0.5:2 1:0], each time:value.
struct Curve {
    struct Key {
        float time, value;
    };
    std::vector<Key> keys;  // in order of time

    float At(float time) const;    // constant before the first key and after the last; 0 without keys
    bool Read(const Value& from);  // false when that isn't a curve
    float Length() const { return keys.empty() ? 0 : keys.back().time; }
};

// Lets scene data set fields of this type. ValueName is what error messages call it.
bool ReadValue(Curve& to, const Value& from, const ReadingFor& object);
const char* ValueName(Curve*);
