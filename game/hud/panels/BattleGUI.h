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
class VehicleController;
struct Kill;

// The root of the battle screen. It finds its parts by their paths below it.
class BattleGUI : public Component {
public:
    struct SceneObjectParams {
        Ref<SceneObject> sceneObject;
        Vec3 position;

        void SetLocalPosition() const;
    };
    // Where the controls are in one control mode.
    struct DummyClass {
        std::string description;  // tells whoever edits the scene which mode it is
        std::vector<SceneObjectParams> list;
    };

    static inline Ref<BattleGUI> Instance;
    static inline bool IsInitialized = false;  // from the first appearance of the player's vehicle until the next battle screen wakes

    // The objects in these two lists are also hidden until the player's vehicle appears.
    std::vector<Ref<SceneObject>> objectsToHideWhenStatTableAppears, objectsToHideOnExitToHangar;
    std::vector<Ref<SceneObject>> objectsToActivateOnAwake, objectsToDeactivateOnAwake;
    std::vector<Ref<FireButtonBase>> fireButtons;
    std::vector<DummyClass> differentControlModesJoyCoords;  // for helicopters: two sticks, or stick and throttle; empty so far
    Ref<::ThrottleLevel> ThrottleLevel;                      // for whatever flies

    Ref<IGunSight> iGunSight;                             // null in editions whose sight is a plain picture
    float minGunsightScale = 0.8f, maxGunsightScale = 1;  // of that picture

    Ref<BattleQuestUI> battleQuestUi;

    static bool IsTargetPlatformForShowingJoysticks();
    static bool IsWindowOnScreen();  // a window that takes the controls away: the table or the settings

    static void SetStatusText(const std::string& text);  // an empty text hides it

    void WhenWoken() override;
    void BeforeFirstFrame() override;
    void EachFrame() override;
    void EachFrameLate() override;
    static constexpr int frameOrder = 1;  // after vehicles have aimed, and after the camera has moved

    // Spare: nothing calls these.
    Ref<BaseSprite> StaticGunsight() const { return staticGunsight; }
    Ref<InterfaceCamera> GuiCamera() const { return guiCamera; }
    static Ref<BattleQuestUI> BattleQuestUi() { return Instance ? Instance->battleQuestUi : Ref<BattleQuestUI>(); }
    Ref<InterfaceCamera> Sprite2dGuiCamera() const { return guiCamera; }
    const std::map<GunShellInfo::ShellType, Ref<FireButtonBase>>& FireButtons() const { return fireButtonsDict; }

private:
    template <class T>
    void FindPart(Ref<T>& part, const std::string& path, bool required = true);  // logs an error if a required part is missing
    Task<> AddBattleTutorialComponent();                                         // only in the battle tutorial
    void SwapControlLayout();
    void HideGunSight();
    void HideTargetMark();
    void ShowGunSightForWorld(Vec3 point, float distance);  // at the point that the player's vehicle aims at
    void ShowGunSight2D(Vec3 point, float distance);
    void MoveStaticGunsight(const Pose& gun);  // to where that gun points
    void OnTankKilled(const Kill& kill);
    void HideTouchControls();
    void OnMainTankAppeared();
    void OnExitToHangar();
    void OnStatTableChangeVisibility(bool isShown);

    bool tableWasClosed = false;  // in this frame
    Ref<InterfaceCamera> guiCamera;
    Ref<ClickableItem> zoomButton;
    Ref<JoystickManager> joystickManager;
    Ref<TextMesh> lblStatusBar;
    std::optional<SpriteGroup> gunSight2D;
    Ref<VehicleController> target;   // that the sight marks
    Ref<BaseSprite> staticGunsight;  // the helicopters' second sight, straight ahead
    std::map<GunShellInfo::ShellType, Ref<FireButtonBase>> fireButtonsDict;
};
