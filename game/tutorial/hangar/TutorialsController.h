#pragma once

#include <map>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "rules/Tutorials.h"

class MainMenuButtons;

// Runs a new player's tutorials. It starts the first battle, builds the steps of the tutorial that is due, notes when a purchase completes
// one, and removes itself when all are done. The progress is in the profile.
class TutorialsController : public Component {
public:
    static inline Ref<TutorialsController> Instance;

    bool isBattleTutorialOn = true, isHangarTutorialOn = true;  // spare: no scene switches them off
    Ref<MainMenuButtons> mainMenuButtons;

    void Init();  // nothing happens until the terms are accepted
    void DestroyGroup(int index);

    template <class Step>
    static Ref<Step> InstantiateTutorial(const Ref<SceneObject>& holderTemplate, const Ref<SceneObject>& group) {
        return holderTemplate->Copy(group)->Add<Step>();
    }

    void WhenWoken() override;

private:
    Routine Build();
    bool MarkIfDone(Tutorials tutorial);
    void BuildGroup(Tutorials tutorial, const Ref<SceneObject>& holderTemplate);
    static void GoToFirstMap();

    void OnCamoBought();
    void OnModuleBought();
    void OnModuleReceived();
    void OnVehicleBought();

    // By the tutorial's index. A destroyed group keeps its entry, so that no tutorial is built twice in a visit.
    std::map<int, Ref<SceneObject>> tutorialGroups;
};
