#pragma once

#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/sprites/Sprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/hud/panels/Notifier.h"

// An icon in the row of effects: an effect with its seconds left, or an item with its count.
class IECell : public Component {
public:
    Ref<Sprite> sprite;
    Ref<TextMesh> timerTextMesh, countTextMesh;
    bool isEffect = true;
    // For icons that need more than the picture with their name. If two entries have the same name, the later one counts.
    std::vector<Notifier::BonusData> bonusesData;

    bool IsEffect() const { return isEffect; }
    void IsEffect(bool value);
    int Timer() const { return timer; }
    void Timer(int seconds);
    const std::string& IconName() const { return iconName; }
    void IconName(const std::string& name);

    void WhenWoken() override;
    void CheckContent() override;

    // Spare: nothing calls these.
    int Count() const { return count; }
    void Count(int value);

private:
    void ApplyKind();

    int timer = 0, count = 0;
    std::string iconName;
};
