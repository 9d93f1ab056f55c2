#pragma once

#include "engine/objects/Component.h"

class BaseSprite;
class TextMesh;

// Leads to the special offers and tells how long they last. Without a sale, and at its end, it removes itself.
class SalesButton : public Component {
public:
    Ref<BaseSprite> sprBlackFriday;  // shown in place of the time left
    Ref<TextMesh> lblTimeLimitedSales;
    Ref<TextMesh> lblRemains;  // may be missing, like what it stands in
    Ref<SceneObject> remainsLayout;

    void WhenWoken() override;
    void WhenEnabled() override { ShowRemainingTime(); }
    void WhenDestroyed() override;

private:
    void ShowRemainingTime();
    void OnSalesEnd();
    void OnClick();
};
