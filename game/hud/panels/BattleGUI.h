#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/InterfaceCamera.h"
#include "game/gui/pictures/SpriteGroup.h"
#include "game/hud/sights/IGunSight.h"
#include "game/vehicles/weapons/GunShellInfo.h"

class BaseSprite;
class BattleQuestUI;
class FireButtonBase;
class JoystickManager;
class ThrottleLevel;

// The root of the battle screen. It finds its parts by their places below it.
class BattleGUI : public Component {
public:
    struct SceneObjectParams {
        Ref<SceneObject> sceneObject;
        Vec3 position;

        void SetLocalPosition() const;
    };
    // Where controls stand in one way of steering.
    struct DummyClass {
        std::string description;
        std::vector<SceneObjectParams> list;
    };

    static inline Ref<BattleGUI> Instance;
    static inline bool IsInitialized = false;  // from the own vehicle's first appearance until the next battle screen wakes

    std::vector<Ref<SceneObject>> objectsToHideWhenStatTableAppears, objectsToHideOnExitToHangar;  // and until the own vehicle appears
    std::vector<Ref<SceneObject>> objectsToActivateOnAwake, objectsToDeactivateOnAwake;
    std::vector<Ref<FireButtonBase>> fireButtons;
    std::vector<DummyClass> differentControlModesJoyCoords;  // a helicopter's: with two sticks, with stick and throttle
    Ref<::ThrottleLevel> ThrottleLevel;                      // of what flies

    Ref<IGunSight> iGunSight;                                          // none in the editions that have a plain picture for a sight
    float minGunsightScale = 0.8f, maxGunsightScale = 1;               // of that picture
    Ref<BaseSprite> StaticGunsight() const { return staticGunsight; }  // the helicopters' second one: straight ahead of them

    Ref<BattleQuestUI> battleQuestUi;

    static bool IsTargetPlatformForShowingJoysticks();
    static bool IsWindowOnScreen();  // one that takes the controls away: the table or the settings
    static const std::map<GunShellInfo::ShellType, Ref<FireButtonBase>>& FireButtons();

    static void SetStatusText(const std::string& text);  // empty: none
    static void HideGunSight();
    static void ShowGunSightForWorld(Vec3 point, float distance);  // on what the own vehicle aims at

    Ref<InterfaceCamera> GuiCamera() const { return guiCamera; }

    void WhenWoken() override;
    void BeforeFirstFrame() override;
    void EachFrameLate() override;
    static constexpr int frameOrder = 1;  // after the camera has moved

    // Spare: nothing calls these.
    static Ref<BattleQuestUI> BattleQuestUi() { return Instance ? Instance->battleQuestUi : Ref<BattleQuestUI>(); }
    Ref<InterfaceCamera> Sprite2dGuiCamera() const { return guiCamera; }

private:
    template <class T>
    void FindPart(Ref<T>& part, const std::string& path, bool required = true);  // the log tells of a required one that is missing
    void SwapControlLayout();
    void HideOwnGunSight();
    void ShowGunSight2D(Vec3 point, float distance);
    void HideTouchControls();
    void OnMainTankAppeared();
    void OnExitToHangar();
    void OnStatTableChangeVisibility(bool isShown);

    bool comesBack = false;  // the table was closed in this frame
    Ref<InterfaceCamera> guiCamera;
    Ref<ClickableItem> zoomButton;
    Ref<JoystickManager> joystickManager;
    Ref<TextMesh> lblStatusBar;
    std::optional<SpriteGroup> gunSight2D;
    Ref<BaseSprite> staticGunsight;
    std::map<GunShellInfo::ShellType, Ref<FireButtonBase>> fireButtonsDict;
};
