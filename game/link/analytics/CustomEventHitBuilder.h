#pragma once

#include <concepts>
#include <optional>
#include <string>

#include "game/foundation/tools/EnumExtensions.h"
#include "game/foundation/tools/Format.h"
#include "game/link/analytics/GAEvent.h"

// An analytics event in the form that the services accept.
struct EventHit {
    std::string category, action, label;
    long long value = 0;
};

template <class Kind>
concept EventParameter = std::same_as<Kind, GAEvent::Category> || std::same_as<Kind, GAEvent::Action> || std::same_as<Kind, GAEvent::Label>;

// Builds an analytics event. This one reads "Vehicle Buying", "Vehicle ID 12", "Player Level 7":
//     CustomEventHitBuilder()
//         .SetParameter(GAEvent::Category::VehicleBuying)
//         .AddTo<GAEvent::Action>(GAEvent::Subject::VehicleID, 12)
//         .SetPlayerLevelLabel()
class CustomEventHitBuilder {
public:
    // Replaces the category, the action or the label, and selects it.
    template <EventParameter Kind>
    CustomEventHitBuilder& SetParameter(Kind value) {
        SetParameter<Kind>();
        hit.*selected = EnumExtensions::ToFriendlyString(value);
        return *this;
    }

    // Appends "Vehicle ID 12" to the category, the action or the label.
    template <EventParameter Kind, class... Id>
    CustomEventHitBuilder& AddTo(GAEvent::Subject subject, const Id&... id) {
        return SetParameter<Kind>().SetSubject(subject, id...);
    }

    // The same in two steps. The first only selects the text that SetSubject appends to.
    template <EventParameter Kind>
    CustomEventHitBuilder& SetParameter() {
        selected = std::same_as<Kind, GAEvent::Category> ? &EventHit::category
                   : std::same_as<Kind, GAEvent::Action> ? &EventHit::action
                                                         : &EventHit::label;
        return *this;
    }
    CustomEventHitBuilder& SetSubject(GAEvent::Subject subject) { return Append(subject, {}); }
    template <class Id>
    CustomEventHitBuilder& SetSubject(GAEvent::Subject subject, const Id& id) {
        return Append(subject, TextOf(id));
    }

    CustomEventHitBuilder& SetPlayerLevelLabel();  // "Player Level 7"
    CustomEventHitBuilder& SetValue(long long value);

    const EventHit& ToEventHitBuilder() const { return hit; }  // the event as built so far
    std::string ToString() const;

private:
    CustomEventHitBuilder& Append(GAEvent::Subject subject, const std::optional<std::string>& id);

    EventHit hit;
    std::string EventHit::* selected = nullptr;
};
