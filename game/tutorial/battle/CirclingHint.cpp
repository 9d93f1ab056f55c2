#include "game/tutorial/battle/CirclingHint.h"

#include <algorithm>
#include <utility>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/battle/course/BattleController.h"
#include "game/hud/controls/ThrottleLevel.h"
#include "game/hud/modules/LonePlayerSign.h"
#include "game/hud/panels/BattleGUI.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/Localizer.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(CirclingHint, Component)

static constexpr float INTERVAL = 0.25f, PATIENCE = 6;  // seconds; a turn back to an enemy who has flown past takes four

void CirclingHint::WhenWoken() {
    CallEvery(INTERVAL, &CirclingHint::Look);
}

void CirclingHint::Look() {
    const auto me = BattleController::MyVehicle();
    if (!me || ProfileInfo::IsBattleTutorial() || !IsSearching(*me)) {
        turnedFor = 0;
    } else if (me->XAxisControl() != 0 || me->YAxisControl() != 0) {  // who flies straight on is on his way
        turnedFor += INTERVAL;
    }
    Show(turnedFor >= PATIENCE);
}

// Quick, with an enemy beside or behind him.
bool CirclingHint::IsSearching(VehicleController& me) {
    constexpr float slow = 0.3f, near = 300;
    if (!me.IsAvailable() || me.TargetAimed() || ThrottleLevel::Value < slow) return false;
    return std::ranges::any_of(BattleController::allVehicles, [&](const auto& entry) {
        const auto& other = entry.second;
        return other && other != &me && other->IsAvailable() && !other->IsMainsFriend() &&
               Distance(other->object.Position(), me.object.Position()) < near;
    });
}

void CirclingHint::Show(bool shown) {
    if (std::exchange(isShown, shown) == shown || LonePlayerSign::IsAlone()) return;  // whose line stands there then
    BattleGUI::SetStatusText(shown ? Localizer::GetText("lblHintSlowDown") : "");
}
