#pragma once

#include "engine/objects/Component.h"

class BaseSprite;
class TextMesh;

// Leads to the special offers and tells how long they last. Without a sale, and at its end, it removes itself.
class SalesButton : public Component {
public:
    Ref<BaseSprite> sprBlackFriday;     // shown in place of the time left
    Ref<TextMesh> lblTimeLimitedSales;  // the button's words; may be missing
    Ref<TextMesh> lblRemains;           // the time left; may be missing, like the next
    Ref<SceneObject> remainsLayout;     // what it stands in

    void WhenWoken() override;
    void WhenEnabled() override { ShowRemainingTime(); }

private:
    void ShowRemainingTime();
    void OnSalesEnd();
    void OnClick();
};
