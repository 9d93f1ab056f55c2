#include "game/hangar/pages/HangarController.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/host/Host.h"
#include "engine/host/Screen.h"
#include "engine/input/InputMap.h"
#include "engine/net/RealtimeClient.h"
#include "engine/objects/Scenes.h"
#include "engine/rooms/Rooms.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/InterfaceCamera.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/labels/ProgressBar.h"
#include "game/gui/pages/ActivationScript.h"
#include "game/gui/pages/GUIController.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/gui/windows/SceneChange.h"
#include "game/gui/windows/StartUpMessages.h"
#include "game/hangar/aftermath/AfterBattleStatistic.h"
#include "game/hangar/armory/ModuleShop.h"
#include "game/hangar/pages/Statistics.h"
#include "game/hangar/push/PushNotifications.h"
#include "game/hangar/settings/EnterNickName.h"
#include "game/hangar/settings/Settings.h"
#include "game/link/analytics/GoogleAnalyticsWrapper.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/profile/QuestsInfo.h"
#include "game/link/requests/CacheManager.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameData.h"
#include "game/options/MiscToolsNumbers.h"
#include "game/progress/wheel/FortunePage.h"
#include "game/services/ads/ThirdPartyAdsManager.h"
#include "game/shop/bank/Bank.h"
#include "game/shop/bank/VIPManager.h"
#include "game/shop/bodykits/DecalShop.h"
#include "game/shop/bodykits/PatternShop.h"
#include "game/shop/lots/SaleSticker.h"
#include "game/shop/vehicles/VehicleShop.h"
#include "game/social/menus/ContextMenu.h"
#include "game/social/networks/SocialSettings.h"
#include "game/sound/AudioDispatcher.h"
#include "game/sound/VoiceEventKey.h"
#include "game/world/quality/ShadowPlane.h"

SCENE_CLASS(HangarController, Component, GuiCamera, mainMenuBottomPanelRenderer, lblUserLevel, lblUserName, lblVehicleName,
            lblUserLevelEuropianFontScale, lblUserLevelChineseFontScale, userLevelBar, armoryUpgradeStatusSprite,
            armoryUpgradeStatusChanger, experienceLabel, hasDoubleExpTanksIndicator, doubleExpWrapper, btnQuests, btnVehicleShopSaleSticker,
            btnPatternShopSaleSticker, btnDecalShopSaleSticker, backSound, tankSelectSound, patternSelectSound, decalSelectSound,
            buyingSound, moduleInstallSound, toBattleSound, quitGameQuestionTextColor, quitGameQuestionGameColor, forceShadowPlaneShow,
            ShowCommonStat)

static void ShowIfThere(const Ref<SceneObject>& object, bool shown) {
    if (object) object->Active(shown);
}

void HangarController::WhenWoken() {
    if (!GuiCamera) GuiCamera = object.Child("Hangar2D")->Get<InterfaceCamera>();
    if (!GameData::ServerDataReceived()) return SceneChange::GotoLoadingScene();

    current = Instance = this;
    GUIPager::backSound = backSound;
    ShadowPlane::isForcedInHangar = forceShadowPlaneShow;
    Screen::StaysAwake(true);
    lastTick = GameData::instance->GetCorrectedTime();
    ShowIfThere(doubleExpWrapper, false);

    Dispatcher::Subscribe(EventId::ProfileInfoLoadedFromServer, this, &HangarController::ShowUserInfo);
    Dispatcher::Subscribe(EventId::VehicleInstalled, this, &HangarController::ShowUserInfo);
    Dispatcher::Subscribe(EventId::OnLanguageChange, this, &HangarController::OnLanguageChange);
    Dispatcher::Subscribe(EventId::VehicleSelected, this, &HangarController::OnVehicleSelected);
    Dispatcher::Subscribe(EventId::PageChanged, this, &HangarController::OnPageChanged);
    Dispatcher::Subscribe({EventId::VehicleInstalled, EventId::ModuleBought, EventId::ModuleReceived, EventId::VehiclesUpgradesReceived},
                          this, &HangarController::UpdateArmoryMarker);

    if (Realtime().GetState() != RealtimeClient::State::Disconnected) Realtime().Disconnect();
}

void HangarController::BeforeFirstFrame() {
    if (Instance == this) EndInMessage(RealStart());
}

Task<> HangarController::RealStart() {
    DT::Log("HangarController.RealStart()");
    ShowUserInfo();
    Dispatcher::Send(EventId::AfterLocalizationLoad);  // spare: only ShowHideGUIPage hears it, which no page has
    // After two frames, everything else in the scene has started and gone through a whole frame.
    co_await NextFrame;
    co_await NextFrame;
    if (!Alive()) co_return;

    // 1. Only the first hangar does this. An empty profile gets the defaults, and a version that must be updated gets no further.
    if (FirstEnter()) {
        GUIPager::SetActivePage("MainMenu");
        if (ProfileInfo::InstalledVehicle() == 0 && ProfileInfo::Silver() == 0) ProfileInfo::LoadDefaults();
        GoogleAnalyticsWrapper::LogTiming("Loading", std::llround(Now::realTime * 1000));
        if (ProfileInfo::importantUpdate) {
            Dispatcher::Send(EventId::GameUpdateRequired);
            co_await RealSeconds(1);  // meanwhile, the page appears behind the splash screen
            BravikSplashScreen::SetActive(false);
            BravikSplashScreen::SetActiveWaitingIndicator(false);
            co_return;
        }
    }

    // 2. Start the menu.
    RefuelByTime(GameData::CurrentTimeStamp() - ProfileInfo::lastVisit);
    if (VehicleShop::Instance) VehicleShop::Instance->FillPanel();
    if (PatternShop::Instance) PatternShop::Instance->FillPanel();
    if (DecalShop::Instance) DecalShop::Instance->FillPanel();
    if (ModuleShop::Instance) ModuleShop::Instance->FillPanel();
    GameData::Mode(GameData::Mode());            // replaces a mode that isn't allowed, perhaps the one from the tutorial
    Dispatcher::Send(EventId::GameModeChanged);  // even if the mode is the same: the map page now has to show it
    Dispatcher::Subscribe(EventId::TimerTick, this, &HangarController::HangarTimerTick);
    ListenToButtons();
    ShowUserInfo();
    UpdateArmoryMarker();
    IsInitialized = true;

    // 3. Start the pages, and give them half a second behind the splash screen.
    DT::Log("<color=green>AfterHangarInit</color>");
    Dispatcher::Send(EventId::AfterHangarInit);
    if (!FirstEnter()) ProfileInfo::SaveToServer();
    co_await RealSeconds(0.5);
    if (!Alive() && ProfileInfo::IsBattleTutorial()) co_return;  // a new player is already entering the training
    if (!Alive()) co_return DT::LogError("1.HangarController.Instance is null!!! exit RealStart()");

    // 4. Hide the splash screen.
    BravikSplashScreen::SetActive(false);
    BravikSplashScreen::SetActiveWaitingIndicator(false);
    UpdateMainMenuSaleStickers();
    CacheManager::ClearOutdatedCache();

    // 5. A hangar that was merely reloaded shows its menu. After a battle, it shows the results. An ad may come before them, but only once
    // the player has reached the last tutorial.
    if (std::exchange(IsHangarReloadRequired, false)) {
        GUIPager::SetActivePage("MainMenu");
        Dispatcher::Send(EventId::OnReadyToStartWindowsQueue);
    } else if (FirstEnter() || ProfileInfo::TutorialIndex() < int(Tutorials::buyVehicle)) {
        CloseStart();
    } else {
        BravikSplashScreen::SetActiveWaitingIndicator(true);
        ThirdPartyAdsManager::Show(AdsShowingMode::AfterBattle, {this, &HangarController::CloseStart});
    }
}

void HangarController::Reload() {
    IsHangarReloadRequired = true;
    BravikSplashScreen::SetActiveWaitingIndicator(false);  // a page that showed it ends with this scene, and can't hide it any more
    SceneChange::LoadScene(GameData::HangarSceneName());
}

void HangarController::CloseStart() {
    BravikSplashScreen::SetActiveWaitingIndicator(false);
    FirstEnter() ? EnterNickName::Instance->PopUpNicknameWindow() : GUIPager::SetActivePage("MainMenu");
    if (!FirstEnter()) {
        // A player who couldn't get back into the battle sees a message about the connection instead of the results.
        if (BattleStatisticsManager::BattleStats()[BattleCounter::ConnectionFailed] != 1) AfterBattleStatistic::Instance->Show();
        BattleStatisticsManager::CalcOverallBattleStatistics();
        ProfileInfo::SaveToServer();  // the last save lacks these statistics, and the player may quit without another one
    }
    Dispatcher::Send(EventId::OnReadyToStartWindowsQueue);
}

void HangarController::ListenToButtons() {
    const auto opens = [this](const char* button, const char* page, VoiceEventKey voice) {
        GUIController::ListenButtonClick(button, {this, [=] {
                                                      GUIPager::SetActivePage(page);
                                                      Dispatcher::Send(EventId::VoiceRequired, EventInfo_I(voice));
                                                  }});
    };
    opens("btnShopWindow", "VehicleShopWindow", VoiceEventKey::VehicleShopEnter);
    opens("btnArmory", "Armory", VoiceEventKey::ModuleShopEnter);
    opens("btnPattern", "PatternShop", VoiceEventKey::PatternShopEnter);
    opens("btnDecal", "DecalShop", VoiceEventKey::DecalShopEnter);

    const auto does = [this](const char* button, auto action) { GUIController::ListenButtonClick(button, {this, action}); };
    does("btnToBattle", [this] { GoToBattle(); });
    does("btnSettings", [] { GUIPager::SetActivePage("Settings", {.WindowData = ParamDict().Add("Tab", Settings::Tab::Main)}); });
    does("btnBank", [] { Bank::GoToBank(Bank::Tab::Gold); });
    does("btnVipShop", [] { NavigateToVipShop(); });
    does("btnBuyVip", [] { NavigateToVipShop(); });
    does("btnBack", [this] { GoBack(); });
}

void HangarController::EachFrame() {
    if (!InputMap::GetPlayer(0)->GetButtonDown("Back")) return;
    if (BravikSplashScreen::IsShowed()) return;  // the player is entering a battle, where no page could ask about quitting
    if (MessageBox::IsShown()) return;           // the message handles the key
    for (const auto& menu : Scenes::FindAll<Tanks::ContextMenu>())
        if (menu->wrapper->Active()) return menu->HideContextMenu();
    // Going back from the main menu quits the game, which a web page can't do.
    const auto* page = GUIPager::ActivePage();
    if (page && (page->name == "MainMenu" ? !SocialSettings::IsWebPlatform() : !page->needsAnswer)) GoBack();
}

void HangarController::GoBack() {
    const std::string page = GUIPager::ActivePageName();
    if (page == FortunePage::PAGE && FortunePage::Instance->State() != FortunePage::RoulettState::Stop) return;
    if (page == "MainMenu" && !SocialSettings::IsWebPlatform() && !isWaitingForSaving) {  // nobody can quit during a purchase
        AskToQuit();
    } else {
        if (page == "Settings") Settings::Instance->ResetSettings();
        if (page == Bank::PAGE && Bank::Instance->CurrentTab() == Bank::Tab::Vip)
            if (const auto earlier = Bank::Instance->PreviousTab()) return Bank::GoToBank(*earlier);
        if (isVehicleStillNotLoad) return;  // the vehicle shop waits for a response
        GUIPager::Back();
    }
    PlaySound(backSound);
}

void HangarController::AskToQuit() {
    GUIPager::SetActivePage("QuitGame", {.AddToHistory = false});
    const std::string textColour = HelpTools::ToSprite2dColorFormatString(quitGameQuestionTextColor);
    const std::string nameColour = HelpTools::ToSprite2dColorFormatString(quitGameQuestionGameColor);
    MessageBox::Show(MessageBox::Type::Question,
                     Localizer::GetText("QuitGameConfirm", {textColour, nameColour, Device::ProductName(), textColour}),
                     &HangarController::QuitGame);
}

void HangarController::QuitGame(MessageBox::Answer answer) {
    if (answer == MessageBox::Answer::Yes) {
        BravikSplashScreen::SetActiveWaitingIndicator(true);
        return ThirdPartyAdsManager::Show(
            AdsShowingMode::OnQuit, +[] {
                BravikSplashScreen::SetActiveWaitingIndicator(false);
                PushNotifications::ScheduleLocalNotifications();
                GameData::QuitGame();
            });
    }
    Host::CancelQuit();  // does nothing unless the game is quitting already
    GUIPager::Back();
}

void HangarController::PlaySound(const Shared<AudioClip>& clip) {
    AudioDispatcher::PlayClip(clip);
}

void HangarController::NavigateToVipShop() {
    if (VIPManager::CanOpenVipShop()) Bank::GoToBank(Bank::Tab::Vip);
}

void HangarController::ShowCommonStat() {
    Statistics::Instance->ShowStatistics();
    PlaySound(backSound);
}

void HangarController::ShowUserInfo() {
    const int start = ProfileInfo::PrevExperience(), end = ProfileInfo::NextExperience();
    lblUserLevel->text = std::to_string(ProfileInfo::Level());
    lblUserName->text = ProfileInfo::PlayerName();
    userLevelBar->Percentage(end > start ? float(ProfileInfo::Experience() - start) / float(end - start) : 1);
    if (experienceLabel) experienceLabel->text = MiscTools::GetCultureSpecificFormatOfNumber(ProfileInfo::Experience());

    const auto vehicle = ProfileInfo::InstalledVehicleInfo();
    std::string name = vehicle ? vehicle->vehicleName : "";
    std::ranges::replace(name, '_', ' ');
    lblVehicleName->text = name;

    // Hidden once today's quests are done. It may reappear while the player is in the hangar, because each new day brings new quests.
    ShowIfThere(btnQuests, !QuestsInfo::IsAllQuestsCompleted());
    ShowIfThere(hasDoubleExpTanksIndicator, !ProfileInfo::doubleExpVehicles.empty());
    OnVehicleSelected(VehicleShop::VehicleInViewId());  // a new day may have doubled the experience that it earns
}

void HangarController::WhenDestroyed() {
    if (Instance != this) return;
    GUIPager::backSound = {};
    Disconnect::BattleConnectManager::ClearNetMessageTargets();  // the map page's object was one of them
    if (GameData::timeGettingError) return;                      // without the server's time, the next hangar still counts as the first
    ProfileInfo::lastVisit = GameData::CurrentTimeStamp();
    firstHangarEnter = false;
}
