#include <algorithm>

#include "servers/gameserver/Signing.h"
#include "servers/gameserver/requests/Handlers.h"

// Purchases for real money. A store takes the money and gives a receipt; the server checks the receipt and credits the order.
// The test store is played by the server itself, and takes no money.

static std::string TestReceipt(const Settings& settings, const std::string& order, const std::string& product) {
    return Digest({settings.storeKey, order, " ", product});
}

static const ProductEntry& NamedProduct(const Request& request) {
    auto found = std::ranges::find(request.catalogue.products, request.form.Text("productId", 100), &ProductEntry::id);
    if (found == request.catalogue.products.end()) throw Refusal(ErrorCode::BadRequest, "no such product");
    return *found;
}

Json PayInTestStore(Request& request) {
    if (!request.settings.testStore) throw Refusal(ErrorCode::BadRequest, "the test store is closed");
    const ProductEntry& product = NamedProduct(request);
    std::string order = RandomSecret(16);
    return {{"orderId", order}, {"receipt", TestReceipt(request.settings, order, product.id)}};
}

Json CreditPurchase(Request& request) {
    const ProductEntry& product = NamedProduct(request);
    const std::string &order = request.form.Text("orderId", 100), &receipt = request.form.Text("receipt", 10000);
    if (!request.settings.testStore || !SameSecret(receipt, TestReceipt(request.settings, order, product.id)))
        throw Refusal(ErrorCode::BadRequest, "the store knows no such receipt");

    // 1. A store tells of an order until it is confirmed, so the same one comes again; it counts once, and for one player.
    if (auto known = request.database.Run("SELECT player FROM orders WHERE id = ?", order)) {
        if (known.Number(0) != request.profile.id) throw Refusal(ErrorCode::BadRequest, "the order belongs to another player");
        return {};
    }
    request.database.Run("INSERT INTO orders (id, player, product) VALUES (?, ?, ?)", order, request.profile.id, product.id);

    // 2. What the player gets.
    Profile& profile = request.profile;
    profile.Receive(product.gives);
    profile.Receive(product.bonus);
    if (product.vipDays) profile.AddVip(product.vipDays * 86400.0, request.now);
    if (request.catalogue.vehicles.contains(product.vehicle)) profile.vehicles.try_emplace(product.vehicle);
    return {};
}
