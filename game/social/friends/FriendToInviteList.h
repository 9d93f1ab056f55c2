#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

class FriendToInvite;
class ScrollableArea;

// Rows of friends, from its object's place downwards.
class FriendToInviteList : public Component {
public:
    Ref<SceneObject> FriendTemplate;
    Ref<::ScrollableArea> ScrollableArea;
    float startOffset = 0, gap = 8;

    Ref<FriendToInvite> Create();
    void Reposition();  // puts them below one another, once all are made
    void Clear();

private:
    std::vector<Ref<FriendToInvite>> list;
};
