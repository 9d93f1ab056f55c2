#include "game/training/SkipLessonButton.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/UpDownButton.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/time/RoutineHelper.h"
#include "game/gui/pictures/Sprite2dBaseSpriteExtensions.h"
#include "game/training/BattleTutorial.h"

SCENE_CLASS(SkipLessonButton, Component, btnSkipLesson, sprButtonUp, lblSkipLesson)

void SkipLessonButton::WhenWoken() {
    Dispatcher::Subscribe(EventId::BattleLessonStarted, this, &SkipLessonButton::OnBattleLessonStarted);
    Dispatcher::Subscribe(EventId::BattleTutorialSkipping, this, &SkipLessonButton::OnBattleTutorialSkipping);
}

void SkipLessonButton::WhenDestroyed() {
    RoutineHelper::Stop(showingRoutine);
    RoutineHelper::Stop(hidingRoutine);
}

void SkipLessonButton::OnBattleLessonStarted(int lesson) {
    if (lesson != int(BattleTutorial::BattleLessons::move)) return;  // the first after the greetings
    RoutineHelper::Stop(showingRoutine);
    showingRoutine = RoutineHelper::Play(Showing());
}

// The button may be pressed while it is still appearing, and more than once.
void SkipLessonButton::OnBattleTutorialSkipping() {
    RoutineHelper::Stop(showingRoutine);
    if (!hidingRoutine.Running()) hidingRoutine = RoutineHelper::Play(Hiding());
}

Routine SkipLessonButton::Showing() {
    co_await Seconds(SHOW_DELAY);
    if (!btnSkipLesson) co_return;
    btnSkipLesson->object.Active(true);
    for (float alpha = 0; alpha < 1; alpha += APPEARANCE_SPEED * Now::frameTime) {
        SetAlpha(alpha);
        co_await NextFrame;
    }
}

// Unlike above, the button is never null, because it was just pressed.
Routine SkipLessonButton::Hiding() {
    co_await Seconds(HIDE_DELAY);
    for (float alpha = sprButtonUp->colour.a; alpha > 0; alpha -= DISAPPEARING_SPEED * Now::frameTime) {
        SetAlpha(alpha);
        co_await NextFrame;
    }
    btnSkipLesson->object.Active(false);
}

void SkipLessonButton::SetAlpha(float alpha) {
    Sprite2dBaseSpriteExtensions::SetAlpha(sprButtonUp, alpha);
    Sprite2dBaseSpriteExtensions::SetAlpha(lblSkipLesson, alpha);
}
