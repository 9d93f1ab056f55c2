/*
 * Makes a room's tab from a template and titles it according to the room's type. Create gives the
 * copy its room first, since Title depends on it, and then sets up the type's buttons and flags.
 * WriteTitle puts the same text on each label, at creation and again when the language changes.
 */
#include "game/social/chat/Tab.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/LayoutBox.h"
#include "engine/sprites/TextMesh.h"
#include "engine/sprites/ToggleButton.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/pictures/CountryFlags.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/Localizer.h"

SCENE_CLASS(Tab, Component, labels, toggleButton, objectsActivatedForCountryBtn, objectsActivatedForClansBtn, flags, layout)

using Tanks::Models::ChatRoom;

Ref<Tab> Tab::Create(const Tanks::Models::Room& room, const Ref<SceneObject>& container, const Ref<Tab>& tabTemplate) {
    const auto tab = tabTemplate->object.Copy(container)->Get<Tab>();
    tab->object.name = ToString(room.type);
    tab->object.pose.position = {};
    // Only name, code and type are taken over; the tab's own lists of messages and requests stay
    // empty.
    tab->room = {room.Name, room.Code, room.type};

    const bool isCountry = room.type == ChatRoom::Country;
    if (tab->objectsActivatedForCountryBtn) tab->objectsActivatedForCountryBtn->Activated(isCountry);
    if (tab->objectsActivatedForClansBtn) tab->objectsActivatedForClansBtn->Activated(room.type == ChatRoom::Clan);
    // The flags are active on a country's tab only, where the room's code selects the picture.
    for (const auto& flag : tab->flags) {
        flag->object.Active(isCountry);
        CountryFlags::Show(*flag, isCountry ? room.Code : "");
    }

    tab->WriteTitle();
    Dispatcher::Subscribe(EventId::OnLanguageChange, {&*tab, &Tab::WriteTitle});
    return tab;
}

std::string Tab::Title() const {
    if (room.type == ChatRoom::Country) return Localizer::GetText("lblStats" + ToString(room.type), {room.Name});
    if (room.type != ChatRoom::Clan) return "";
    const auto& clan = ProfileInfo::Clan();
    // The label and the name are joined by a colon: "Clan" and "Foxes" give "Clan: Foxes". With no
    // clan or an empty name, the label stands alone.
    return Localizer::GetText("lblClan") + (clan && !clan->name.empty() ? ": " + clan->name : "");
}

void Tab::WriteTitle() {
    for (const auto& label : labels) label->text = Title();
}
