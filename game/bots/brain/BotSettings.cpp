#include "game/bots/brain/BotSettings.h"

#include "engine/data/SceneClass.h"
#include "game/bots/ground/BotSettingsNG.h"
#include "game/foundation/tools/DT.h"
#include "game/link/bundles/ContentBundleManager.h"

SCENE_CLASS(BotSettings, Component, clearWaypointSqrDistance, stopSqrDistanceToOtherVehicles, stuckAngle, timesToStuck, timesToMoveBack,
            moveBackSpeeds, pathUpdateDelays, revengeDelays, revengeTimes, findingPosDelaysTarget, findingPosDelaysFighter,
            findingPosDelaysAgressor, findingPosDelaysTutorial, findingTargetDelaysTarget, findingTargetDelaysFighter,
            findingTargetDelaysAgressor, seekingBonusDelays, stuckVelocitySqrMagnitude, stuckMinSqrDistanceToOtherVehicle,
            bonusSeekingRadius, targetBotRevengeChance, oneShotTargetCheckDistance, broForgivenessTimeout, setTargetPreferenceDelay)

// Uses the template itself; there is no copy of it in the scene.
Task<> BotSettings::AssetLoading() {
    const auto loaded = co_await ContentBundles::ContentBundleManager::LoadTemplateAsync(HelpTools::GameBundle("vehicles"), "BotSettings");
    const auto settings = loaded ? loaded->Get<BotSettings>() : nullptr;
    if (!settings) co_return DT::LogError("BotSettings wasn't loaded!");
    Instance = settings;
}

const BotSettings& BotSettings::InForce() {
    // Its WhenWoken sets Instance. BotSettingsNG has the settings for every brain.
    if (!Instance) SceneObject::Create("Default BotSettings")->Add<BotSettingsNG>();
    return *Instance;
}
