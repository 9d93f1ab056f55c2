#pragma once

#include <set>

#include "engine/objects/Component.h"

// A tutorial's request to hide parts of the hangar's interface, or to allow them again. Sent with the event ChangeElementStateRequest, as
// the only member of an EventInfo_U.
struct ChangeElementStateRequestInfo {
    enum class Element { RightPanel, ScoresController };

    Ref<Component> sender;
    std::set<Element> recipients;
    bool state = true;  // whether they may be shown

    bool ForMe(Element element) const { return recipients.contains(element); }
};
