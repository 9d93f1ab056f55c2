/*
 * Appends words to the text of the hit that was selected last, so SetParameter or AddTo has to
 * come before SetSubject; without a selection the subject is dropped.
 */
#include "game/link/analytics/CustomEventHitBuilder.h"

#include "game/link/profile/ProfileOperations.h"

CustomEventHitBuilder& CustomEventHitBuilder::Append(GAEvent::Subject subject, const std::optional<std::string>& id) {
    if (!selected) return *this;
    std::string& text = hit.*selected;
    // The space goes only between parts: "Bought" becomes "Bought Vehicle ID 12".
    if (!text.empty()) text += ' ';
    text += EnumExtensions::ToFriendlyString(subject);
    if (id) text += ' ' + *id;
    return *this;
}

CustomEventHitBuilder& CustomEventHitBuilder::SetPlayerLevelLabel() {
    // Cleared first, so a repeated call replaces the level.
    hit.label.clear();
    return AddTo<GAEvent::Label>(GAEvent::Subject::PlayerLevel, ProfileInfo::Level());
}

CustomEventHitBuilder& CustomEventHitBuilder::SetValue(long long value) {
    hit.value = value;
    return *this;
}

std::string CustomEventHitBuilder::ToString() const {
    return "CustomEventHitBuilder { GAEvent.Category: " + hit.category + ", GAEvent.Action: " + hit.action +
           ", GAEvent.Label: " + hit.label + " }";
}
