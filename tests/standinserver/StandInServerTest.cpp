#include "harness/TemporaryFolder.h"
#include "servers/standinserver/StandInServer.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <optional>

namespace {
using Json = StandInServer::Json;

struct OutsideHosts : testing::Test {
    const TemporaryFolder own;
    const std::filesystem::path& folder = own.path;
    std::optional<StandInServer> server{std::in_place, folder, "content"};

    HttpResponse Post(const std::string& path, const std::string& form) { return server->Answer({"POST", path, {}, {}, form}); }
    Json Answer(const std::string& path, const std::string& form) { return Json::parse(Post(path, form).body); }
};
}

TEST_F(OutsideHosts, ConfirmOnlyReceiptsThatTheyHandedOut) {
    const Json bought = Answer("/store/buy", "product=bravik.50_gold&key=1");
    const std::string receipt = bought["receipt"];
    EXPECT_EQ(Answer("/store/buy", "product=bravik.50_gold&key=1"), bought) << "the same purchase, asked for again";
    EXPECT_NE(Answer("/store/buy", "product=bravik.50_gold&key=2")["order"], bought["order"]);
    EXPECT_EQ(Post("/store/buy", "product=moon&key=3").status, 404);

    server.emplace(folder, "content");  // a restart
    EXPECT_EQ(Answer("/verify/receipt", "market=google&receipt=" + receipt),
              Json({{"order", bought["order"]}, {"product", "bravik.50_gold"}}));

    const auto changed = [&](const char* place, const Json& value) {
        Json forged = Json::parse(receipt);
        forged[Json::json_pointer(place)] = value;
        return forged.dump();
    };
    for (const std::string& forged : {changed("/json/productId", "bravik.1000_gold"), changed("/json/orderId", "SI.2"),
                                      changed("/signature", ""), changed("/json", 5), std::string("{"), std::string("%")})
        EXPECT_GE(Post("/verify/receipt", "market=google&receipt=" + forged).status, 400) << forged;
    // The list of what the hosts have received gives no receipt away.
    EXPECT_EQ(server->Answer({"GET", "/received"}).body.find("signature"), std::string::npos);
}

TEST_F(OutsideHosts, ConfirmALoginOnlyForItsUserAndNetwork) {
    const std::string token = Answer("/login", "network=vkontakte&user=7")["token"];
    EXPECT_EQ(Answer("/verify/login", "network=vkontakte&vkontakte=7&socialToken=" + token)["id"], "7");
    // A game inside the network's page sends its proof as `signature`.
    EXPECT_EQ(Answer("/verify/login", "network=vkontakte&vkontakte=7&signature=" + token)["id"], "7");
    EXPECT_EQ(Post("/verify/login", "network=vkontakte&vkontakte=8&socialToken=" + token).status, 403);
    EXPECT_EQ(Post("/verify/login", "network=facebook&facebook=7&socialToken=" + token).status, 403);
    EXPECT_EQ(Post("/verify/login", "network=vkontakte&vkontakte=7").status, 403);
}
