#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

class FriendToInvite;
class ScrollableArea;

// Rows of friends, listed downwards from the object's position.
class FriendToInviteList : public Component {
public:
    Ref<SceneObject> FriendTemplate;
    Ref<::ScrollableArea> ScrollableArea;
    float startOffset = 0, gap = 8;

    Ref<FriendToInvite> Create();
    void Reposition();  // call it once all rows are created
    void Clear();

private:
    std::vector<Ref<FriendToInvite>> list;
};
