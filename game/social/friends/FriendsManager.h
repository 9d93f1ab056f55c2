#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "game/foundation/tools/Json.h"

class PlayerContextMenu;
namespace Http {
class Request;
class Response;
}
namespace Tanks::Models {
struct Player;
}

// The player's friends: players that they added here, and those friends from their social network who play. The game server keeps the list,
// and every answer about it refills the friends' page of the leaderboard box, to which ScoresManager adds this component.
class FriendsManager : public Component {
public:
    static constexpr double friendsUpdateInterval = 300;  // seconds

    static inline Ref<FriendsManager> Instance;
    static Json FriendsScoresData;  // the rows of the last answer, for ScoresAnimationManager
    static std::vector<std::string> socialFriendsUids;

    static void AddToFriends(int playerId, Handler<> success = {});
    static void RemoveFromFriends(int playerId, Handler<> success = {});
    static void UpdateFriends();  // called every second in the hangar; asks again only after friendsUpdateInterval

    // The menu's row "AddRemoveFriends" either adds or removes the player. It is hidden for the local player and for friends
    // from the social network.
    static void SetUpMenu(const Tanks::Models::Player& player, const Ref<PlayerContextMenu>& menu);
    // Hides or shows the row. Returns the opposite of what the name says: true if the player is NOT yet a friend.
    static bool isAlreadyFriends(const Tanks::Models::Player& player, const Ref<PlayerContextMenu>& menu);

    void TakeSocialFriends();  // takes them from the network, and refreshes the list

    void WhenWoken() override;

private:
    static void AddSocialFriends(Http::Request& request);
    static Task<> Refresh();
    static Task<> Change(std::string path, int playerId, Handler<> success, std::string failure);
    static void Apply(const Shared<Http::Response>& answer);
    static Routine FillPage(Shared<Http::Response> answer);

    static std::string social;  // the network of socialFriendsUids
    static inline double nextFriendsUpdateTime = 0;
    static inline bool friendsUpdateInProgress = false;  // FillPage is adding rows
};
