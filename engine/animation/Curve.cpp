#include "engine/animation/Curve.h"

#include <algorithm>
#include <cmath>

#include "engine/data/FieldType.h"

namespace {
float Slope(const Curve::Key& a, const Curve::Key& b) {
    return (b.value - a.value) / (b.time - a.time);
}

// Level where the curve turns back, so that it never overshoots a key; otherwise the harmonic mean of the neighbouring slopes.
float Tangent(const std::vector<Curve::Key>& keys, size_t i) {
    if (i == 0) return Slope(keys[0], keys[1]);
    if (i + 1 == keys.size()) return Slope(keys[i - 1], keys[i]);
    const float before = Slope(keys[i - 1], keys[i]), after = Slope(keys[i], keys[i + 1]);
    return before * after <= 0 ? 0 : 2 * before * after / (before + after);
}
}

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    if (time <= keys.front().time) return keys.front().value;
    if (time >= keys.back().time) return keys.back().value;

    const size_t next = std::ranges::upper_bound(keys, time, {}, &Key::time) - keys.begin();
    const Key &a = keys[next - 1], &b = keys[next];
    const float length = b.time - a.time, t = (time - a.time) / length, rest = 1 - t;
    // The cubic that passes through both keys with their tangents.
    return (a.value * (1 + 2 * t) + Tangent(keys, next - 1) * length * t) * rest * rest +
           (b.value * (3 - 2 * t) - Tangent(keys, next) * length * rest) * t * t;
}

bool Curve::Read(const Value& from) {
    if (from.kind != Value::Kind::List) return false;
    std::vector<Key> read;
    for (const Value& item : from.items) {
        const size_t colon = item.text.find(':');
        if (colon == std::string::npos) return false;
        double time, value;
        if (!ReadNumber(time, {.text = item.text.substr(0, colon)}) || !ReadNumber(value, {.text = item.text.substr(colon + 1)}))
            return false;
        const Key key{float(time), float(value)};
        if (!read.empty() && key.time <= read.back().time) return false;
        read.push_back(key);
    }
    keys = std::move(read);
    return true;
}

bool ReadValue(Curve& to, const Value& from, const ReadingFor&) {
    return to.Read(from);
}

const char* ValueName(Curve*) {
    return "curve of time:value with rising times";
}
