#include "game/startup/Loading.h"

#include "engine/content/Assets.h"
#include "engine/content/Resources.h"
#include "engine/data/SceneClass.h"
#include "engine/data/Templates.h"
#include "engine/device/Log.h"
#include "engine/drawing/scene/ShaderWarmUp.h"
#include "engine/host/Host.h"
#include "engine/objects/Scenes.h"
#include "engine/sprites/FontData.h"
#include "engine/widgets/InterfaceCamera.h"
#include "game/battle/report/BattleServer.h"
#include "game/gui/pictures/AtlasesManager.h"
#include "game/gui/windows/AdviceManager.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/gui/windows/MessageBox.h"
#include "game/gui/windows/StartUpMessages.h"
#include "game/hangar/pages/DeepLinks.h"
#include "game/hangar/pages/HangarController.h"
#include "game/link/analytics/GoogleAnalytics.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameData.h"
#include "game/options/Interface.h"
#include "game/services/analytics/AppsFlyerImpl.h"
#include "game/sound/MusicBox.h"

using ContentBundles::ContentBundleManager;

SCENE_CLASS(Loading, Component, musicBoxTemplate, appsFlyerTemplate)

namespace {
constexpr double patience = 10;  // seconds to wait for the texts
}

void Loading::WhenWoken() {
    Instance = this;
    GuiCamera = object.Get<InterfaceCamera>();
}

void Loading::BeforeFirstFrame() {
    EndInMessage(RunAllSteps());  // shows a message if it fails
}

// Ends when this scene is replaced, by this function or by other code.
Task<> Loading::RunAllSteps() {
    GameData::Init();
    co_await MakeLastingObjects();
    if (!Alive()) co_return;

    // 1. The texts, because without them no message can be shown.
    const double start = Now::time;
    co_await Until{[=] { return Localizer::Loaded() || Now::time - start > patience; }};
    if (!Alive()) co_return;
    if (!FontData::Standard()) co_return Host::Fail("The game's font is damaged. Please install the game again.");
    if (!Localizer::Loaded()) co_return TellThatContentIsDamaged();

    // 2. The game server's data, before the first hangar.
    if (HangarController::FirstEnter() && !co_await StartGame()) co_return;

    // 3. The scene.
    if (Alive()) co_await Load();
}

namespace {
// Creates a lasting object from a template in the resources. Logs an error and returns null if there is no such template.
Ref<SceneObject> MakeFromResources(const std::string& path, const char* what, const Ref<SceneObject>& parent = {}) {
    const auto source = Templates::Load(path);
    if (!source) {
        Log::Error(std::string(what) + " not found at 'Resources/" + path + "'!");
        return {};
    }
    const auto made = source->Copy(parent);
    made->pose.position = {};
    if (!parent) made->KeepAcrossScenes();
    return made;
}

Task<> MakeFromBundle(std::string assetName) {
    if (const auto source = co_await ContentBundleManager::LoadTemplateAsync(HelpTools::GameBundle("other"), assetName))
        source->Copy()->KeepAcrossScenes();
}
}

Task<> Loading::MakeLastingObjects() {
    // 1. What the player sees while everything else loads.
    const std::string common = ToString(GameData::CurInterface()) + "/GuiPrefabs/Common/";
    const std::string edition = GameData::InterfaceShortName();
    if (!BravikSplashScreen::Instance) MakeFromResources(common + "Splash" + edition, "Splash");
    if (!MessageBox::Instance) {
        const auto& splash = BravikSplashScreen::Instance;
        MakeFromResources(common + "MessageBox" + edition, "MessageBox", splash ? Ref<SceneObject>(&splash->object) : Ref<SceneObject>());
    }
    BravikSplashScreen::SetActive(true, /*showLabels=*/!HangarController::FirstEnter());  // at first, there are no texts yet
    BravikSplashScreen::SetActiveWaitingIndicator(true);

    // 2. Analytics. Once the texts are loaded, the region is chosen, and that choice is reported, so analytics must be there first.
    if (!GoogleAnalytics::Instance) MakeFromResources("Common/GAv4_custom", "GoogleAnalytics");

    // 3. Content and texts, once.
    if (!m_isAssetsManagerLoaded) {
        if (!co_await InitializeBundles()) throw std::runtime_error("There is no list of bundles");
        m_isAssetsManagerLoaded = true;
        GameData::instance->object.Add<Localizer>();
    }

    // 4. The rest.
    if (!AtlasesManager::Instance) co_await MakeFromBundle("AtlasesManager");
    if (!AdviceManager::Instance) co_await MakeFromBundle("Advices");
    if (!Alive()) co_return;
    if (!MusicBox::Instance()) musicBoxTemplate->Copy();
    if (!AppsFlyerImpl::Instance && appsFlyerTemplate) appsFlyerTemplate->Copy();
    if (!DeepLinks::Instance) MakeFromResources("Common/DeepLinks", "DeepLinks");
}

// An updated game server may sell vehicles that only newer versions of the game have. This version shows them as coming soon.
static Task<> AnnounceMissingVehicles() {
    const std::string bundle = co_await ContentBundleManager::LoadContentBundle(HelpTools::GameBundle("vehicleshangar"));
    for (const auto& [id, vehicle] : GameData::vehicleInfos)
        if (!bundle.empty() && !Assets::Has(bundle + ":" + vehicle->TemplateNameHangar(), "template")) vehicle->isComingSoon = true;
}

// Returns true if the hangar may open: the game server has sent everything it needs, and has this device's profile.
Task<bool> Loading::StartGame() {
    // The code that asks the server also shows the player what goes wrong.
    co_await Until{[] { return GameData::ServerDataReceived(); }};
    if (!Alive()) co_return false;
    co_await LoadPatternEntitiesFromBundles();
    co_await AnnounceMissingVehicles();
    if (!Alive()) co_return false;
    if (ProfileInfo::importantUpdate) co_return true;  // the hangar shows nothing but the update

    // A request that is lost on a bad network is no reason to give up.
    enum class Save { Done, Lost, Refused };
    for (;;) {
        const Outcome<Save> saved;
        ProfileInfo::SaveToServer({this, [saved](const Http::Response& answer, bool success) {
                                       // The answer's own status, not HTTP's, is 0 if the game server refuses. If saving fails without an
                                       // error, the answer has a profile that can't be read. Otherwise the answer hasn't arrived, or only a
                                       // part of it, or a web page of the network in its place.
                                       const bool isRefused = !answer.HaveErrors || answer.status == 0;
                                       saved.Set(success ? Save::Done : isRefused ? Save::Refused : Save::Lost);
                                   }});
        const Save result = co_await saved.task;
        if (result == Save::Done) break;
        if (result == Save::Refused) {
            GameData::CriticalError(Localizer::GetText("lblServerDataError"));
            co_return false;
        }
        if (!co_await AskToRetry(Localizer::GetText("RetryConnectQuestion"))) {
            GameData::QuitGame();
            co_return false;
        }
    }
    ++ProfileInfo::launchesCount;
    co_return true;
}

Task<> Loading::Load() {
    while (Templates::ReleaseUnused()) co_await NextFrame;  // the next call finds templates that only the released ones used
    if (Alive()) object.Add<ShaderWarmUp>();
    co_await RealSeconds(0.3);  // time for ShaderWarmUp
    co_await Until{[] {         // the server must have the report of the last battle
        const auto reporting = Http::BattleServer::Instance();
        return !reporting || !reporting->IsWaitingForBattleEnd();
    }};
    if (!Alive()) co_return;

    // Cleared before loading, so that code may request another scene while this one wakes.
    std::string scene = std::exchange(wantedScene, {});
    if (scene.empty()) scene = GameData::HangarSceneName();
    if (!co_await ContentBundleManager::LoadLevelAsync(HelpTools::GameBundle(scene), scene)) TellThatContentIsDamaged();
}
