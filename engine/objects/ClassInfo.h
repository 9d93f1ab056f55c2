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

// How fields of one C++ type are read from scene data, and copied. TypeOf<T>() makes it.
struct FieldType {
    std::string name;  // as a content author reads it in messages
    void (*read)(void* to, const Value& from, const ReadingFor& object);
    void (*copy)(void* to, const void* from);
    void (*repoint)(void* value);  // turns references into the copied tree; none where the type holds no references
};

// A field that scene data may set, of a component or of a record.
struct Field {
    std::string name;
    const FieldType* type;
    void* (*in)(void* owner);  // where it lies in an owner
};

// A method that scene data may bind to a control, which calls it with itself.
struct Operation {
    std::string name;
    void (*call)(void* owner, const Ref<Component>& control);
};

struct Member {
    Field field;
    Operation operation;  // one of the two has a name
};

// The hooks of each frame. They are called only for classes that override them.
enum class Step : unsigned char { Physics, Frame, FrameLate };

// What the engine knows of a component class. A class that scene data names is described by a SCENE_CLASS line.
struct ClassInfo {
    std::string name;
    const ClassInfo* base = nullptr;
    Component* (*create)() = nullptr;  // none for an abstract class, and for Component itself
    bool overrides[3] = {};            // by Step
    int frameOrder = 0;                // the hooks of a lower one are called earlier in the frame
    size_t size = 0;
    std::vector<Field> fields;
    std::vector<Operation> operations;

    template <class T>
    static ClassInfo& Of();
    static const ClassInfo* Find(std::string_view name);  // described ones only

    // For SCENE_CLASS, which calls it for the initial value of a variable: so it gives true.
    bool Describe(std::string itsName, const ClassInfo& itsBase, std::initializer_list<Member> members);

    const Field* FindField(std::string_view field) const;  // in the base classes too
    const Operation* FindOperation(std::string_view operation) const;
    bool Is(const ClassInfo& other) const;
};

std::string TypeName(const std::type_info& type);  // as the source writes it

template <class T>
ClassInfo& ClassInfo::Of() {
    static ClassInfo info = [] {
        ClassInfo made;
        made.name = TypeName(typeid(T));
        made.size = sizeof(T);
        if constexpr (!std::is_abstract_v<T> && !std::is_same_v<T, Component>) made.create = []() -> Component* { return new T; };
        // A hook that the class doesn't override is still Component's own.
        made.overrides[0] = !std::is_same_v<decltype(&T::EachPhysicsStep), void (Component::*)()>;
        made.overrides[1] = !std::is_same_v<decltype(&T::EachFrame), void (Component::*)()>;
        made.overrides[2] = !std::is_same_v<decltype(&T::EachFrameLate), void (Component::*)()>;
        made.frameOrder = T::frameOrder;
        return made;
    }();
    return info;
}
