#include "game/gui/labels/Counter.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"

SCENE_CLASS(Counter, Component)

void Counter::StartTimer(int count, bool showCounter) {
    if (!textMesh) textMesh = object.Get<TextMesh>();  // not in WhenWoken: a hidden counter hasn't woken yet
    CancelCalls(&Counter::Count);
    countAtStart = count;
    currentCount = count + 1;  // the first call comes immediately and shows `count`
    isActive = true;
    CallEvery(1, &Counter::Count);
    textMesh->object.Active(showCounter);
}

void Counter::Count() {
    Show(currentCount - 1);
    if (currentCount <= 0) End();
}

void Counter::Show(int count) {
    currentCount = count;
    textMesh->text = std::to_string(count);
}

void Counter::StopTimer() {
    CancelCalls(&Counter::Count);
    isActive = false;
}

void Counter::MoveToEnd() {
    if (!isActive) return;
    Show(0);
    End();
}

void Counter::End() {
    StopTimer();  // before the event, whose handler may start the counter again
    OnStop();
}
