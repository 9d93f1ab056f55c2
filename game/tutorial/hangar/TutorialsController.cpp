#include "game/tutorial/hangar/TutorialsController.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/hangar/pages/HangarController.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/options/GameData.h"
#include "game/tutorial/hangar/EnterNameTutorial.h"
#include "game/tutorial/hangar/GoBackTutorial.h"
#include "game/tutorial/hangar/GoToBattleTutorial.h"
#include "game/tutorial/hangar/ModuleTutorials.h"
#include "game/tutorial/hangar/PatternTutorials.h"

SCENE_CLASS(TutorialsController, Component, isBattleTutorialOn, isHangarTutorialOn, mainMenuButtons)

namespace {
using ProfileInfo::accomplishedTutorials;

void Announce(Tutorials tutorial) {
    Dispatcher::Send(EventId::TutorialCompleted, EventInfo_I(tutorial));
}

// Returns false if it was done before.
bool AccomplishAndSave(Tutorials tutorial) {
    if (std::exchange(accomplishedTutorials[tutorial], true)) return false;
    ProfileInfo::SaveToServer();
    return true;
}
}

void TutorialsController::WhenWoken() {
    Instance = this;
    Dispatcher::Subscribe(EventId::AfterHangarInit, this, &TutorialsController::Init);
    Dispatcher::Subscribe(EventId::TutorialCompleted, this, &TutorialsController::Init);
    Dispatcher::Subscribe(EventId::CamouflageBought, this, &TutorialsController::OnCamoBought);
    Dispatcher::Subscribe(EventId::ModuleBought, this, &TutorialsController::OnModuleBought);
    Dispatcher::Subscribe(EventId::ModuleReceived, this, &TutorialsController::OnModuleReceived);
    Dispatcher::Subscribe(EventId::VehicleBought, this, &TutorialsController::OnVehicleBought);

    // If the battle tutorial is switched off, it counts as done. So do all others if they are off, too.
    if (!isBattleTutorialOn)
        for (auto& [tutorial, isDone] : accomplishedTutorials) isDone |= tutorial == Tutorials::battleTutorial || !isHangarTutorialOn;
    if (!isHangarTutorialOn) object.Destroy();
}

void TutorialsController::Init() {
    if (ProfileInfo::EULA) Run(Build());
}

Routine TutorialsController::Build() {
    // 1. Find the tutorial that is due. While this waits, the player may already get to the next one.
    if (ProfileInfo::TutorialIndex() > int(Tutorials::buyVehicle)) co_return object.Destroy();
    const auto tutorial = static_cast<Tutorials>(ProfileInfo::TutorialIndex());
    const auto holderTemplate = co_await ContentBundles::ContentBundleManager::LoadTemplateAsync(
        HelpTools::GameBundle(Tutorial::BUNDLE), ToString(Tutorial::TutorTemplate::TutorialHolder));
    if (!holderTemplate) co_return DT::LogError("TutorialController: can't create load 'TutuorialHolder' operation");

    // 2. What the player has already done needs no tutorial.
    const bool isBuilt = tutorialGroups.contains(int(tutorial));
    if (isBuilt && tutorial == Tutorials::vehicleUpgrade) co_return;  // OnModuleReceived marks it as done
    if (MarkIfDone(tutorial)) co_return co_await Run(Build());
    // MarkIfDone never checks goToBattle, which may have been marked as done during the wait.
    if (isBuilt || (tutorial == Tutorials::goToBattle && accomplishedTutorials[tutorial])) co_return;

    // 3. Start the tutorial. The last one has no steps.
    if (tutorial == Tutorials::battleTutorial) {
        // A player who has left the training stays in the hangar until the next start of the program.
        if (HangarController::FirstEnter()) GoToFirstMap();
    } else if (tutorial != Tutorials::buyVehicle) {
        BuildGroup(tutorial, holderTemplate);
    }
    Dispatcher::Send(EventId::TutorialsInitialized);
}

bool TutorialsController::MarkIfDone(Tutorials tutorial) {
    const bool isDone = tutorial == Tutorials::enterName        ? EnterNameTutorial::IsNameSettled()
                        : tutorial == Tutorials::vehicleUpgrade ? GoToModuleShopTutorial::HasUpgradedModule()
                        : tutorial == Tutorials::buyCamouflage  ? GoToPatternShopTutorial::HasCamouflage()
                                                                : false;
    if (!isDone) return false;
    // The server learns of it with the next save. EnterNameTutorial, if it was built, announces its end itself.
    const bool isNews = !std::exchange(accomplishedTutorials[tutorial], true);
    if (isNews && tutorial != Tutorials::enterName) Announce(tutorial);
    return true;
}

void TutorialsController::BuildGroup(Tutorials tutorial, const Ref<SceneObject>& holderTemplate) {
    const auto group = tutorialGroups[int(tutorial)] = SceneObject::Create(ToString(tutorial), &object);
    if (tutorial == Tutorials::enterName) {
        InstantiateTutorial<EnterNameTutorial>(holderTemplate, group);
    } else if (tutorial == Tutorials::goToBattle) {
        InstantiateTutorial<GoToBattleTutorial>(holderTemplate, group);
    } else if (tutorial == Tutorials::vehicleUpgrade) {
        InstantiateTutorial<GoToModuleShopTutorial>(holderTemplate, group);
        InstantiateTutorial<BuyModuleUpgradeTutorial>(holderTemplate, group);
        InstantiateTutorial<GoToBattleAfterModuleUpgradeTutorial>(holderTemplate, group);
        InstantiateTutorial<GoBackTutorial>(holderTemplate, group)->SetParams(TutorialPages::Armory, tutorial);
    } else {
        InstantiateTutorial<GoToPatternShopTutorial>(holderTemplate, group);
        InstantiateTutorial<BuyPatternTutorial>(holderTemplate, group);
        InstantiateTutorial<GoToBattleAfterBuyingCamoTutorial>(holderTemplate, group);
        InstantiateTutorial<GoBackTutorial>(holderTemplate, group)->SetParams(TutorialPages::PatternShop, tutorial);
    }
}

void TutorialsController::DestroyGroup(int index) {
    if (const auto found = tutorialGroups.find(index); found != tutorialGroups.end() && found->second) found->second->Destroy();
}

// Checks again whether the battle tutorial is due, because Build has waited for a template since it found that out.
void TutorialsController::GoToFirstMap() {
    if (ProfileInfo::IsBattleTutorial()) HangarController::Instance->EnterBattle(GameData::GetTutorialMapId());
}

void TutorialsController::OnCamoBought() {
    if (AccomplishAndSave(Tutorials::buyCamouflage)) Announce(Tutorials::buyCamouflage);
}

// The steps are notified now, but the tutorial counts as done only when the module arrives.
void TutorialsController::OnModuleBought() {
    if (!accomplishedTutorials[Tutorials::vehicleUpgrade]) Announce(Tutorials::vehicleUpgrade);
}

void TutorialsController::OnModuleReceived() {
    AccomplishAndSave(Tutorials::vehicleUpgrade);
}

void TutorialsController::OnVehicleBought() {
    AccomplishAndSave(Tutorials::buyVehicle);
}
