#pragma once

#include <utility>

// Tells whether a value changed since it was last set. The first value that is set always counts as a change.
template <class T>
class CachedValue {
public:
    CachedValue(T value = {}) : lastValue(std::move(value)) {}
    operator const T&() const { return lastValue; }

    bool SetAndCheckValueUpdated(T value) {
        const bool changed = std::exchange(isFirstSet, false) || !(value == lastValue);
        lastValue = std::move(value);
        return changed;
    }

private:
    T lastValue;
    bool isFirstSet = true;
};
