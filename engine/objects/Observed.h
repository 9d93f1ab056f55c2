#pragma once

#include <utility>

#include "engine/objects/Handler.h"

// A field that raises an event when its value really changes. It is read and set like a plain one:
//     label->text = "Go";  label->text.changed += {this, &Frame::Stretch};  if (label->text->empty()) ...
template <class T>
class Observed {
public:
    Event<> changed;  // raised after the value was set

    Observed(T value = {}) : value(std::move(value)) {}
    Observed(const Observed&) = default;
    Observed& operator=(const Observed& other) { return *this = other.value; }
    Observed& operator=(T next) {
        if (next == value) return *this;
        value = std::move(next);
        changed();
        return *this;
    }

    operator const T&() const { return value; }
    const T& operator*() const { return value; }
    const T* operator->() const { return &value; }
    bool operator==(const T& other) const { return value == other; }

private:
    T value;
};
