#pragma once

#include "engine/objects/Component.h"

class SlicedSprite;
class TextMesh;
class UpDownButton;

// Lets the player skip the battle tutorial, after enough time to try the first lesson. The button is a child of this object, and hidden
// until then. The routines run on RoutineHelper, where they go on while this object is hidden.
class SkipLessonButton : public Component {
public:
    static constexpr float APPEARANCE_SPEED = 1.33f, DISAPPEARING_SPEED = 2;  // alpha per second
    static constexpr float SHOW_DELAY = 15, HIDE_DELAY = 0.33f;               // seconds after the first lesson begins; after a press

    Ref<UpDownButton> btnSkipLesson;
    Ref<SlicedSprite> sprButtonUp;
    Ref<TextMesh> lblSkipLesson;

    void WhenWoken() override;
    void WhenDestroyed() override;

private:
    void OnBattleLessonStarted(int lesson);
    void OnBattleTutorialSkipping();
    Routine Showing();
    Routine Hiding();
    void SetAlpha(float alpha);

    Routine showingRoutine, hidingRoutine;
};
