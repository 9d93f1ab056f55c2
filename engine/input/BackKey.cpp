#include "engine/input/BackKey.h"

#include <vector>

static std::vector<Handler<>> claims;

static void ForgetEndedClaims() {
    std::erase_if(claims, [](const Handler<>& claim) { return !claim; });
}

void BackKey::Claim(Handler<> pressed) {
    ForgetEndedClaims();
    claims.push_back(std::move(pressed));
}

bool BackKey::Claimed() {
    ForgetEndedClaims();
    return !claims.empty();
}

bool BackKey::OfferPress() {
    if (!Claimed()) return false;
    const Handler<> latest = claims.back();  // a copy, because the handler may open another screen
    latest();
    return true;
}
