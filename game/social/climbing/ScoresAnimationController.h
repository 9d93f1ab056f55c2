#pragma once

#include "game/social/climbing/LeaderboardDelta.h"
#include "game/social/tournament/AreaWindow.h"

class ActivatedUpDownButton;
class LabelLocalizationAgent;
class ScoresItem;
class ScoresMenuBehaviourClan;
class ScoresMenuBehaviourPlayer;
class ScoresPage;
class ScrollableArea;

namespace Bravik::Scores::Animation {

class ScoresAnimation;

// The window that shows the player's row climbing, on its own copy of the leaderboard.
class ScoresAnimationController : public AreaWindow {
public:
    Ref<ScrollableArea> scrollableArea;
    Ref<LabelLocalizationAgent> lblPlaceIncrease;
    Ref<ScoresAnimation> changingPlaceAnimation, transitionNumbersAnimation;
    Ref<TextMesh> leaderboardArea;  // the title
    Ref<ScoresMenuBehaviourPlayer> playerMenuBehaviour;
    Ref<ScoresMenuBehaviourClan> clanMenuBehaviour;
    Ref<ActivatedUpDownButton> btnOk, btnShare;  // both or neither

    bool Init(const Json& scoresData, const Json& friendsScoresData, const LeaderboardDelta& shown);  // false if the climb can't be shown
    void Show();                                                                                      // call it once the object is active

    void OnOKButtonPress();
    void SharePlaceIncrease();

    // Spare: nothing calls these.
    bool IsAnimating() const;

private:
    Ref<ScoresItem> FindRowToMove() const;
    Routine Play();
    void ActivateButtons(bool on);
    void EnablePressEvents(bool on);

    LeaderboardDelta delta;
    Ref<ScoresPage> scoresPage;
    Ref<ScoresAnimation> scoresAnimation;
};

}
