#pragma once

#include <memory>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>

#include "engine/objects/Tracked.h"

// For things with several holders: assets, and records that must be the very same object. The last holder destroys them. An asset type
// supplies `static Shared<T> Load(const std::string& name)`. Dereferencing an empty one throws.
template <class T>
class Shared {
public:
    Shared() = default;
    Shared(std::nullptr_t) {}
    Shared(std::shared_ptr<T> thing) : pointer(std::move(thing)) {}
    template <class U>
        requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
    Shared(const Shared<U>& other) : pointer(other.Pointer()) {}

    template <class... A>
    static Shared Make(A&&... arguments) {
        return std::make_shared<T>(std::forward<A>(arguments)...);
    }
    static Shared Load(const std::string& name) { return T::Load(name); }

    explicit operator bool() const { return pointer != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!pointer) ThrowNone(this, /*wasSet=*/false, typeid(T));
        return *pointer;
    }
    const std::shared_ptr<T>& Pointer() const { return pointer; }
    template <class U>
    Shared<U> As() const {
        return std::dynamic_pointer_cast<U>(pointer);
    }

    bool operator==(const Shared&) const = default;
    auto operator<=>(const Shared&) const = default;

private:
    std::shared_ptr<T> pointer;
};
