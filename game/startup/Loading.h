#pragma once

#include "engine/objects/Component.h"

class InterfaceCamera;

// Sits in the loading scene, which every change of scene goes through. It creates the objects that live as long as the program, waits
// for what the next scene needs, and loads that scene.
//     Loading::LoadScene("scnb_valley");
class Loading : public Component {
public:
    static inline Ref<Loading> Instance;

    static void LoadScene(const std::string& sceneName);  // an empty name: the hangar
    static void GotoLoadingScene();                       // continues to the last requested scene, otherwise to the hangar
    static const std::string& PreviousScene();            // the last scene that was left: after a battle, its map

    Ref<SceneObject> musicBoxTemplate, appsFlyerTemplate;  // the second may be missing
    Ref<InterfaceCamera> GuiCamera;                        // the one on this object

    void WhenWoken() override;
    void BeforeFirstFrame() override;

private:
    Task<> Pass();
    Task<> MakeLastingObjects();
    static Task<bool> InitializeBundles();
    static void InitializeSourceURL(const std::string& address);
    Task<bool> StartGame();
    Task<> LoadPatternEntitiesFromBundles();
    Task<> Load();

    static inline bool m_isAssetsManagerLoaded = false;
};
