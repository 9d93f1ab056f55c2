#pragma once

#include "engine/net/NetValue.h"

// Lets a type of the game's own travel between players. Its code is sent with it, so it never changes. In the type's source:
//     static const NetSerializersRegistration<TankData> registration(84);
template <class T>
struct NetSerializersRegistration {
    explicit NetSerializersRegistration(uint8_t code) { NetValue::Register<T>(code, &T::Serialize, &T::Deserialize); }
};
