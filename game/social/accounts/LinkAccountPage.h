#pragma once

#include <vector>

#include "game/gui/pages/HangarPage.h"

class ActivatedUpDownButton;
class ObjectRenderer;
class SlicedSprite;
class TextMesh;
class UniAligner;
struct ISocialService;

// The page where players link their profile to a social network, or go on to link it by e-mail. Linked players join groups and
// log out here.
class LinkAccountPage : public HangarPage {
public:
    static void OpenPageStatic();

    Ref<SceneObject> loginItemViewTemplate, logoutItemViewTemplate, groupItemViewTemplate;  // each needs a renderer, by which it is aligned
    Ref<UniAligner> socialButtonsAligner, groupsAligner;
    Ref<ObjectRenderer> btnOpenGameAccount;
    float spaceBetweenItems = 0;

    // These may be missing.
    Ref<SceneObject> goInstruction;  // advertises the reward
    Ref<TextMesh> rewardMoneyValue;
    Ref<SlicedSprite> rewardMoneyIcon;
    Ref<ActivatedUpDownButton> loginStateSpecificObjects;  // on while the player is linked

    void OpenPage() { OpenPageStatic(); }
    void Close();
    void OnBtnOpenGameAccountPageClick();

protected:
    void Create() override;
    void Init() override;
    void Show() override { Initialize(); }  // logins and groups can change while the page is hidden
    void ProfileChanged() override { UpdateRewardAndInstructions(); }

private:
    void Initialize();
    void ShowLinked(const Ref<ISocialService>& service);
    void ShowOffers();
    Ref<SceneObject> AddRow(const Ref<SceneObject>& original, UniAligner& aligner);
    // Only linked players see groups, so the reward for linking needn't be shown.
    void OnGroupJoined() { UpdateRewardAndInstructions(/*forceHide=*/true); }
    void UpdateRewardAndInstructions(bool forceHide = false);

    std::vector<Ref<SceneObject>> rows;
    Ref<ISocialService> alreadyLoggedInService;
};
