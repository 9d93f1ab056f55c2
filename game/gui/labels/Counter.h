#pragma once

#include "engine/objects/Component.h"

class TextMesh;

// Counts whole seconds down to 0 in the text beside it.
class Counter : public Component {
public:
    Event<> OnStop;  // at 0; StopTimer doesn't raise it

    void StartTimer(int count, bool showCounter = true);
    void StopTimer();
    void MoveToEnd();

    bool IsActive() const { return isActive; }
    int CountAtStart() const { return countAtStart; }
    int CurrentCount() const { return currentCount; }

private:
    void Count();
    void Show(int count);
    void End();

    Ref<TextMesh> textMesh;
    bool isActive = false;
    int countAtStart = 0, currentCount = 0;
};
