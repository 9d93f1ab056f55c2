#pragma once

#include "engine/objects/Component.h"

class TextMesh;

// Counts down to 0 in whole seconds and shows them in the text on the same object.
class Counter : public Component {
public:
    Event<> OnStop;  // raised at 0, but not by StopTimer

    void StartTimer(int count, bool showCounter = true);
    void StopTimer();
    void MoveToEnd();

    bool IsActive() const { return isActive; }
    int CurrentCount() const { return currentCount; }

    // Spare: nothing calls these.
    int CountAtStart() const { return countAtStart; }

private:
    void Count();
    void Show(int count);
    void End();

    Ref<TextMesh> textMesh;
    bool isActive = false;
    int countAtStart = 0, currentCount = 0;
};
