#include "game/hangar/messages/NotificationWindow.h"

#include <cstdlib>

#include "engine/data/SceneClass.h"
#include "engine/drawing/chip/Texture.h"
#include "engine/objects/Scenes.h"
#include "engine/sprites/Sprite.h"
#include "engine/sprites/SpriteFromTexture.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/LayoutBox.h"
#include "engine/widgets/ScrollableArea.h"
#include "engine/widgets/Widgets.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/layout/UniAligner.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hangar/messages/NotificationsManager.h"
#include "game/hangar/pages/HangarController.h"
#include "game/link/requests/HttpManager.h"
#include "game/shop/strip/ShopPage.h"

using namespace Bravik::Notifications::Models;

SCENE_CLASS(NotificationWindowButton, Component, button, ClickedHandler)
SCENE_CLASS(NotificationWindow, Component, lblHeader, lblText, scrollableArea, spaceBetweenButtons, windowButtons, buttonsUniAligner)

// ---- What a button does

static void OpenShop(const ShopTabAction& action) {
    const char* const pages[] = {"VehicleShopWindow", "PatternShop", "DecalShop"};  // in the order of ShopTab
    const char* page = pages[int(action.tab)];
    GUIPager::SetActivePage(page);
    for (const auto& shop : Scenes::FindAll<ShopPage>(/*hiddenToo=*/true))
        if (shop->GuiPageName() == page) shop->SelectItem(std::atoi(action.value.c_str()));
}

static void OpenBank(const BankTabAction& action) {
    if (action.tab == Bank::Tab::Vip) return HangarController::NavigateToVipShop();
    if (action.tab != Bank::Tab::Gold && action.tab != Bank::Tab::Silver) return;
    Bank::GoToBank(action.tab, {.AddToHistory = false});
    Bank::SetNeededBankLot(action.tab == Bank::Tab::Gold ? ProfileInfo::PriceCurrency::Gold : ProfileInfo::PriceCurrency::Silver,
                           action.value);
}

static void CarryOut(const Action& action) {
    if (action.type == Type::URL && !action.value.empty()) HelpTools::OpenURL(action.value);
    if (action.shopTabAction) OpenShop(*action.shopTabAction);
    if (action.bankTabAction) OpenBank(*action.bankTabAction);
}

void NotificationWindowButton::Setup(const ActionButton& asked, int id, Handler<> close) {
    NotificationsManager::Trace(object.name + ": Setup()");
    actionButton = asked;
    notificationId = id;
    clickedAction = std::move(close);
}

void NotificationWindowButton::ClickedHandler() {
    NotificationsManager::Trace(object.name + ": ClickedHandler()");
    if (actionButton.button == Button::Action) CarryOut(actionButton.action);
    CallbackOnPress();
    const Handler<> close = clickedAction;  // a copy, because closing sets this button up for the next message
    close();
}

void NotificationWindowButton::CallbackOnPress() const {
    const auto request = Http::Manager::CreateRequest("/player/notification/callback");
    request->Form.Add("id", std::to_string(notificationId));
    request->Form.Add("button", ToString(actionButton.button));
    Http::Manager::StartAsyncRequest(
        request, +[](const Http::Response&) { NotificationsManager::Trace("Notification acknowledged successfully"); },
        +[](const Http::Response&) { DT::LogError("Notification acknowledged erroneously"); });
}

// ---- The window

void NotificationWindow::Instantiate(const Ref<SceneObject>& original, const Ref<SceneObject>& parent) {
    const auto made = original->Copy(parent);
    made->name = "NotificationWindow";
    made->pose.position = {};
    Instance = made->Get<NotificationWindow>();  // its page is still hidden, so it hasn't woken
}

void NotificationWindow::FillData(const Notification& notification, const Handler<>& close) {
    Widgets::IgnoreSecondClick();  // a double click on the previous message's button would answer this one unread
    lblHeader->text = notification.header;
    lblText->text = notification.text;
    ShowPicture(notification.texture);
    scrollableArea->Value(0);
    const float pictureHeight = -lblText->object.pose.position.y;  // including the gap, because the text is below it
    scrollableArea->ContentLength(lblText->EstimatedBounds(notification.text).height + pictureHeight);
    ShowButtons(notification, close);
}

// The picture is centred above the text. It shrinks if it is wider than the window.
void NotificationWindow::ShowPicture(const Shared<Texture>& texture) {
    if (sprBackground) sprBackground->Destroy();
    lblText->object.pose.position.y = 0;
    if (!texture) return;

    const float room = scrollableArea->size.x, width = float(texture->Width());
    const Vec2 size = Vec2{width, float(texture->Height())} * std::min(1.f, room / width);
    sprBackground = SceneObject::Create("sprBackground", scrollableArea->contentContainer);
    sprBackground->pose.position = {room / 2, -size.y / 2, 0};
    sprBackground->Add<Sprite>();
    const auto picture = sprBackground->Add<SpriteFromTexture>();
    picture->size = size;
    picture->Show(texture);
    lblText->object.pose.position.y = -size.y - spaceBetweenButtons;
}

void NotificationWindow::ShowButtons(const Notification& notification, const Handler<>& close) {
    buttonsUniAligner->Clear();
    for (const auto& windowButton : windowButtons) windowButton->object.Active(false);
    for (const ActionButton& wanted : notification.buttons) {
        const float gap = &wanted == &notification.buttons.back() ? 0 : spaceBetweenButtons;
        for (const auto& windowButton : windowButtons) {
            if (windowButton->button != wanted.button || windowButton->object.Active()) continue;
            windowButton->Setup(wanted, notification.id, close);
            windowButton->object.Active(true);
            if (const auto layout = windowButton->object.Get<LayoutBox>())
                buttonsUniAligner->AddItem(layout, /*paddingBefore=*/0, gap);
            else
                buttonsUniAligner->AddItem(windowButton->object.Get<ObjectRenderer>(), /*paddingBefore=*/0, gap);
        }
    }
    buttonsUniAligner->Align();
}
