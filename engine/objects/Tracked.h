#pragma once

#include <cstddef>
#include <functional>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>

class Tracked;

// Outlives a tracked thing, so that references can ask whether the thing still exists.
struct Life {
    enum class Kind : unsigned char { Other, Object, Component };

    Tracked* thing;
    int references = 0;
    int holds = 0;  // tasks that still use the thing's memory
    bool alive = true;
    Kind kind = Kind::Other;

    void Refer() { ++references; }
    void Drop() {
        if (--references == 0 && !thing) delete this;
    }
};

// Base of everything that references and handlers may outlive.
class Tracked {
public:
    Tracked() : life(new Life{this}) {}
    Tracked(const Tracked&) : Tracked() {}
    Tracked& operator=(const Tracked&) { return *this; }
    virtual ~Tracked() {
        life->alive = false;
        life->thing = nullptr;
        if (life->references == 0) delete life;
    }

    // False once it has been destroyed. A task keeps only the memory of its object, so check this after every wait.
    bool Alive() const { return life->alive; }

    Life* const life;
};

// Thrown by dereferencing a reference that is empty, or whose thing was destroyed.
class NoneError : public std::runtime_error {
    using runtime_error::runtime_error;
};

[[noreturn]] void ThrowNone(const void* reference, bool wasSet, const std::type_info& type);

// A reference to something in a scene that may be destroyed. Dereferencing it then throws, so test it where the thing may be missing.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* thing) : target(thing), life(LifeOf(thing)) { Refer(); }
    Ref(const Ref& other) : target(other.target), life(other.life) { Refer(); }
    Ref(Ref&& other) noexcept : target(other.target), life(other.life) {
        other.target = nullptr;
        other.life = nullptr;
    }
    template <class U>
        requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
    Ref(const Ref<U>& other) : target(other.Pointer()), life(target ? other.life : nullptr) {
        Refer();
    }
    ~Ref() { Drop(); }

    Ref& operator=(const Ref& other) {
        Ref copy(other);
        std::swap(target, copy.target);
        std::swap(life, copy.life);
        return *this;
    }
    Ref& operator=(Ref&& other) noexcept {
        std::swap(target, other.target);
        std::swap(life, other.life);
        return *this;
    }

    explicit operator bool() const { return life && life->alive; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!*this) ThrowNone(this, life != nullptr, typeid(T));
        return *target;
    }
    T* Pointer() const { return *this ? target : nullptr; }  // for the engine's own use within one call

    bool WasSet() const { return life != nullptr; }                          // even if the thing is gone by now
    Tracked* TrackedThing() const { return *this ? life->thing : nullptr; }  // the thing that has this interface

    // The same thing as another class or interface; none if it isn't one.
    template <class U>
    Ref<U> As() const {
        return Ref<U>(dynamic_cast<U*>(Pointer()), life);
    }

    template <class U>
    bool operator==(const Ref<U>& other) const {
        return *this ? other && life == other.life : !other;
    }
    bool operator==(std::nullptr_t) const { return !*this; }
    bool operator==(const T* other) const { return Pointer() == other; }

private:
    template <class U>
    friend class Ref;

    Ref(T* thing, Life* itsLife) : target(thing), life(thing ? itsLife : nullptr) { Refer(); }

    static Life* LifeOf(T* thing) {
        if (!thing) return nullptr;
        if constexpr (std::is_base_of_v<Tracked, T>)
            return thing->life;
        else {
            auto* tracked = dynamic_cast<Tracked*>(thing);  // an interface of something tracked
            return tracked ? tracked->life : nullptr;
        }
    }
    void Refer() const {
        if (life) life->Refer();
    }
    void Drop() const {
        if (life) life->Drop();
    }

    T* target = nullptr;
    Life* life = nullptr;
};

template <class T>
struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& ref) const { return std::hash<const void*>{}(ref.Pointer()); }
};

// Keeps a thing's memory, even after it was destroyed, while a task may still be inside one of its functions. Lifecycle.cpp frees memory
// that has no holds.
class Hold {
public:
    Hold() = default;
    explicit Hold(const Tracked& thing);
    Hold(const Hold&) = delete;
    Hold& operator=(const Hold&) = delete;
    ~Hold();

private:
    Life* life = nullptr;
    Life* objectLife = nullptr;  // if the thing is a component: of its object
};
