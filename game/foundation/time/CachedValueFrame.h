#pragma once

#include <utility>

#include "engine/objects/Now.h"

// A value that is worked out at most once a frame:
//     return visible.IsUpdated() ? visible.LastValue : visible.GetUpdatedValue(IsVisible());
template <class T>
class CachedValueFrame {
public:
    CachedValueFrame() = default;
    CachedValueFrame(T value) : LastValue(std::move(value)), lastFrameUpdated(Now::frame) {}
    operator const T&() const { return LastValue; }

    T LastValue{};
    bool IsUpdated() const { return lastFrameUpdated == Now::frame; }
    const T& GetUpdatedValue(T value) {
        lastFrameUpdated = Now::frame;
        return LastValue = std::move(value);
    }

private:
    int lastFrameUpdated = -1;
};
