#include "game/social/accounts/LinkAccountPage.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/layout/UniAligner.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/Localizer.h"
#include "game/social/accounts/LinkAccountPageGroupItem.h"
#include "game/social/accounts/LinkAccountPageLoginItem.h"
#include "game/social/accounts/LinkAccountPageLogoutItem.h"
#include "game/social/accounts/LinkReward.h"
#include "game/social/networks/GameDataSocial.h"

SCENE_CLASS(LinkAccountPage, HangarPage, loginItemViewTemplate, logoutItemViewTemplate, groupItemViewTemplate, socialButtonsAligner,
            groupsAligner, btnOpenGameAccount, spaceBetweenItems, goInstruction, rewardMoneyValue, rewardMoneyIcon,
            loginStateSpecificObjects, OpenPage, Close, OnBtnOpenGameAccountPageClick)

void LinkAccountPage::OpenPageStatic() {
    GUIPager::SetActivePage("LinkAccountPage", {.AddToHistory = false});
}

void LinkAccountPage::Close() {
    GUIPager::ToMainMenu();
}

void LinkAccountPage::OnBtnOpenGameAccountPageClick() {
    GUIPager::SetActivePage("GameAccount");
}

void LinkAccountPage::Create() {
    SocialLogin::OnLoginRequired += {this, &LinkAccountPage::OpenPage};
}

void LinkAccountPage::Init() {
    Dispatcher::Subscribe(EventId::OnLanguageChange, this, &LinkAccountPage::Initialize);
}

// ---- The rows

// Runs whenever the page is shown; Init runs only once.
void LinkAccountPage::Initialize() {
    // 1. Remove the old rows.
    socialButtonsAligner->Clear();
    groupsAligner->Clear();
    for (const auto& row : std::exchange(rows, {})) {
        row->Active(false);
        row->Destroy();
    }
    if (alreadyLoggedInService) alreadyLoggedInService->GroupJoined -= {this, &LinkAccountPage::OnGroupJoined};
    UpdateRewardAndInstructions();

    // 2. Linked players see their login and its groups, all others see the networks that they can link.
    const auto services = SocialSettings::AvailableSocialServices();
    // During a first login the service doesn't know the player yet, and the profile has no link, so that doesn't count as linked.
    const auto isLinked = [](const auto& service) {
        return service->IsLoggedIn() && (service->Player() || ProfileInfo::isSocialActivated);
    };
    const auto linked = std::ranges::find_if(services, isLinked);
    alreadyLoggedInService = linked == services.end() ? nullptr : *linked;
    btnOpenGameAccount->object.Active(!alreadyLoggedInService);
    if (loginStateSpecificObjects) loginStateSpecificObjects->Activated(bool(alreadyLoggedInService));
    alreadyLoggedInService ? ShowLinked(alreadyLoggedInService) : ShowOffers();

    socialButtonsAligner->Align();
    groupsAligner->Align();
}

void LinkAccountPage::ShowLinked(const Ref<ISocialService>& service) {
    const auto logout = AddRow(logoutItemViewTemplate, *groupsAligner)->Get<LinkAccountPageLogoutItem>();
    logout->Initialize(service);
    logout->LogoutSucceed += {this, &LinkAccountPage::Initialize};
    for (const auto& group : service->AllSocialGroups())
        AddRow(groupItemViewTemplate, *groupsAligner)->Get<LinkAccountPageGroupItem>()->Initialize(group);
    service->GroupJoined += {this, &LinkAccountPage::OnGroupJoined};
}

void LinkAccountPage::ShowOffers() {
    socialButtonsAligner->AddItem(btnOpenGameAccount, /*paddingBefore=*/0, /*paddingAfter=*/0);
    for (const auto& service : SocialSettings::AvailableSocialServices()) {
        const bool isRussian = service->Platform() == SocialPlatform::Vkontakte || service->Platform() == SocialPlatform::Odnoklassniki;
        if (isRussian && Localizer::Language() != Localizer::LocalizationLanguage::Russian) continue;

        const auto row = AddRow(loginItemViewTemplate, *socialButtonsAligner);
        row->name = "login" + ToString(service->Platform());
        const auto login = row->Get<LinkAccountPageLoginItem>();
        login->Initialize(service);
        login->LoginSucceed += {this, &LinkAccountPage::Initialize};
    }
}

Ref<SceneObject> LinkAccountPage::AddRow(const Ref<SceneObject>& original, UniAligner& aligner) {
    const auto row = rows.emplace_back(original->Copy(&aligner.object));
    row->pose.position = {};
    aligner.AddItem(row->Get<ObjectRenderer>(), aligner.objectsToAlign.empty() ? 0 : spaceBetweenItems, 0);
    return row;
}

// ---- The reward, which only the game server pays

void LinkAccountPage::UpdateRewardAndInstructions(bool forceHide) {
    if (!IsActive()) return;
    const bool toShow = ProfileInfo::IsNeededToShowRewardForLinkSocial() && !forceHide;
    if (Device::DebugBuild())
        DT::Log(
            "UpdateRewardAndInstructions. toShow = {0},\nSocialServices().Count() = {1}\n"
            "ProfileInfo.socialActivity.Contains(SocialAction.activated) = {2}\nProfileInfo.isSocialActivated = {3}\n"
            "GameData.socialActivationReward.value = {4}",
            toShow, int(SocialSettings::AvailableSocialServices().size()),
            std::ranges::count(ProfileInfo::socialActivity, SocialAction::activated) > 0, ProfileInfo::isSocialActivated,
            GameData::socialActivationReward.value_or(ProfileInfo::Price()).value);

    if (goInstruction) goInstruction->Active(toShow);
    if (toShow) ShowLinkReward(rewardMoneyValue, rewardMoneyIcon);
}
