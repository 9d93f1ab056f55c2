#pragma once

#include <string>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "game/gui/windows/MessageBox.h"
#include "game/link/profile/HangarVisit.h"

class ActivationScript;
class BaseSprite;
class ProgressBar;
class SaleSticker;
class TextMesh;
enum class MapId;
struct UserVehicle;

// Runs the hangar: fills the shops, handles the main menu's buttons, shows the player's data, and starts battles.
class HangarController : public HangarVisit {
public:
    static inline Ref<HangarController> Instance;  // null until the game server's data have arrived

    static void NavigateToVipShop();
    static void QuitGame(MessageBox::Answer answer);
    static void PlaySound(const Shared<AudioClip>& clip);
    void ShowUserInfo();
    void Reload() override;

    void EnterBattle(MapId map);
    static UserVehicle GetVehicleForBattle();

    // The main menu. The scene may leave out whatever is optional.
    Ref<TextMesh> lblUserLevel, lblUserName, lblVehicleName;
    float lblUserLevelEuropianFontScale = 1, lblUserLevelChineseFontScale = 1;  // of `lblUserLevel`, by the language
    Ref<ProgressBar> userLevelBar;
    Ref<BaseSprite> armoryUpgradeStatusSprite;         // optional: shown while any module is below its highest level
    Ref<ActivationScript> armoryUpgradeStatusChanger;  // optional: changes that sprite's looks during a delivery
    Ref<TextMesh> experienceLabel;                     // optional
    Ref<SceneObject> hasDoubleExpTanksIndicator;       // optional: shown if any vehicle earns double experience
    Ref<SceneObject> doubleExpWrapper;                 // optional: shown if the selected vehicle earns double experience
    Ref<SceneObject> btnQuests;                        // optional, like the next ones
    Ref<SaleSticker> btnVehicleShopSaleSticker, btnPatternShopSaleSticker, btnDecalShopSaleSticker;
    Shared<AudioClip> backSound, toBattleSound;
    Colour quitGameQuestionTextColor, quitGameQuestionGameColor;
    bool forceShadowPlaneShow = false;  // shows the vehicle's painted shadow at any graphics quality, not only at low ones

    void ShowCommonStat();  // opens the player's totals; called by a button

    void WhenWoken() override;
    void BeforeFirstFrame() override;
    void EachFrame() override;
    void WhenDestroyed() override;

private:
    Task<> RealStart();
    void CloseStart();  // ends the start: shows the first page, or the battle's results
    void ListenToButtons();

    void GoBack();
    void AskToQuit();

    // HangarControllerBattle.cpp
    void GoToBattle();
    Routine BattleEntering(MapId map);

    // HangarControllerTimer.cpp
    void HangarTimerTick();
    void OnLanguageChange();
    void OnVehicleSelected(int id);
    void UpdateArmoryMarker();
    void OnPageChanged();
    void UpdateMainMenuSaleStickers();

    float lastTick = 0;  // when fuel was last added: seconds since the program's start
};
