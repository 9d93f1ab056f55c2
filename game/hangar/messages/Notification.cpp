#include "game/hangar/messages/Notification.h"

#include "engine/web/WebAddress.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/link/requests/JsonPrefs.h"

namespace Bravik::Notifications::Models {
template <class Enum>
static Enum Named(const JsonPrefs& prefs, const char* key, Enum first) {
    return HelpTools::GetParsedEnumValue(prefs.ValueString(key), first, {.ignoreCase = true});
}

Action::Action(const Json& dict) {
    const JsonPrefs prefs(dict);
    type = Named(prefs, "type", Type::URL);
    value = prefs.ValueString("value");
    if (type != Type::Page) return;
    location = Named(prefs, "location", Page::Shop);
    if (location == Page::Shop) shopTabAction = {Named(prefs, "tab", ShopTab::Tank), value};
    if (location == Page::Bank) bankTabAction = {Named(prefs, "tab", Bank::Tab::Gold), value};
}

Notification::Notification(const Json& dict) {
    const JsonPrefs prefs(dict);
    id = prefs.ValueInt("id");
    header = prefs.ValueString("header");
    text = prefs.ValueString("text");
    if (const std::string uri = prefs.ValueString("imageUri"); WebAddress::IsOnWeb(uri)) imageUri = uri;
    for (const Json& entry : prefs.ValueObjectList("buttons")) {
        const JsonPrefs button(entry);
        buttons.push_back({Named(button, "button", Button::OK), Action(button.ValueObjectDict("action"))});
    }
    if (buttons.empty()) buttons.push_back({Button::Close});
}

std::string Notification::ToString() const {
    return Format("id: {0}, header: {1}, imageUri: {2}, buttons: {3}", id, header, imageUri, buttons.size());
}

NotificationsModel::NotificationsModel(const Json& list) {
    for (const Json& entry : list) notifications.emplace_back(entry);
}
}
