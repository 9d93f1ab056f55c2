#pragma once

#include <vector>

#include "game/hangar/pages/HangarPage.h"

class ActivatedUpDownButton;
class ObjectRenderer;
class SlicedSprite;
class TextMesh;
class UniAligner;
struct ISocialService;

// Where the player links his profile to a network or goes on to do it by e-mail; once linked, where he joins groups and logs out.
class LinkAccountPage : public HangarPage {
public:
    static void OpenPageStatic();

    Ref<SceneObject> loginItemViewTemplate, logoutItemViewTemplate, groupItemViewTemplate;  // each with a renderer, which aligns it
    Ref<UniAligner> socialButtonsAligner, groupsAligner;
    Ref<ObjectRenderer> btnOpenGameAccount;
    float spaceBetweenItems = 0;

    // These may be missing.
    Ref<SceneObject> goInstruction;  // advertises the reward
    Ref<TextMesh> rewardMoneyValue;
    Ref<SlicedSprite> rewardMoneyIcon;
    Ref<ActivatedUpDownButton> loginStateSpecificObjects;  // on while he is linked

    void OpenPage() { OpenPageStatic(); }
    void Close();
    void OnBtnOpenGameAccountPageClick();

protected:
    void Init() override;
    void Show() override { Initialize(); }  // logins and groups also come while the page is hidden
    void ProfileChanged() override { UpdateRewardAndInstructions(); }

private:
    void Initialize();
    void ShowLinked(const Ref<ISocialService>& service);
    void ShowOffers();
    Ref<SceneObject> AddRow(const Ref<SceneObject>& original, UniAligner& aligner);
    // Only who is linked sees groups: to him the reward for linking needn't be advertised.
    void OnGroupJoined() { UpdateRewardAndInstructions(/*forceHide=*/true); }
    void UpdateRewardAndInstructions(bool forceHide = false);

    std::vector<Ref<SceneObject>> rows;
    Ref<ISocialService> alreadyLoggedInService;
};
