#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "game/social/chat/Room.h"

class ActivatedUpDownButton;
class BaseSprite;
class LayoutBox;
class TextMesh;
class ToggleButton;

// The tab of one chat room. Its object is named after the room's type.
class ChatTab : public Component {
public:
    std::vector<Ref<TextMesh>> labels;  // all show the title
    Ref<ToggleButton> toggleButton;
    Ref<ActivatedUpDownButton> objectsActivatedForCountryBtn, objectsActivatedForClansBtn;  // may be missing
    std::vector<Ref<BaseSprite>> flags;
    Ref<LayoutBox> layout;

    static Ref<ChatTab> Create(const Tanks::Models::Room& room, const Ref<SceneObject>& container, const Ref<ChatTab>& tabTemplate);

private:
    std::string Title() const;
    void WriteTitle();

    Tanks::Models::Room room;  // without its messages
};
