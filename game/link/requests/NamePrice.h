#pragma once

#include "engine/web/WebForm.h"
#include "game/link/profile/Price.h"

namespace Checkout {
// Adds the price that the player has seen to the form of a purchase. The game server may have a new price, but never takes more than this.
inline void NamePrice(WebForm& form, const ProfileInfo::Price& price) {
    form.Add("shown" + ToString(price.currency), std::to_string(price.value));
}
}
