#pragma once

#include <map>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "game/gui/pages/IQueueablePage.h"
#include "game/social/climbing/LeaderboardDelta.h"

namespace Bravik::Scores::Animation {

class ScoresAnimationController;

// Compares the player's places with those at the last visit to the hangar, and shows the best climb in a window.
class ScoresAnimationManager : public Component, public IQueueablePage {
public:
    using Deltas = std::vector<LeaderboardDelta>;

    static inline Ref<ScoresAnimationManager> Instance;
    static bool Dbg() { return Instance && Instance->debug; }

    static void SaveOldLeaderboardItems();
    static Deltas LeaderboardDeltas();  // climbs since the last save

    // The climbs with their animations, best first: the one on the board that the leaderboard box opens with, then those that pass visible
    // rows, then the rest. Within a group, the largest gain relative to the old place comes first.
    static Deltas GetDeltasToShow(const Deltas& deltas, const Json& scoresData, const Json& friendsScoresData);
    // False when the row would have to swap places but is alone in its list.
    static bool CheckScoresDataForDelta(const LeaderboardDelta& delta, const Json& scoresData, const Json& friendsScoresData);

    Ref<SceneObject> windowsTemplate, windowsAnchorPoint;
    bool debug = false;

    void BeforeActivation() override {}
    void Activated() override;
    void WhenWoken() override;

    // Spare: nothing calls these.
    void TestScoresAnimation();  // shows a made-up climb, for working on the window

private:
    void OnScoresHighlightedItemsReady();
    void OnFriendsScoresHighlightedItemReady();
    void OnArrival(const char* handler, void (*save)());
    void CheckBothReady();
    bool ChooseDelta(const Deltas& deltas, const Json& scoresData, const Json& friendsScoresData);  // false if none can be shown
    static void SaveOldLeaderboardItemByAreaByTime();
    static void SaveOldFriendsLeaderboardItem();
    void Init();
    void Show();

    // The player's places at the last visit. They are static because the next visit has a new manager.
    static std::optional<std::map<std::pair<std::string, std::string>, LeaderboardItem>> oldLeaderboardItemByAreaByTime;
    static std::optional<LeaderboardItem> oldFriendsLeaderboardItem;

    bool scoresHighlightedItemsReady = false, friendsScoresHighlightedItemReady = false;
    bool safeToSaveOldLeaderboardItems = false;  // the climb to show is chosen, so boards that arrive later are only saved
    std::optional<LeaderboardDelta> deltaToShow;
    Ref<ScoresAnimationController> scoresAnimationController;
};

}
