#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

class AudioClip;
class InterfaceCamera;
class ObjectRenderer;

// The hangar as the profile and its pages know it: whether the player is there, what they are waiting for, and what all pages use.
// HangarController, which opens these pages, derives from this class.
class HangarVisit : public Component {
public:
    static inline Ref<HangarVisit> current;  // null in other scenes, and until the game server's data have arrived

    // Whether this is the first hangar since the program started, or since the battle tutorial, which calls HangarReenter.
    static bool FirstEnter() { return firstHangarEnter; }
    static void HangarReenter() { firstHangarEnter = true; }

    static bool IsReady() { return current && current->IsInitialized; }
    // The player is in a battle or on the way there, so what they chose for it must not change now. At the start of the game there is no
    // hangar either, but that doesn't count.
    static bool IsLeft() { return current ? current->isBattleEntering : !firstHangarEnter; }
    bool IsInitialized = false;  // the menu responds; AfterHangarInit is sent right afterwards

    bool isWaitingForSaving = false;     // a shop's request is in progress: the game can't be left
    bool isVehicleStillNotLoad = false;  // the vehicle shop is busy: pages can't be left

    // The player's login, vehicles or VIP status have changed, and the hangar is loaded again. The new one shows the main menu, because
    // the player doesn't come from a battle.
    static inline bool IsHangarReloadRequired = false;
    virtual void Reload() {}  // overridden by HangarController, which sets that and loads the hangar again

    static void RefuelByTime(double seconds);  // adds the fuel that came by itself in that time

    Ref<InterfaceCamera> GuiCamera;  // if not set, the camera of the child "Hangar2D"
    const Ref<InterfaceCamera>& Sprite2dGuiCamera() const { return GuiCamera; }
    Ref<ObjectRenderer> mainMenuBottomPanelRenderer;  // the columns at the screen's sides end above it

    Shared<AudioClip> tankSelectSound, patternSelectSound, decalSelectSound, buyingSound, moduleInstallSound;

protected:
    static inline bool firstHangarEnter = true;
    bool isBattleEntering = false;  // never reset: the next hangar has a new controller
};
