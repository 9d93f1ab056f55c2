/*
 * Walks the entries in order and moves each active one to where the one before it ended, adding up
 * innerLength on the way. Inserting and removing both end in that walk.
 */
#include "engine/widgets/LayoutContainer.h"

#include <algorithm>

#include "engine/data/SceneClass.h"

SCENE_CLASS(LayoutContainer, LayoutBox, axis, spacing, entries)

void LayoutContainer::Insert(int index, Ref<LayoutBox> entry) {
    const int count = int(entries.size());
    entries.insert(entries.begin() + (index < 0 ? count : std::min(index, count)), std::move(entry));
    Refresh();
}

void LayoutContainer::Remove(const Ref<LayoutBox>& entry) {
    std::erase(entries, entry);
    Refresh();
}

void LayoutContainer::Refresh() {
    const Vec3 start{MinBounds().x, MaxBounds().y, 0};
    const Pose own = object.World();  // once, not for each of a hundred entries below it
    innerLength = 0;
    // Empty references must go first, because the loop uses every entry unchecked.
    std::erase(entries, nullptr);
    for (const auto& entry : entries) {
        if (!entry->object.Active()) continue;
        if (innerLength > 0) innerLength += spacing;
        const Pose world = entry->object.Parent() == Ref<SceneObject>(&object) ? own * entry->object.pose : entry->object.World();
        const Vec3 low = world.Point({entry->area.x, entry->area.y, 0}), high = world.Point({entry->area.Right(), entry->area.Top(), 0});
        const bool vertical = axis == Axis::Vertical;
        // With start.y 500, innerLength 110 and high.y 450, the entry moves by -60 and its top
        // comes to 390, if no parent is scaled.
        entry->object.pose.position += vertical ? Vec3{0, start.y - innerLength - high.y, 0} : Vec3{start.x + innerLength - low.x, 0, 0};
        innerLength += vertical ? high.y - low.y : high.x - low.x;
    }
    OnContentChange();
}
