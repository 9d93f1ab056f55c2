#pragma once

#include "engine/objects/Component.h"

class BaseSprite;
class TextMesh;

// Leads to the special offers and shows how long they last. It removes itself if there is no sale, and when the sale ends.
class SalesButton : public Component {
public:
    Ref<BaseSprite> sprBlackFriday;     // shown on Black Friday instead of the remaining time
    Ref<TextMesh> lblTimeLimitedSales;  // the button's text; optional
    Ref<TextMesh> lblRemains;           // the remaining time; optional, like the next
    Ref<SceneObject> remainsLayout;     // the object that contains it

    void WhenWoken() override;
    void WhenEnabled() override { ShowRemainingTime(); }

private:
    void ShowRemainingTime();
    void OnSalesEnd();
    void OnClick();
};
