#pragma once

#include <optional>
#include <string>

#include "engine/base/Enum.h"
#include "engine/objects/Component.h"
#include "game/link/profile/Clan.h"

// The web pages of the game server. With a clan's name, Search shows that clan. Statistics is the player's own profile. Contribution is
// spare: nothing opens it.
ENUM(ClanPage, Info = 0, Search = 1, Statistics = 2, Contribution = 4)

// Opens the game server's web pages, where clans are founded and managed, and reads the player's clan from the profile.
class ClansManager : public Component {
public:
    static inline Ref<ClansManager> Instance;

    static std::string GetURL(ClanPage page, const std::optional<Tanks::Models::Clan>& clan = {});  // the path on the game server

    void OpenClansWebPage();  // the player's clan, or the search for one
    void OpenParticularClanWebPage(const Tanks::Models::Clan& clan);
    void OpenAccountManagementWebPage();
    static void OpenAccountManagementWebPageStatic();  // does nothing outside the hangar
    void Open(const std::string& path);                // any page where the player may change their profile

    void WhenWoken() override;
    void WhenFocused(bool focused) override;

private:
    void ReadClan();

    bool isSiteOpened = false;  // the player has opened one of these pages and hasn't come back yet
};
