#include "standins/StandInBilling.h"

#include "engine/device/Device.h"
#include "engine/web/WebRequest.h"
#include "standins/Collector.h"
#include "standins/ConsentSheet.h"
#include "standins/StandIns.h"

using StandIns::Json;

static constexpr const char* ordersFile = "orders";  // the key of each pending order, by its product
static constexpr WebLimits limits{.seconds = 10, .bytes = 1 << 20};

// ---- The connection

void StandInBilling::Connect(Configuration configuration, Ref<Listener> connecting) {
    Open(std::move(configuration), std::move(connecting));
}

Task<> StandInBilling::Open(Configuration configuration, Ref<Listener> connecting) {
    // 1. What the store sells.
    const auto request = WebRequest::Get(address + "/store/products", {}, limits);
    co_await NextFrame;  // the listener is never called inside Connect
    co_await request;
    if (!connecting) co_return;
    const auto failure = Stock(configuration, request.Error().empty() ? request.Body() : "");
    if (failure) co_return connecting->OnInitializeFailed(*failure);
    listener = connecting;
    listener->OnInitialized();

    // 2. Orders that an earlier run has left pending.
    const Json orders = StandIns::Recall(ordersFile);
    for (const auto& [id, key] : orders.items())
        if (const Product* product = FindProduct(id); product && key.is_string()) Deliver(*product, key);
}

std::optional<Billing::InitializationFailureReason> StandInBilling::Stock(const Configuration& configuration,
                                                                          const std::string& shelfText) try {
    const Json shelf = Json::parse(shelfText);
    std::vector<ProductDefinition> wanted = configuration.products;
    if (wanted.empty())  // a phone's package would bring its own list; here it is everything on sale
        for (const auto& [id, offer] : shelf.items()) wanted.push_back({id});

    bool isAnySold = false;
    for (const ProductDefinition& definition : wanted) {
        const auto alias = definition.storeIds.find(configuration.store);
        Product& product = products[definition.id] = {definition.id, alias == definition.storeIds.end() ? definition.id : alias->second};
        if (!shelf.contains(product.storeSpecificId)) continue;

        const Json& offer = shelf.at(product.storeSpecificId);
        const Culture& culture = Device::CurrentCulture();
        product.localizedPrice = offer.at("price");
        product.isoCurrencyCode = offer.at("currency");
        product.localizedPriceString =
            culture.Number(product.localizedPrice, 2) + " " + (product.isoCurrencyCode == "EUR" ? "€" : product.isoCurrencyCode);
        product.localizedTitle = StandIns::Text("standInProduct" + offer.at("type").get<std::string>());
        product.availableToPurchase = isAnySold = true;
    }
    if (!isAnySold) return InitializationFailureReason::NoProductsAvailable;
    return {};
} catch (const Json::exception&) {
    return InitializationFailureReason::PurchasingUnavailable;
}

const Billing::Product* StandInBilling::FindProduct(const std::string& id) const {
    const auto found = products.find(id);
    return found == products.end() ? nullptr : &found->second;
}

// ---- A purchase

Task<> StandInBilling::Purchase(std::string id) {
    using enum PurchaseFailureReason;
    const Product product = FindProduct(id) ? *FindProduct(id) : Product{id};
    if (!product.availableToPurchase) co_return co_await Fail(product, ProductUnavailable);

    // 1. The order. If one for this product is still pending, that one is completed, so that nothing is paid twice.
    Json orders = StandIns::Recall(ordersFile);
    if (!orders[id].is_string()) {
        const Consent consent = co_await ConsentSheet::Ask(
            {"standInStore", "standInBuy", product.localizedTitle + "  ·  " + product.localizedPriceString, "icoShop"});
        if (consent != Consent::Accept) co_return co_await Fail(product, consent == Consent::Cancel ? UserCancelled : PaymentDeclined);

        orders = StandIns::Recall(ordersFile);  // other orders may have been confirmed while the player was asked
        orders[id] = StandIns::RandomId();
        if (!StandIns::Remember(ordersFile, orders)) co_return co_await Fail(product, Unknown);
    }

    // 2. Its receipt. Without an answer nobody knows whether the order was paid, so it stays.
    if (!co_await Deliver(product, orders[id])) co_await Fail(product, ExistingPurchasePending);
}

Task<bool> StandInBilling::Deliver(Product product, std::string key) {
    WebForm form;
    form.Add("product", product.storeSpecificId);
    form.Add("key", key);
    const auto request = WebRequest::Post(address + "/store/buy", form, {}, limits);
    co_await request;
    Json answer = Json::parse(request.Body(), nullptr, false);
    if (!request.Error().empty() || !answer.is_object() || !answer["receipt"].is_string()) co_return false;
    product.receipt = answer["receipt"];

    co_await Until{[this] { return bool(listener); }};
    const bool isConfirmedMeanwhile = StandIns::Recall(ordersFile)[product.id] != key;
    if (!isConfirmedMeanwhile && listener->ProcessPurchase(product) == ProcessingResult::Complete) ConfirmPendingPurchase(product);
    co_return true;
}

// Never calls back within the purchase call. Between two scenes there is no listener, so this waits for the next one, which must learn
// that the purchase is over.
Task<> StandInBilling::Fail(Product product, PurchaseFailureReason reason) {
    co_await NextFrame;
    co_await Until{[this] { return bool(listener); }};
    listener->OnPurchaseFailed(product, reason);
}

void StandInBilling::ConfirmPendingPurchase(const Product& product) {
    Json orders = StandIns::Recall(ordersFile);
    if (orders.erase(product.id) && StandIns::Remember(ordersFile, orders))
        Collector::Report("store", "confirmed", {{"product", product.id}});
}
