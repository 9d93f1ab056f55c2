#include "game/social/climbing/ScoresAnimationController.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/link/texts/LabelLocalizationAgent.h"
#include "game/link/texts/Localizer.h"
#include "game/social/climbing/ScoresAnimation.h"
#include "game/social/climbing/ScoresAnimationManager.h"
#include "game/social/leaderboards/ScoresController.h"
#include "game/social/leaderboards/ScoresItem.h"
#include "game/social/leaderboards/ScoresMenuBehaviourClan.h"
#include "game/social/leaderboards/ScoresMenuBehaviourPlayer.h"
#include "game/social/leaderboards/ScoresPage.h"

namespace Bravik::Scores::Animation {

SCENE_CLASS(ScoresAnimationController, AreaWindow, scrollableArea, lblPlaceIncrease, changingPlaceAnimation, transitionNumbersAnimation,
            leaderboardArea, playerMenuBehaviour, clanMenuBehaviour, btnOk, btnShare, OnOKButtonPress, SharePlaceIncrease)

bool ScoresAnimationController::Init(const Json& scoresData, const Json& friendsScoresData, const LeaderboardDelta& shown) {
    // 1. The board as it stands now.
    delta = shown;
    if (scrollableArea->contentContainer) scrollableArea->contentContainer->Destroy();
    scoresPage = ScoresController::Instance->CreatePage({delta.time, delta.area}, scrollableArea, playerMenuBehaviour, clanMenuBehaviour);
    scrollableArea->contentContainer = &scoresPage->object;
    for (const Json& row : delta.ListIn(scoresData, friendsScoresData)) scoresPage->AddItem(row);
    scoresPage->Reposition();
    scoresPage->scrollToHighlightedItem = false;  // the animation does the scrolling
    scrollableArea->ContentLength(scoresPage->ContentLength());
    const auto row = FindRowToMove();
    if (!row) return false;

    // 2. The window around it.
    ShowArea(*leaderboardArea, delta.area, JsonPrefs(scoresData).ValueString(delta.time + "/" + delta.area + "/name", "Unknown"));
    lblPlaceIncrease->Parameter(std::to_string(delta.PlaceDelta()));
    ActivateButtons(false);

    // 3. The animation restores the old standings.
    if (delta.animation) scoresAnimation = delta.animation == Animation::ChangePlace ? changingPlaceAnimation : transitionNumbersAnimation;
    return scoresAnimation && scoresAnimation->Setup(scrollableArea, scoresPage, delta, row);
}

Ref<ScoresItem> ScoresAnimationController::FindRowToMove() const {
    if (scoresPage->HighlightedItem()) return scoresPage->HighlightedItem();
    DT::LogError("ScoresAnimationController.Init: scoresPage.HighlightedItem == null");
    if (ScoresAnimationManager::Dbg())  // a made-up climb may be shown on a board that doesn't list the player
        for (const auto& [id, row] : scoresPage->PageItems())
            if (row->Place() == delta.newLeaderboardItem.place) return row;
    return {};
}

void ScoresAnimationController::Show() {
    // The menus must open in front of the climbed row, which is ten layers in front of its neighbours.
    if (playerMenuBehaviour) ScoresAnimation::BringForward(&playerMenuBehaviour->object, 20);
    if (clanMenuBehaviour) ScoresAnimation::BringForward(&clanMenuBehaviour->object, 20);
    Run(Play());
}

Routine ScoresAnimationController::Play() {
    EnablePressEvents(false);
    co_await scoresAnimation->Show();
    EnablePressEvents(true);
    ActivateButtons(true);
}

bool ScoresAnimationController::IsAnimating() const {
    return scoresAnimation && scoresAnimation->isAnimating;
}

void ScoresAnimationController::ActivateButtons(bool on) {
    if (!btnOk || !btnShare) return;
    btnOk->Activated(on);
    btnShare->Activated(on);
}

void ScoresAnimationController::EnablePressEvents(bool on) {
    for (const auto& [id, row] : scoresPage->PageItems()) row->UiItem()->Enabled(on);
    if (scrollableArea->backgroundItem) scrollableArea->backgroundItem->Enabled(on);
}

void ScoresAnimationController::OnOKButtonPress() {
    GUIPager::SetActivePage("MainMenu");
}

void ScoresAnimationController::SharePlaceIncrease() {
    Run(Share(Localizer::GetText("textSharePlaceIncrease", {std::to_string(delta.PlaceDelta())})));
}

}
