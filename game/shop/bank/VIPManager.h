#pragma once

namespace VIPManager {
// The hangar is loaded again only to change its looks with the player's VIP status: no battle lies before it.
inline bool IsHangarReloadRequired = false;
}
