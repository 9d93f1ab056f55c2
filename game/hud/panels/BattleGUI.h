#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/sprites/ClickableItem.h"
#include "engine/sprites/InterfaceCamera.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/EventInfo.h"
#include "game/hud/sights/IGunSight.h"
#include "game/vehicles/weapons/GunShellInfo.h"

class FireButtonBase;
class JoystickManager;

// The root of the battle screen. It finds its parts by their places below it.
class BattleGUI : public Component {
public:
    static inline Ref<BattleGUI> Instance;
    static inline bool IsInitialized = false;  // from the own vehicle's first appearance until the next battle screen wakes

    std::vector<Ref<SceneObject>> objectsToHideWhenStatTableAppears, objectsToHideOnExitToHangar;  // and until the own vehicle appears
    std::vector<Ref<SceneObject>> objectsToActivateOnAwake, objectsToDeactivateOnAwake;
    std::vector<Ref<FireButtonBase>> fireButtons;
    Ref<IGunSight> iGunSight;

    static bool IsTargetPlatformForShowingJoysticks();
    static bool IsWindowOnScreen();  // one that takes the controls away: the table or the settings
    static const std::map<GunShellInfo::ShellType, Ref<FireButtonBase>>& FireButtons();

    static void SetStatusText(const std::string& text);  // empty: none
    static void HideGunSight();
    static void ShowGunSightForWorld(Vec3 point, float distance);  // on what the own vehicle aims at

    Ref<InterfaceCamera> GuiCamera() const { return guiCamera; }
    Ref<InterfaceCamera> Sprite2dGuiCamera() const { return guiCamera; }

    void WhenWoken() override;
    void BeforeFirstFrame() override;

private:
    template <class T>
    void FindPart(Ref<T>& part, const std::string& path);
    void HideTouchControls();
    void OnMainTankAppeared();
    void OnExitToHangar();
    void OnStatTableChangeVisibility(EventId id, EventInfo* info);

    Ref<InterfaceCamera> guiCamera;
    Ref<ClickableItem> zoomButton;
    Ref<JoystickManager> joystickManager;
    Ref<TextMesh> lblStatusBar;
    std::map<GunShellInfo::ShellType, Ref<FireButtonBase>> fireButtonsDict;
};
