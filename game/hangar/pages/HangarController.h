#pragma once

#include <string>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "game/startup/MessageBox.h"

class ActivationScript;
class AudioClip;
class BaseSprite;
class InterfaceCamera;
class ObjectRenderer;
class ProgressBar;
class SaleSticker;
class TextMesh;
enum class MapId;
struct UserVehicle;

// Runs the hangar: fills the shops, answers the buttons of the main menu, shows who the player is, and leads out of the game.
class HangarController : public Component {
public:
    static inline Ref<HangarController> Instance;  // none until the game server's data are there

    // The first hangar of this run of the program; HangarReenter makes the next one count as the first.
    static bool FirstEnter() { return firstHangarEnter; }
    static void HangarReenter() { firstHangarEnter = true; }

    static bool IsReady() { return Instance && Instance->IsInitialized; }
    // The player is on his way into a battle, or in it. What he has chosen for it mustn't change then. There is no hangar at the start of
    // the game either, but that is before the first one.
    static bool IsLeft() { return Instance ? Instance->isBattleEntering : !firstHangarEnter; }
    bool IsInitialized = false;          // the menu answers; AfterHangarInit is sent right after
    bool isWaitingForSaving = false;     // a shop's request is out: the game can't be left
    bool isVehicleStillNotLoad = false;  // the vehicle shop is busy: pages can't be left
    Ref<InterfaceCamera> GuiCamera;      // none: that of its child "Hangar2D"
    const Ref<InterfaceCamera>& Sprite2dGuiCamera() const { return GuiCamera; }

    static void PlaySound(const Shared<AudioClip>& clip);  // none is silent
    static void NavigateToVipShop();
    static void OfferVip(const Handler<>& accepted = {});  // after a tap on what is for VIPs only: asks whether to go there
    static void QuitGame(MessageBox::Answer answer);
    static void RefuelByTime(double seconds);
    void ShowUserInfo();

    void EnterBattle(MapId map);
    static UserVehicle GetVehicleForBattle();

    // The main menu. What is optional may be missing.
    Ref<ObjectRenderer> mainMenuBottomPanelRenderer;
    Ref<TextMesh> lblUserLevel, lblUserName, lblVehicleName;
    float lblUserLevelEuropianFontScale = 1, lblUserLevelChineseFontScale = 1;  // of `lblUserLevel`, by the language
    Ref<ProgressBar> userLevelBar;
    Ref<BaseSprite> armoryUpgradeStatusSprite;  // optional, like the next one, which sets its looks: a module can be bought or delivered
    Ref<ActivationScript> armoryUpgradeStatusChanger;
    Ref<TextMesh> experienceLabel;                // optional
    Ref<SceneObject> hasDoubleExpTanksIndicator;  // optional: some vehicle earns double experience
    Ref<SceneObject> doubleExpWrapper;            // optional: the selected one does
    Ref<SceneObject> btnQuests;                   // optional, like the next ones
    Ref<SaleSticker> btnVehicleShopSaleSticker, btnPatternShopSaleSticker, btnDecalShopSaleSticker;
    Shared<AudioClip> backSound, tankSelectSound, patternSelectSound, decalSelectSound, buyingSound, moduleInstallSound, toBattleSound;
    Colour quitGameQuestionTextColor, quitGameQuestionGameColor;
    bool forceShadowPlaneShow = false;  // the vehicle has its painted shadow at any quality, not only at low ones

    void ShowCommonStat();  // a button's

    void WhenWoken() override;
    void BeforeFirstFrame() override;
    void EachFrame() override;
    void WhenDestroyed() override;

private:
    Task<> RealStart();
    void CloseStart();
    void ListenToButtons();

    void GoBack();
    void AskToQuit();

    void GoToBattle();
    Routine BattleEntering(MapId map);

    // HangarControllerTimer.cpp
    void HangarTimerTick();
    void OnLanguageChange();
    void OnVehicleSelected(int id);
    void UpdateArmoryMarker();
    void OnPageChanged();
    void UpdateMainMenuSaleStickers();

    static inline bool firstHangarEnter = true;
    bool isBattleEntering = false;  // for good: the next hangar is another one
    float lastTick = 0;             // corrected game time of the last refuelling
};
