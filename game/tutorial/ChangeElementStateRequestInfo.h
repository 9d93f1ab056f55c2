#pragma once

#include <set>

#include "engine/objects/Component.h"

// A lesson's wish that parts of the hangar keep out of the way, or may show again. Travels with ChangeElementStateRequest, as
// the only member of an EventInfo_U.
struct ChangeElementStateRequestInfo {
    enum class Element { RightPanel, ScoresController };

    Ref<Component> sender;
    std::set<Element> recipients;
    bool state = true;  // it may show

    bool ForMe(Element element) const { return recipients.contains(element); }
};
