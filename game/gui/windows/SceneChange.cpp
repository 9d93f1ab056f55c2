#include "game/gui/windows/SceneChange.h"

#include "engine/content/Resources.h"
#include "engine/data/Templates.h"
#include "engine/device/Log.h"
#include "engine/objects/Scenes.h"
#include "game/gui/windows/StartUpMessages.h"

void SceneChange::LoadScene(const std::string& sceneName) {
    wantedScene = sceneName;
    previousScene = Scenes::ActiveName();
    GotoLoadingScene();
}

void SceneChange::GotoLoadingScene() {
    Scenes::Replace("LoadingScene", [] {
        try {
            Templates::Build("LoadingScene.scene", Resources::Read("LoadingScene", "scene").value_or(""));
        } catch (const std::exception& error) {
            Log::Error(error.what());
        }
        if (!Scenes::FindFirst<SceneChange>()) TellThatContentIsDamaged();  // without Loading, nothing would load the next scene
    });
}
