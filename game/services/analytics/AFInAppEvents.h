#pragma once

// Names of the game's own attribution events and their values. Names that begin with "af_" are the service's.
namespace AFInAppEventType {
inline constexpr const char* PURCHASE_FAILED = "purchase_failed";
inline constexpr const char* VEHICLE_BOUGHT = "vehicle_bought";
inline constexpr const char* LEFT_BATTLE_MANUALLY = "left_battle_manually";
inline constexpr const char* BATTLE_END = "battle_end";
inline constexpr const char* NET_DISCONNECT = "photon_disconnect";
}

namespace AFInAppEventParameterName {
inline constexpr const char* REASON = "reason";
inline constexpr const char* VEHICLE_ID = "vehicle_id";
inline constexpr const char* CAUSE = "cause";
}
