#include "game/hud/modules/Module_TurretRotationIndicator.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Preferences.h"
#include "engine/input/InputMap.h"
#include "engine/math/Maths.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/controls/Input.h"
#include "game/gui/pages/ActivationScript.h"
#include "game/gui/pages/StateEventSender.h"
#include "game/gui/tools/HelpToolsLooks.h"
#include "game/gui/tools/MiscToolsLooks.h"
#include "game/hud/panels/BattleGUI.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(Module_TurretRotationIndicator, InterfaceModuleBase, sprTurret, uiitem, conditionHelper, sceneObjectsToChangeAlpha,
            speedOfRisingAlfa, speedOfFallingAlfa, waitingTime, idleAlpha, permissibleDeviation)

static constexpr const char* centerTurret = "Center Turret";

// Replaces the base class's WhenWoken, which would show the wrapper before OnWrapperStateChanged is subscribed.
void Module_TurretRotationIndicator::WhenWoken() {
    if (ProfileInfo::IsBattleTutorial()) return Hide();
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &Module_TurretRotationIndicator::Show);
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, this, &Module_TurretRotationIndicator::GiveWayToStatTable);
    wrapper->StateChanged += {this, &Module_TurretRotationIndicator::OnWrapperStateChanged};
    if (conditionHelper) conditionHelper->State(BattleGUI::IsTargetPlatformForShowingJoysticks());
    touchController = Bravik::Input::TouchController();
    if (setInitialStateOnAwake) SetActive(initialState);

    for (const auto& part : sceneObjectsToChangeAlpha)
        if (part) elementsToChangeAlpha.push_back(MiscTools::GetSceneObjectInterfaceElement(part));
    HelpTools::SetAlphaToAllInterfaceElementsInCollection(elementsToChangeAlpha, idleAlpha);
}

void Module_TurretRotationIndicator::OnWrapperStateChanged(Ref<StateEventSender>, bool enabled) {
    if (!touchController) return;
    InputMap::InputSourceUpdateEvent -= {this, &Module_TurretRotationIndicator::InputMap_InputSourceUpdateEvent};
    if (enabled)
        InputMap::InputSourceUpdateEvent += {this, &Module_TurretRotationIndicator::InputMap_InputSourceUpdateEvent};
    else
        touchController->SetButtonValue(centerTurret, false);  // nothing else would release it
}

void Module_TurretRotationIndicator::InputMap_InputSourceUpdateEvent() {
    touchController->SetButtonValue(centerTurret, uiitem->IsPressed());
}

void Module_TurretRotationIndicator::EachFrame() {
    const auto vehicle = BattleController::MyVehicle();
    const auto turret = vehicle ? vehicle->Turret() : nullptr;
    if (!turret) return;
    sprTurret->object.pose.rotation = Quat::Euler(0, 0, -turret->pose.rotation.EulerAngles().y);  // to the right is clockwise
    Fade(Angle(turret->Rotation().Forward(), vehicle->Body()->Rotation().Forward()) > permissibleDeviation);
    // A button that is invisible, or switched off in the settings, takes no touches: there a finger turns the turret.
    if (BattleGUI::IsTargetPlatformForShowingJoysticks())
        uiitem->object.Active(state != AlphaState::Idle && Preferences::GetInt("TurretButtonActive", 1) != 0);
}

void Module_TurretRotationIndicator::State(AlphaState value) {
    if (std::exchange(state, value) != value) counter = 0;
}

void Module_TurretRotationIndicator::Fade(bool isTurnedAside) {
    // 1. Choose the next state.
    using enum AlphaState;
    if ((state == Idle || state == Fall) && isTurnedAside)
        State(Rise);
    else if (state == Rise && curAlpha >= 1)
        State(Wait);
    else if (state == Wait && counter >= waitingTime)
        State(Fall);
    else if (state == Fall && curAlpha <= 0)
        State(Idle);

    // 2. Change the alpha by one frame's step.
    if (state == Idle || state == Wait) {
        counter = isTurnedAside ? 0 : counter + Now::frameTime;
        return;
    }
    curAlpha = Clamp01(curAlpha + Now::frameTime * (state == Rise ? speedOfRisingAlfa : -speedOfFallingAlfa));
    HelpTools::SetAlphaToAllInterfaceElementsInCollection(elementsToChangeAlpha, curAlpha);
}
