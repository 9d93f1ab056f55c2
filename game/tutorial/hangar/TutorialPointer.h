#pragma once

#include "engine/objects/Component.h"

// Moves a step's arrow. The arrow glides from where the step has put it to the edge of its button, and keeps nudging the button. This way
// it points at the button on screens of any shape. Without a rotation, the arrow comes from above.
class TutorialPointer : public Component {
public:
    Ref<SceneObject> picture;  // the arrow; its position is that of its tip
    Ref<SceneObject> target;   // the button; the step sets it

    void WhenEnabled() override;
    void EachFrame() override;

private:
    double shownAt = 0;
};
