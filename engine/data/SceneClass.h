#pragma once

#include "engine/base/ForEach.h"
#include "engine/data/FieldType.h"

// Makes a component class known to scene data, in one line of its source file: the fields that data may set, and the methods that it may
// bind to controls.
//     SCENE_CLASS(TankController, VehicleController, maxSpeed, hitTemplate, StopEngine)
// The same for a plain struct that fields hold by value:
//     SCENE_RECORD(PanelSwitch::PanelOpts, key, isHided)
#define SCENE_CLASS(Type, Base, ...)              \
    static const bool SCENE_UNIQUE(__COUNTER__) = \
        ClassInfo::Of<Type>().Describe(#Type, ClassInfo::Of<Base>(), {FOR_EACH(SCENE_MEMBER, Type, __VA_ARGS__)});
#define SCENE_RECORD(Type, ...) \
    static const bool SCENE_UNIQUE(__COUNTER__) = RecordInfo::Of<Type>().Describe(#Type, {FOR_EACH(SCENE_MEMBER, Type, __VA_ARGS__)});

#define SCENE_MEMBER(Type, member) MemberOf<Type, &Type::member>(#member),
#define SCENE_UNIQUE(number) SCENE_UNIQUE_(number)
#define SCENE_UNIQUE_(number) sceneDescription##number

template <class Owner>
Owner& OwnerOf(void* owner) {
    if constexpr (std::is_base_of_v<Component, Owner>)
        return static_cast<Owner&>(*static_cast<Component*>(owner));  // `owner` points to its Component part
    else
        return *static_cast<Owner*>(owner);
}

// A Member holds a field or an operation; the other one stays empty.
template <class Owner, auto member, class Value, class In>
Member FieldMember(const char* name, Value In::*) {
    return {{name, TypeOf<Value>(), [](void* owner) -> void* { return &(OwnerOf<Owner>(owner).*member); }}, {}};
}

template <class Owner, auto method, class R, class In>
Member OperationMember(const char* name, R (In::*)()) {
    return {{}, {name, [](void* owner, const Ref<Component>&) { (OwnerOf<Owner>(owner).*method)(); }}};
}
template <class Owner, auto method, class R, class In, class Control>
Member OperationMember(const char* name, R (In::*)(Ref<Control>)) {
    return {{}, {name, [](void* owner, const Ref<Component>& control) { (OwnerOf<Owner>(owner).*method)(control.As<Control>()); }}};
}

template <class Owner, auto member>
Member MemberOf(const char* name) {
    if constexpr (std::is_member_function_pointer_v<decltype(member)>)
        return OperationMember<Owner, member>(name, member);
    else
        return FieldMember<Owner, member>(name, member);
}
