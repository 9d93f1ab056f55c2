/*
 * Builds a chat tab by copying a template object, and writes its title in the current language.
 * Create stores the room's name, code and type in the copy before it calls WriteTitle, because
 * Title reads them. From then on, each language change runs WriteTitle again.
 */
#include "game/social/chat/ChatTab.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/LayoutBox.h"
#include "engine/widgets/ToggleButton.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/pictures/CountryFlags.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/Localizer.h"

SCENE_CLASS(ChatTab, Component, labels, toggleButton, objectsActivatedForCountryBtn, objectsActivatedForClansBtn, flags, layout)

using Tanks::Models::ChatRoom;

Ref<ChatTab> ChatTab::Create(const Tanks::Models::Room& room, const Ref<SceneObject>& container, const Ref<ChatTab>& tabTemplate) {
    const auto tab = tabTemplate->object.Copy(container)->Get<ChatTab>();
    tab->object.name = ToString(room.type);
    tab->object.pose.position = {};
    // This constructor leaves the lists of messages and requests empty, so the tab doesn't hold a
    // copy of the chat.
    tab->room = {room.Name, room.Code, room.type};

    const bool isCountry = room.type == ChatRoom::Country;
    if (tab->objectsActivatedForCountryBtn) tab->objectsActivatedForCountryBtn->Activated(isCountry);
    if (tab->objectsActivatedForClansBtn) tab->objectsActivatedForClansBtn->Activated(room.type == ChatRoom::Clan);
    for (const auto& flag : tab->flags) {
        flag->object.Active(isCountry);
        CountryFlags::Show(*flag, isCountry ? room.Code : "");
    }

    tab->WriteTitle();
    Dispatcher::Subscribe(EventId::OnLanguageChange, &*tab, &ChatTab::WriteTitle);
    return tab;
}

std::string ChatTab::Title() const {
    // The text's key is built from the type's name, so a country's tab looks up "lblStatsCountry"
    // and fills in the room's name.
    if (room.type == ChatRoom::Country) return Localizer::GetText("lblStats" + ToString(room.type), {room.Name});
    if (room.type != ChatRoom::Clan) return "";  // a region's or a city's tab has no title
    const auto& clan = ProfileInfo::Clan();
    const std::string title = Localizer::GetText("lblClan");
    // The clan is looked up each time the title is written, not stored in the tab. Without a clan,
    // or with a nameless one, the bare label is shown.
    return clan && !clan->name.empty() ? Localizer::GetText("lblWithValue", {title, clan->name}) : title;
}

void ChatTab::WriteTitle() {
    for (const auto& label : labels) label->text = Title();
}
