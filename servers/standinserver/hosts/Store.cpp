// The phone's store. It sells the products of the edition's catalogue, and takes no money.
#include <fstream>
#include <set>

#include "servers/standinserver/StandInServer.h"
#include "servers/standinserver/hosts/Hosts.h"

namespace {
using Server = StandInServer;
using Json = Server::Json;

// What a store's console would hold: the price and the kind of goods for each product id. How much a buyer gets depends on the
// game's sales.
Json ReadShelf(const std::filesystem::path& content) {
    Json shelf = Json::object();
    std::ifstream file(content / "catalogues/products.json");
    if (!file) return shelf;
    constexpr bool throws = true, hasComments = true;
    const Json catalogue = Json::parse(file, nullptr, throws, hasComments);
    for (const Json& product : catalogue.at("products")) {
        const Json offer = {{"price", product.value("cost", 0.0)},
                            {"currency", product.value("currency", "EUR")},
                            {"type", product.value("type", "Silver")}};
        shelf[product.at("id").get<std::string>()] = offer;
        const Json aliases = product.value("aliases", Json::object());
        for (const Json& alias : aliases) shelf[alias.get<std::string>()] = offer;
    }
    return shelf;
}

// The buyer gives each attempt a key. The same key gives the same order again, so a buyer who has lost the receipt can ask for it again,
// and pays only once.
HttpResponse Buy(Server& server, const Json& shelf, std::set<std::string>& paid, const HttpRequest& request) {
    const std::string product = Server::Required(request, "product");
    if (!shelf.contains(product)) throw Server::Refusal(404, "the store doesn't sell this");

    const std::string order = "SI." + server.notary.Seal({"order", Server::Required(request, "key"), product}).substr(0, 20);
    if (paid.insert(order).second) server.NoteReceived("store", "paid", {{"product", product}, {"order", order}});
    const Json receipt = {{"json", {{"orderId", order}, {"productId", product}}},
                          {"signature", server.notary.Seal({"receipt", order, product})}};
    return Server::Reply({{"order", order}, {"receipt", receipt.dump()}});
}

HttpResponse Verify(Server& server, const HttpRequest& request) {
    const std::string market = Server::Required(request, "market");
    if (market != "google" && market != "amazon" && market != "xiaomi") throw Server::Refusal(400, "there is no such market");

    const Json receipt = Json::parse(Server::Required(request, "receipt"));
    const std::string order = receipt.at("json").at("orderId"), product = receipt.at("json").at("productId");
    const bool isGood = server.notary.IsSealed({"receipt", order, product}, receipt.at("signature").get<std::string>());
    server.NoteReceived("verifier", "receipt", {{"product", product}, {"order", order}, {"confirmed", isGood}});
    if (!isGood) throw Server::Refusal(403, "this receipt wasn't handed out here");
    return Server::Reply({{"order", order}, {"product", product}});
}
}

void AddStore(Server& server) {
    const Json shelf = ReadShelf(server.content);
    server.On("GET", "/store/products", [shelf](const HttpRequest&) { return Server::Reply(shelf); });
    server.On("POST", "/store/buy", [&server, shelf, paid = std::set<std::string>()](const HttpRequest& request) mutable {
        return Buy(server, shelf, paid, request);
    });
    server.On("POST", "/verify/receipt", [&server](const HttpRequest& request) { return Verify(server, request); });
}
