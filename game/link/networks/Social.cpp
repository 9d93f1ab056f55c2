#include "game/link/networks/Social.h"

#include "game/foundation/tools/Format.h"
#include "game/link/requests/JsonPrefs.h"

std::optional<Tanks::Models::Social> Tanks::Models::Social::Create(const JsonPrefs& player) {
    // The key that holds the id names the network. "undefined" stands for one that the game doesn't know; the game server never sends it.
    const std::pair<SocialPlatform, const char*> keys[] = {{SocialPlatform::Undefined, "undefined"},
                                                           {SocialPlatform::Facebook, "facebook"},
                                                           {SocialPlatform::Vkontakte, "vkontakte"},
                                                           {SocialPlatform::Odnoklassniki, "odnoklassniki"},
                                                           {SocialPlatform::Mail, "mail"}};
    for (auto& [platform, key] : keys)
        if (const std::string uid = player.ValueString(key); !uid.empty()) return Social{platform, uid};
    return {};
}

std::string Tanks::Models::Social::ToString() const {
    return Format("[Social: Platform={0}, Uid={1}]", platform, uid);
}
