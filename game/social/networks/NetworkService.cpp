#include "game/social/networks/NetworkService.h"

#include "game/link/texts/Localizer.h"
#include "game/social/networks/NetworkTools.h"

std::string NetworkService::GetPriceStringById(const std::string& itemId) const {
    return Localizer::GetText(itemId);
}

void NetworkService::AddProof(AuthParams& pairs, const std::string& token) {
    if (token.empty()) return;
    NetworkTools::KeepOutOfLog(token);
    pairs["socialToken"] = token;
}
