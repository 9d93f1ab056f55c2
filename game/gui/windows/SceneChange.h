#pragma once

#include "engine/objects/Component.h"

// Every change of scene goes through the loading scene, where the subclass Loading loads the next one.
//     SceneChange::LoadScene("scnb_valley");
class SceneChange : public Component {
public:
    static void LoadScene(const std::string& sceneName);                 // an empty name: the hangar
    static void GotoLoadingScene();                                      // continues to the last requested scene, otherwise to the hangar
    static const std::string& PreviousScene() { return previousScene; }  // the last scene that was left: after a battle, its map

protected:
    static inline std::string wantedScene, previousScene;
};
