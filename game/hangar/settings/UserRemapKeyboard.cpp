#include "game/hangar/settings/UserRemapKeyboard.h"

#include <algorithm>
#include <set>

#include "engine/data/SceneClass.h"
#include "engine/device/Preferences.h"
#include "engine/input/InputMap.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/Json.h"
#include "game/gui/controls/Input.h"
#include "game/gui/lists/Factory.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/texts/Localizer.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/options/Interface.h"

SCENE_CLASS(UserRemapKeyboard, Component, category, factory, OnClick)

namespace {
// --- what a map holds

std::vector<int> ActionIds(const ControllerMap& map) {  // without repeats, in the order of first appearance
    std::vector<int> ids;
    for (const ActionElementMap& element : map.elementMaps)
        if (std::ranges::find(ids, element.actionId) == ids.end()) ids.push_back(element.actionId);
    return ids;
}

// `pole` is one direction of the action's axis, such as left or right.
std::vector<ActionElementMap> KeysOf(const ControllerMap& map, int actionId, AxisContribution pole) {
    auto keys = map.elementMaps;
    std::erase_if(keys, [&](const ActionElementMap& each) { return each.actionId != actionId || each.axisContribution != pole; });
    return keys;
}

constexpr AxisContribution poles[] = {AxisContribution::Positive, AxisContribution::Negative};

// --- where it is stored

std::string PlayerKey() {
    return ToString(GameData::CurInterface()) + "|playerName=" + Bravik::Input::InputPlayer()->name;
}

std::string StoreKey(const InputBehavior& behavior) {
    return PlayerKey() + Format("|dataType=InputBehavior|id={0}", behavior.id);
}

std::string StoreKey(const ControllerMap& map) {
    return PlayerKey() + Format("|dataType=ControllerMap|controllerMapType={0}|categoryId={1}|layoutId={2}|hardwareIdentifier={3}",
                                map.MapTypeText(), map.categoryId, map.layoutId, map.HardwareIdentifier());
}

bool IsUserAssignable(int categoryId) {
    return std::ranges::any_of(InputMap::MapCategories(),
                               [&](const MapCategory& each) { return each.id == categoryId && each.userAssignable; });
}

// The texts of the stored keyboard maps, without damaged ones.
std::vector<std::string> StoredMaps() {
    std::vector<std::string> texts;
    for (const MapCategory& category : InputMap::MapCategories()) {
        ControllerMap wanted;
        wanted.categoryId = category.id;
        const std::string key = StoreKey(wanted);
        if (!category.userAssignable || !Preferences::Has(key)) continue;
        std::string text = Preferences::GetText(key);
        if (const auto map = ControllerMap::FromXml(text); map && StoreKey(*map) == key)
            texts.push_back(std::move(text));
        else
            DT::LogWarning("The stored keys of '{0}' are damaged", category.name);
    }
    return texts;
}
}

UserRemapKeyboard::Category UserRemapKeyboard::Edited() const {
    return category == Category::Default ? static_cast<Category>(Bravik::Input::MapCategoryId()) : category;
}

Ref<ControllerMap> UserRemapKeyboard::MapOf(Category keys) {
    return Bravik::Input::InputPlayer()->GetFirstMapInCategory(ControllerType::Keyboard, int(keys));
}

// --- loading and saving

void UserRemapKeyboard::LoadAllMaps() {
    // 1. Stored keys replace the current ones.
    const auto player = Bravik::Input::InputPlayer();
    for (InputBehavior& behavior : player->behaviors) behavior.FromXml(Preferences::GetText(StoreKey(behavior)));
    const std::vector<std::string> stored = StoredMaps();
    if (stored.empty() || !MapOf(Edited())) return ResetOnDefault();
    const std::vector<int> current = ActionIds(*MapOf(Edited()));
    player->ClearMaps(ControllerType::Keyboard, /*userAssignableOnly=*/true);
    for (const std::string& text : stored) player->AddMapFromXml(text);

    // 2. Earlier versions of Nortage used the keys of tanks, so a player may have stored only those.
    if (!MapOf(Edited())) {
        if (GameData::IsGame(Game::Nortage) && MapOf(Category::Tank))
            CopyOneCategoryActionsToAnother(Category::Tank, Edited());
        else
            ResetOnDefault();
    }
    Bravik::Input::UpdateMapsStatus();  // enables this edition's keys

    // 3. The stored keys may come from another version of the game, which had other actions.
    const std::vector<int> loaded = ActionIds(*MapOf(Edited()));
    if (std::ranges::is_permutation(current, loaded)) return;
    DT::LogWarning("InputMap Actions lists are different!\ncurrent: {0}\nregistry: {1}", Json(current).dump(), Json(loaded).dump());
    Migrate();
}

// Starts from the default keys, then applies the player's keys for actions that still exist.
void UserRemapKeyboard::Migrate() {
    const ControllerMap saved = *MapOf(Edited());
    ResetOnDefault();
    const auto map = MapOf(Edited());
    for (const int action : ActionIds(*map))
        for (const AxisContribution pole : poles) {
            const auto standard = KeysOf(*map, action, pole), chosen = KeysOf(saved, action, pole);
            for (size_t i = 0; i < chosen.size() && !standard.empty(); ++i) {
                const Key key = chosen[i].key;
                if (i >= standard.size()) {
                    DT::LogWarning("CreateElementMap actionId {0}, pole = {1}, btnIndex = {2}, new keyCode = {3}", action, ToString(pole),
                                   i, KeyName(key));
                    map->CreateElementMap(action, pole, key);
                } else if (standard[i].key != key) {
                    DT::LogWarning("ReplaceElementMap actionId {0}, id = {1}, pole = {2}, btnIndex = {3}, new keyCode = {4}", action,
                                   standard[i].id, ToString(pole), i, KeyName(key));
                    map->ReplaceElementMap(standard[i].id, action, pole, key);
                }
            }
        }
    SaveAllMaps();
}

void UserRemapKeyboard::SaveAllMaps() {
    for (const InputBehavior& behavior : Bravik::Input::InputPlayer()->behaviors)
        Preferences::SetText(StoreKey(behavior), behavior.ToXml());
    for (const auto& map : Bravik::Input::InputPlayer()->Maps())
        if (IsUserAssignable(map->categoryId)) Preferences::SetText(StoreKey(*map), map->ToXml());
    Preferences::Flush();
}

void UserRemapKeyboard::ResetOnDefault() {
    Bravik::Input::InputPlayer()->LoadDefaultMaps(ControllerType::Keyboard);
    SaveAllMaps();
}

void UserRemapKeyboard::CopyOneCategoryActionsToAnother(Category source, Category destination) {
    Bravik::Input::InputPlayer()->AddEmptyMap(ControllerType::Keyboard, int(destination), 0);
    const auto elements = MapOf(source)->elementMaps;
    for (const ActionElementMap& each : elements) MapOf(destination)->CreateElementMap(each.actionId, each.axisContribution, each.key);
    SaveAllMaps();
}

// --- the list

void UserRemapKeyboard::Initialize() {
    const auto map = MapOf(Edited());
    if (!map) return;
    std::vector<KeyRemapItem::Data> rows;
    int index = 0;  // of the action; its two directions share it
    for (const int id : ActionIds(*map)) {
        const InputAction* action = InputMap::GetAction(id);
        for (const AxisContribution pole : poles)
            if (auto keys = KeysOf(*map, id, pole); action && !keys.empty()) rows.push_back({index, *action, pole, std::move(keys)});
        ++index;
    }
    factory->CreateAll(rows, rows.size() == factory->Items().size() ? Factory::Refill : Factory::Replace,
                       ParamDict().Add("parentPanel", Ref(this)));
}

void UserRemapKeyboard::Remap(KeyRemapItem::Data row, KeyRemapItem::Data::ButtonType type, Key key) {
    const auto map = MapOf(Edited());
    for (ActionElementMap& other : map->elementMaps)
        if (other.key == key) other.key = Key::None;
    if (const ActionElementMap* bound = row.GetButtonActionElementMap(type))
        map->ReplaceElementMap(bound->id, row.InputAction.id, row.AxisContribution, key);
    else
        map->CreateElementMap(row.InputAction.id, row.AxisContribution, key);
    Initialize();
}

bool UserRemapKeyboard::IsAnyItemRemapInProcess() const {
    return std::ranges::any_of(factory->Items(),
                               [](const Ref<IItem>& item) { return item && item.As<KeyRemapItem>()->IsRemapInProcess(); });
}

void UserRemapKeyboard::OnClick(Ref<ClickableItem> button) {
    const std::string& name = button->object.name;
    if (name == "btnReset")
        return MessageBox::Show(MessageBox::Type::Question, Localizer::GetText("SettingsResetConfirmation"),
                                {this, &UserRemapKeyboard::OnResetAnswered});
    if (name == "btnCancel") GUIPager::Back();
}

void UserRemapKeyboard::OnResetAnswered(MessageBox::Answer answer) {
    if (answer != MessageBox::Answer::Yes) return;
    ResetOnDefault();
    Initialize();
}
