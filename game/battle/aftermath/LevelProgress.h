#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/sound/AudioClip.h"

class ProgressBar;
class TextMesh;
class TweenBase;

// After a battle: how far the next level is. The bar fills up from where it stood, and a level that begins on the way is a moment.
class LevelProgress : public Component {
public:
    Ref<TextMesh> lblLevel, lblGained, lblToNextLevel;
    Ref<ProgressBar> bar;
    std::vector<Ref<SceneObject>> newLevelObjects;  // hidden until a level begins
    Ref<TweenBase> newLevelTween;                   // optional
    Shared<AudioClip> newLevelSound;
    float delay = 0.6f, fillingTime = 1.8f;

    void Show(int gained);  // this much of the player's experience is new; it comes in when the page opens
    void FillUp();          // to what he has now

    void WhenEnabled() override { FillUp(); }

private:
    Routine Fill(int from, int to);
    void ShowExperience(int experience);

    int before = 0;  // the experience that he went into the battle with
    int shownExperience = 0, shownLevel = 0;
};
