#pragma once

#include "game/gui/windows/SceneChange.h"

class InterfaceCamera;

// Sits in the loading scene. It creates the objects that live as long as the program, waits for what the next scene needs, and loads that
// scene.
class Loading : public SceneChange {
public:
    static inline Ref<Loading> Instance;

    Ref<SceneObject> musicBoxTemplate, appsFlyerTemplate;  // the second may be missing
    Ref<InterfaceCamera> GuiCamera;                        // the one on this object

    void WhenWoken() override;
    void BeforeFirstFrame() override;

private:
    Task<> RunAllSteps();
    Task<> MakeLastingObjects();
    static Task<bool> InitializeBundles();
    static void InitializeSourceURL(const std::string& address);
    Task<bool> StartGame();
    Task<> LoadPatternEntitiesFromBundles();
    Task<> Load();

    static inline bool m_isAssetsManagerLoaded = false;
};
