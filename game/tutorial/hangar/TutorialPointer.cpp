#include "game/tutorial/hangar/TutorialPointer.h"

#include <algorithm>
#include <numbers>

#include "engine/data/SceneClass.h"
#include "engine/widgets/ClickableItem.h"

SCENE_CLASS(TutorialPointer, Component, picture)

namespace {
constexpr float glideSeconds = 0.3f;
constexpr float nudgeLength = 26, nudgesPerSecond = 1.4f;  // the length in interface units

// Where a line from the button's middle in this direction leaves the button.
Vec3 EdgeOf(const SceneObject& button, Vec3 direction) {
    const auto item = button.Get<ClickableItem>();
    const Rect area = item ? item->TouchArea().value_or(Rect{}) : Rect{};
    const Vec2 middle = area.Point({0.5f, 0.5f});
    // The line leaves the area where it has gone half of its width or half of its height, whichever comes first.
    const float shares = std::max(std::abs(direction.x) / std::max(area.width, 1.f), std::abs(direction.y) / std::max(area.height, 1.f));
    return button.Position() + Vec3{middle.x, middle.y, 0} + direction * (0.5f / shares);
}
}

void TutorialPointer::WhenEnabled() {
    shownAt = Now::realTime;
}

void TutorialPointer::EachFrame() {
    if (!target) return;
    picture->Active(target->Shown());  // the button is hidden while a bought module is on its way
    const float age = float(Now::realTime - shownAt);
    const Vec3 back = object.Rotation() * Vec3{0, 1, 0};
    const Vec3 rest = EdgeOf(*target, back) + back * nudgeLength * std::abs(std::sin(age * nudgesPerSecond * std::numbers::pi_v<float>));
    const Vec3 start = object.Position();
    picture->Position(start + (rest - start) * std::min(age / glideSeconds, 1.f));
}
