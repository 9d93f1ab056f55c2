#include "game/shop/strip/ShopPage.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/buttons/ToggleBehaviour.h"
#include "game/gui/pages/GUIController.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/profile/HangarEvents.h"
#include "game/link/profile/HangarVisit.h"
#include "game/options/GameDataClock.h"
#include "game/sound/AudioDispatcher.h"

SCENE_CLASS(ShopPage, Component, shopItemCellTemplate, toggleButtonGroup, scrollableArea)

static constexpr float atOnce = 2;  // added to a scroll position, it makes ScrollPanel jump there

ShopPage::ShopPage() = default;
ShopPage::~ShopPage() = default;

void ShopPage::WhenWoken() {
    Dispatcher::Subscribe(EventId::PageChanged, this, &ShopPage::OnPageChanged);
}

void ShopPage::EachFrame() {
    if (GameData::timeGettingError) return;  // this hangar only offers an update, and its strips are empty
    scrollPosition = GUIController::ScrollPanel(scrollableArea, scrollPosition);
}

Shared<AudioClip> ShopPage::SelectSound() {
    return HangarVisit::current->tankSelectSound;
}

Ref<ShopPage> ShopPage::OnScreen() {
    if (!GUIPager::Instance) return {};
    for (const auto& shop : GUIPager::Instance->object.GetBelow<ShopPage>())
        if (shop->IsInShop()) return shop;
    return {};
}

bool ShopPage::IsInShop() const {
    return GUIPager::ActivePageName() == GuiPageName();
}

void ShopPage::OnPageChanged(const PageChange& change) {
    if (change.page == GuiPageName()) OnOpen();
    if (change.last != GuiPageName()) return;
    if (SelectedCell()) lastClickedItemIdBeforeHidingWindow = SelectedItemId();
    OnClose();
}

void ShopPage::FillStrip(const std::vector<Shared<EntityData>>& entries) {
    ForgetCells();
    for (const auto& old : scrollableArea->contentContainer->Children()) old->Destroy();
    ShopItemCell::ResetCellOffset();

    for (const auto& entry : entries) {
        const auto cell = shopItemCellTemplate->Copy(scrollableArea->contentContainer)->Get<ShopItemCell>();
        cell->Init(entry, scrollableArea);
        cell->UpdateElements();
        AddCell(entry->id, cell);
    }
    AddToggles();
    // Leave more room behind the last cells, so that they, too, can get near the middle of the screen.
    scrollableArea->ContentLength(scrollableArea->ContentLength() + GUIController::halfScreenWidth / 2);
}

void ShopPage::UpdateCells() {
    for (const auto& cell : itemsList) cell->UpdateElements();
    if (IsInShop()) SetupActionBox();
}

void ShopPage::ForgetCells() {
    Selectors.clear();
    itemsList.clear();
    itemsIdsList.clear();
}

void ShopPage::AddCell(int id, const Ref<ShopItemCell>& cell) {
    Selectors[id] = cell;
    itemsList.push_back(cell);
    itemsIdsList.push_back(id);
}

void ShopPage::AddToggles() {
    std::vector<Ref<ToggleButton>> toggles;
    for (const auto& cell : itemsList) toggles.push_back(cell->toggle);
    toggleButtonGroup->Buttons(std::move(toggles));
    ToggleBehaviour();  // starts listening to taps
}

ToggleBehaviourWithoutPagesBase<int>& ShopPage::ToggleBehaviour() {
    using Behaviour = ToggleBehaviourWithoutPagesBase<int>;
    if (!toggleBehaviour)
        toggleBehaviour = std::make_unique<Behaviour>(toggleButtonGroup, Behaviour::ChangeHandler{this, &ShopPage::OnItemSelected});
    return *toggleBehaviour;
}

Ref<ShopItemCell> ShopPage::SelectedCell() const {
    if (!IsShopFilled()) return {};
    const auto index = size_t(toggleButtonGroup->SelectedIndex());
    return index < itemsList.size() ? itemsList[index] : Ref<ShopItemCell>();
}

Shared<EntityData> ShopPage::SelectedItemData() const {
    const auto cell = SelectedCell();
    return cell ? cell->Data() : Shared<EntityData>();
}

int ShopPage::SelectedItemId() const {
    return SelectedCell() ? itemsIdsList[toggleButtonGroup->SelectedIndex()] : 0;
}

void ShopPage::SelectItem(int id) {
    if (id <= 0 || !Selectors.contains(id)) return;
    const auto index = std::ranges::find(itemsIdsList, id) - itemsIdsList.begin();
    ToggleBehaviour().SetCurrentToggleId(int(index), /*riseEventWithTheSameIndex=*/true);
}

Handler<bool> ShopPage::WaitingOnSelected(const Handler<>& lock, const Handler<>& unlock) {
    return {this, [=, cell = SelectedCell()](bool on) {
                if (cell) cell->RotateWaitingIndicator(on);
                (on ? lock : unlock)();
            }};
}

void ShopPage::SelectLastSeenItem() {
    SelectItem(lastClickedItemIdBeforeHidingWindow > 0 ? lastClickedItemIdBeforeHidingWindow : SelectedItemId());
}

void ShopPage::OnItemSelected() {
    RewindToSelectedToggle();
    if (!IsInShop()) return;
    SetupActionBox();
    AudioDispatcher::PlayClip(SelectSound());
}

// Scrolls the cell to the middle of the screen, as far as the strip allows.
void ShopPage::RewindToSelectedToggle() {
    const float half = GUIController::halfScreenWidth;
    const float range = scrollableArea->ContentLength() - 2 * half;
    scrollPosition = range > 0 ? Clamp01((SelectedCell()->object.pose.position.x - half) / range) : 0;
    if (IsInShop()) scrollPosition += atOnce;  // otherwise it scrolls there gradually, unseen behind another page
}
