#pragma once

#include <map>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "game/gui/pages/IQueueablePage.h"
#include "game/progress/climbing/LeaderboardDelta.h"

namespace Bravik::Scores::Animation {

class ScoresAnimationController;

// Compares the player's places with those of the last hangar, and has the window show the best climb.
class ScoresAnimationManager : public Component, public IQueueablePage {
public:
    using Deltas = std::vector<LeaderboardDelta>;

    static inline Ref<ScoresAnimationManager> Instance;
    static bool Dbg() { return Instance && Instance->debug; }

    static void SaveOldLeaderboardItems();
    static Deltas LeaderboardDeltas();  // climbs since the last save

    // The climbs, each with its animation, and the best one first: that on the board which the leaderboard box opens with, then those
    // past other rows of their list, then the rest; among equals the larger share of places gained.
    static Deltas GetDeltasToShow(const Deltas& deltas, const Json& scoresData, const Json& friendsScoresData);
    // False when the row would have to change places, and its list has no other.
    static bool CheckScoresDataForDelta(const LeaderboardDelta& delta, const Json& scoresData, const Json& friendsScoresData);

    Ref<SceneObject> windowsTemplate, windowsAnchorPoint;
    bool debug = false;

    void BeforeActivation() override {}
    void Activated() override;
    void WhenWoken() override;

    // Spare: nothing calls these.
    void TestScoresAnimation();  // a made-up climb, for whoever works on the window

private:
    void OnScoresHighlightedItemsReady();
    void OnFriendsScoresHighlightedItemReady();
    void OnArrival(const char* handler, void (*save)());
    void CheckBothReady();
    bool ChooseDelta(const Deltas& deltas, const Json& scoresData, const Json& friendsScoresData);  // false: none can be shown
    static void SaveOldLeaderboardItemByAreaByTime();
    static void SaveOldFriendsLeaderboardItem();
    void Init();
    void Show();

    // They outlive the hangar.
    static std::optional<std::map<std::pair<std::string, std::string>, LeaderboardItem>> oldLeaderboardItemByAreaByTime;
    static std::optional<LeaderboardItem> oldFriendsLeaderboardItem;

    bool scoresHighlightedItemsReady = false, friendsScoresHighlightedItemReady = false;
    bool safeToSaveOldLeaderboardItems = false;  // the climb to show is chosen, so newer places may replace the old ones
    std::optional<LeaderboardDelta> deltaToShow;
    Ref<ScoresAnimationController> scoresAnimationController;
};

}
