#include "game/options/GameData.h"

#include "engine/data/SceneClass.h"
#include "engine/data/Templates.h"
#include "engine/device/Device.h"
#include "engine/device/Log.h"
#include "engine/device/ServerSettings.h"
#include "engine/host/Host.h"
#include "engine/host/Screen.h"
#include "engine/objects/Scenes.h"
#include "engine/sprites/SpriteCollection.h"
#include "engine/widgets/InterfaceCamera.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/Format.h"
#include "game/options/BravikTimer.h"
#include "game/options/Game.h"

namespace GameData {
SCENE_CLASS(GameData, Component, playerBundleVersion, forcedGUID)

namespace {
void SetGuiAtlasAccordingRamAndRes() {
    const bool isLarge = Screen::Width() >= 1280 && Device::SystemFacts().memoryMB >= 700;
    SpriteCollection::platform = isLarge ? "2x" : "1x";
    Log::Info("Sprites come in size " + SpriteCollection::platform);
}

Ref<SceneObject> MakeKept(const std::string& templateName, const std::string& name) {
    const auto source = Templates::Load(templateName);
    if (!source) {
        Log::Warning("The resources have no " + templateName);
        return {};
    }
    auto object = source->Copy();
    object->name = name;
    object->KeepAcrossScenes();
    return object;
}
}

void Init() {
    static bool inited = false;
    if (std::exchange(inited, true)) return;
    if (!Scenes::Find("QualityManager")) MakeKept("Common/QualityManager", "QualityManager");
    if (DT::useDebugPanelForLogging) MakeKept("Common/DebugPanel", "DebugPanel");
    // Nothing is wrong. It is a warning only to stand out.
    Log::Warning("<color=yellow>Game = " + ToString(CurrentGame) + "</color>");
}

void GameData::WhenWoken() {
    // The loading scene creates another one each time it is loaded.
    if (instance) return object.Destroy();
    instance = this;
    object.KeepAcrossScenes();
    Init();

    Dispatcher::Subscribe(EventId::AfterHangarInit, this, &GameData::OnHangarInit);
    Dispatcher::Subscribe(EventId::ProfileServerChoosed, this, &GameData::StartInit, /*order=*/1);  // before most other handlers
    object.Add<BravikTimer>();
    SetGuiAtlasAccordingRamAndRes();

    cultureInfo = Device::CurrentCulture();
    Log::Info("Loaded locale " + GetLocale());
}

// The clock is still read after the component has gone, and then goes on from here.
void GameData::WhenDestroyed() {
    if (instance == this) deltaToRealTimeSinceStartup = currentTimeStamp - Now::realTime;
}

void GameData::OnHangarInit() {
    if (!pushNotifications) pushNotifications = MakeKept("Common/PushNotifications", "PushNotifications");
}

const std::string& AuthenticationKey() {
    return ServerSettings::Current().signingKey;
}

void QuitGame() {
    Host::Quit();
}

std::string GetLocale() {
    const Device::Locale& locale = Device::CurrentLocale();
    return locale.language.empty() ? "Error" : locale.language + "-" + locale.country;
}

float GameData::GetCorrectedTime() const {
    return float(Now::realTime);
}

Ref<InterfaceCamera> CurSceneGuiCamera() {
    return InterfaceCamera::Main();
}

std::string GetHangarSceneName(bool isVip) {
    return "scnh_" + Lowered(InterfaceShortName()) + (isVip ? "_premium" : "_standart") + (isNewYear ? NEW_YEAR_SUFFIX : "");
}

bool IsHangarScene() {
    // Both count: VIP status may have changed since the scene was loaded.
    return Scenes::ActiveName() == GetHangarSceneName(/*isVip=*/false) || Scenes::ActiveName() == GetHangarSceneName(/*isVip=*/true);
}
}
