#pragma once

#include <limits>
#include <map>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/content/SceneText.h"
#include "engine/data/Binding.h"
#include "engine/device/Log.h"
#include "engine/math/Pose.h"
#include "engine/math/Rect.h"
#include "engine/objects/ClassInfo.h"
#include "engine/objects/Copying.h"
#include "engine/objects/Observed.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"

// What scene data can hold, and how each kind of field is read and copied.
//
// For a new kind of value, write two functions beside its type: `bool ReadValue(T& to, const Value& from, const ReadingFor& object)`, and
// `const char* ValueName(T*)` with the name that content authors see. If ReadValue returns false, they read "expected NAME".

// The object whose fields are being read. References are resolved from it.
struct ReadingFor {
    const std::string& file;
    SceneObject& object;

    // Looks for the path from the object, then anywhere below it, then in the same way from each of its parents. Throws ContentMistake
    // unless exactly one object matches.
    Ref<SceneObject> Find(const Value& path) const;
    Ref<SceneObject> Template(const Value& name) const;  // "@tank/Shell"
    Binding Operation(const Value& path) const;          // "path#Operation"
};

template <class T>
const FieldType* TypeOf();

struct RecordInfo {
    std::string name;
    std::vector<Field> fields;

    template <class T>
    static RecordInfo& Of() {
        static RecordInfo info{TypeName(typeid(T)), {}};
        return info;
    }
    bool Describe(std::string itsName, std::initializer_list<Member> members);
    void Read(void* record, const Value& from, const ReadingFor& object) const;
    void Repoint(void* record) const;
};

bool ReadNumber(double& to, const Value& from);
bool ReadNumbers(float* to, int least, int most, const Value& from);  // "1,2,3"; missing ones keep their values
bool ReadColour(Colour& to, const Value& from);
bool ReadEnum(long long& to, const Value& from, std::span<const EnumEntry> entries);
[[noreturn]] void ThrowExpected(const std::string& expected, const Value& found, const ReadingFor& object);

namespace FieldDetail {
template <class T>
struct Is {
    static constexpr bool Ref = false, Shared = false, List = false, Map = false;
};
template <class T>
struct Is<::Ref<T>> : Is<void> {
    static constexpr bool Ref = true;
    using Inner = T;
};
template <class T>
struct Is<::Shared<T>> : Is<void> {
    static constexpr bool Shared = true;
    using Inner = T;
};
template <class T>
struct Is<std::vector<T>> : Is<void> {
    static constexpr bool List = true;
    using Inner = T;
};
template <class T>
struct Is<std::map<std::string, T>> : Is<void> {
    static constexpr bool Map = true;
    using Inner = T;
};

template <class T>
std::string NameOf() {
    if constexpr (std::is_same_v<T, bool>)
        return "yes or no";
    else if constexpr (std::is_integral_v<T>)
        return "whole number";
    else if constexpr (std::is_floating_point_v<T>)
        return "number";
    else if constexpr (std::is_same_v<T, std::string>)
        return "text";
    else if constexpr (std::is_same_v<T, Vec2>)
        return "x,y";
    else if constexpr (std::is_same_v<T, Vec3>)
        return "x,y,z";
    else if constexpr (std::is_same_v<T, Rect>)
        return "x,y,width,height";
    else if constexpr (std::is_same_v<T, Quat>)
        return "turn about x,y,z";
    else if constexpr (std::is_same_v<T, Colour>)
        return "colour";
    else if constexpr (std::is_same_v<T, Binding>)
        return "operation";
    else if constexpr (NamedEnum<T>)
        return std::string("one of ") + EnumName(T{});
    else if constexpr (Is<T>::Ref)
        return "reference to " + TypeName(typeid(typename Is<T>::Inner));
    else if constexpr (Is<T>::Shared)
        return "asset " + TypeName(typeid(typename Is<T>::Inner));
    else if constexpr (Is<T>::List)
        return "list of " + NameOf<typename Is<T>::Inner>();
    else if constexpr (Is<T>::Map)
        return "table of " + NameOf<typename Is<T>::Inner>();
    else if constexpr (requires(T* t) { ValueName(t); })
        return ValueName(static_cast<T*>(nullptr));
    else
        return "record " + RecordInfo::Of<T>().name;
}

template <class T>
bool ReadReference(Ref<T>& to, const Value& from, const ReadingFor& object) {
    if (from.kind == Value::Kind::Word && from.text == "none") {
        to = {};
        return true;
    }
    if (from.kind == Value::Kind::Record || from.kind == Value::Kind::List) return false;
    const Ref<SceneObject> found = from.text.starts_with('@') ? object.Template(from) : object.Find(from);
    if constexpr (std::is_same_v<T, SceneObject>)
        to = found;
    else {
        to = found->template Get<T>();
        if (!to) throw ContentMistake(object.file, from.line, "'" + found->Path() + "' has no " + TypeName(typeid(T)));
    }
    return true;
}

template <class T>
bool Read(T& to, const Value& from, const ReadingFor& object) {
    const bool plain = from.kind == Value::Kind::Word || from.kind == Value::Kind::Text;
    if constexpr (std::is_same_v<T, bool>) {
        if (from.text != "yes" && from.text != "no") return false;
        to = from.text == "yes";
        return true;
    } else if constexpr (std::is_arithmetic_v<T>) {
        double number;
        if (!ReadNumber(number, from)) return false;
        if constexpr (std::is_integral_v<T>)
            if (number != std::floor(number) || number < double(std::numeric_limits<T>::min()) ||
                number > double(std::numeric_limits<T>::max()))
                return false;
        to = static_cast<T>(number);
        return true;
    } else if constexpr (std::is_same_v<T, std::string>) {
        if (plain) to = from.text;
        return plain;
    } else if constexpr (std::is_same_v<T, Vec2>) {
        return ReadNumbers(&to.x, 2, 2, from);
    } else if constexpr (std::is_same_v<T, Vec3>) {
        return ReadNumbers(&to.x, 2, 3, from);
    } else if constexpr (std::is_same_v<T, Rect>) {
        return ReadNumbers(&to.x, 4, 4, from);
    } else if constexpr (std::is_same_v<T, Quat>) {
        Vec3 angles;
        if (!ReadNumbers(&angles.x, 3, 3, from)) return false;
        to = Quat::Euler(angles);
        return true;
    } else if constexpr (std::is_same_v<T, Colour>) {
        return ReadColour(to, from);
    } else if constexpr (std::is_same_v<T, Binding>) {
        if (plain) to = object.Operation(from);
        return plain;
    } else if constexpr (NamedEnum<T>) {
        long long value;
        if (!ReadEnum(value, from, EnumEntries(T{}))) return false;
        to = static_cast<T>(value);
        return true;
    } else if constexpr (Is<T>::Ref) {
        return ReadReference(to, from, object);
    } else if constexpr (Is<T>::Shared) {
        if (!plain) return false;
        const Log::Place place(object.file + ":" + std::to_string(from.line));  // for messages about a missing or damaged asset
        to = from.text == "none" ? T{} : T::Load(from.text);
        return true;
    } else if constexpr (Is<T>::List) {
        if (from.kind != Value::Kind::List) return false;
        to.clear();
        for (const Value& item : from.items) {
            typename Is<T>::Inner one{};
            if (!Read(one, item, object)) ThrowExpected(NameOf<typename Is<T>::Inner>(), item, object);
            to.push_back(std::move(one));
        }
        return true;
    } else if constexpr (Is<T>::Map) {
        if (from.kind != Value::Kind::Record) return false;
        for (const auto& [name, member] : from.members)  // entries that aren't named stay, like the fields of a record
            if (!Read(to[name], member, object)) ThrowExpected(NameOf<typename Is<T>::Inner>(), member, object);
        return true;
    } else if constexpr (requires(T& t) { ReadValue(t, from, object); }) {
        return ReadValue(to, from, object);
    } else {
        static_assert(std::is_class_v<T>, "scene data can't hold this type");
        if (from.kind != Value::Kind::Record) return false;
        RecordInfo::Of<T>().Read(&to, from, object);
        return true;
    }
}

template <class T>
constexpr bool MayHoldReferences() {
    if constexpr (Is<T>::Ref || std::is_same_v<T, Binding>)
        return true;
    else if constexpr (Is<T>::List || Is<T>::Map)
        return MayHoldReferences<typename Is<T>::Inner>();
    else if constexpr (Is<T>::Shared || std::is_arithmetic_v<T> || std::is_enum_v<T> || std::is_trivially_copyable_v<T> ||
                       std::is_same_v<T, std::string>)
        return false;
    else if constexpr (requires(T* t) { ValueName(t); })
        return false;
    else
        return true;  // a record
}

// The value was copied together with the tree that it is in. References to something in the old tree now lead to its copy.
template <class T>
void Repoint(T& value) {
    if constexpr (Is<T>::Ref) {
        using Inner = typename Is<T>::Inner;
        Inner* original = value.Pointer();
        if (!original) return;
        Tracked* tracked = value.TrackedThing();
        Tracked* copy = CopyMap::CopyOf(*tracked);
        // Both are of the same class, so the part that is referred to has the same offset in both.
        if (copy)
            value = reinterpret_cast<Inner*>(reinterpret_cast<char*>(copy) +
                                             (reinterpret_cast<char*>(original) - reinterpret_cast<char*>(tracked)));
    } else if constexpr (std::is_same_v<T, Binding>) {
        Repoint(value.target);
    } else if constexpr (Is<T>::List) {
        for (auto& item : value) Repoint(item);
    } else if constexpr (Is<T>::Map) {
        for (auto& [name, item] : value) Repoint(item);
    } else if constexpr (MayHoldReferences<T>()) {
        RecordInfo::Of<T>().Repoint(&value);
    }
}
}

// An observed field is written like a plain one.
template <class T>
bool ReadValue(Observed<T>& to, const Value& from, const ReadingFor& object) {
    T value = to;
    if (!FieldDetail::Read(value, from, object)) return false;
    to = std::move(value);
    return true;
}
template <class T>
const char* ValueName(Observed<T>*) {
    static const std::string name = FieldDetail::NameOf<T>();
    return name.c_str();
}

template <class T>
const FieldType* TypeOf() {
    static const FieldType type{FieldDetail::NameOf<T>(),
                                [](void* to, const Value& from, const ReadingFor& object) {
                                    if (!FieldDetail::Read(*static_cast<T*>(to), from, object))
                                        ThrowExpected(FieldDetail::NameOf<T>(), from, object);
                                },
                                [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); },
                                FieldDetail::MayHoldReferences<T>() ? [](void* value) { FieldDetail::Repoint(*static_cast<T*>(value)); }
                                                                    : static_cast<void (*)(void*)>(nullptr)};
    return &type;
}
