#pragma once

#include "engine/net/NetValue.h"

// Lets values of the game's own types be sent to other players. The code that is sent with them names the type, so it never changes. In the
// type's source:
//     static const NetSerializersRegistration<TankData> registration(84);
template <class T>
struct NetSerializersRegistration {
    explicit NetSerializersRegistration(uint8_t code) { NetValue::Register<T>(code, &T::Serialize, &T::Deserialize); }
};
