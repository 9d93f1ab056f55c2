#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/objects/Tracked.h"

class Component;
struct ReadingFor;
struct Value;

// Reads fields of one C++ type from scene data, and copies them. TypeOf<T>() creates it.
struct FieldType {
    std::string name;  // as messages to content authors name it
    void (*read)(void* to, const Value& from, const ReadingFor& object);
    void (*copy)(void* to, const void* from);
    void (*repoint)(void* value);  // points references at their copies; null if the type holds no references
};

// A field of a component or a record that scene data may set.
struct Field {
    std::string name;
    const FieldType* type;
    void* (*in)(void* owner);  // its address in an owner
};

// A method that scene data may bind to a control. The control passes itself as the argument.
struct Operation {
    std::string name;
    void (*call)(void* owner, const Ref<Component>& control);
};

struct Member {
    Field field;
    Operation operation;  // only one of the two has a name
};

// The hooks of each frame. They are called only for classes that override them.
enum class Step : unsigned char { Physics, Frame, FrameLate };

// What the engine knows about a component class. Classes that scene data names have a SCENE_CLASS line, which describes them.
struct ClassInfo {
    std::string name;
    const ClassInfo* base = nullptr;
    Component* (*create)() = nullptr;  // null for abstract classes, and for Component itself
    bool overrides[3] = {};            // by Step
    int frameOrder = 0;                // classes with a lower number get their frame hooks earlier
    size_t size = 0;
    std::vector<Field> fields;
    std::vector<Operation> operations;

    template <class T>
    static ClassInfo& Of();
    static const ClassInfo* Find(std::string_view name);  // only classes with a SCENE_CLASS line

    // SCENE_CLASS calls this to initialize a variable, so it always returns true.
    bool Describe(std::string itsName, const ClassInfo& itsBase, std::initializer_list<Member> members);

    const Field* FindField(std::string_view field) const;  // also searches the base classes
    const Operation* FindOperation(std::string_view operation) const;
    bool Is(const ClassInfo& other) const;
};

std::string TypeName(const std::type_info& type);  // as written in the source

template <class T>
ClassInfo& ClassInfo::Of() {
    static ClassInfo info = [] {
        ClassInfo made;
        made.name = TypeName(typeid(T));
        made.size = sizeof(T);
        if constexpr (!std::is_abstract_v<T> && !std::is_same_v<T, Component>) made.create = []() -> Component* { return new T; };
        // If the class doesn't override a hook, &T::Hook still has the type of Component's own.
        made.overrides[0] = !std::is_same_v<decltype(&T::EachPhysicsStep), void (Component::*)()>;
        made.overrides[1] = !std::is_same_v<decltype(&T::EachFrame), void (Component::*)()>;
        made.overrides[2] = !std::is_same_v<decltype(&T::EachFrameLate), void (Component::*)()>;
        made.frameOrder = T::frameOrder;
        return made;
    }();
    return info;
}
