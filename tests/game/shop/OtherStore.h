#pragma once

#include "engine/platform/GameService.h"
#include "game/link/requests/HttpRequest.h"
#include "game/progress/achievements/Achievments.h"
#include "game/services/analytics/GPGSWrapper.h"
#include "game/services/store/IAPManager.h"
#include "game/shop/bank/PriceLocalizationAgent.h"
#include "harness/ReadyStore.h"
#include "tests/game/hangar/WholeGame.h"

// For tests of builds for another store, such as Drovane's for Amazon. Each is a program of its own, whose constant names the store. They
// run on a phone that has the game service, which they must not use.
struct OtherStore : WholeGame {
    struct Shop : ReadyStore {
        std::vector<ProductDefinition> registered;
        void Connect(Configuration configuration, Ref<Listener> listener) override {
            registered = configuration.products;
            ReadyStore::Connect(std::move(configuration), listener);
        }
        const Product* FindProduct(const std::string& id) const override {
            return &(products[id] = {.id = id, .localizedPrice = 2.5, .localizedPriceString = "$2.50", .isoCurrencyCode = "USD"});
        }
    };
    struct Service : GameService {
        std::optional<std::string> player;
        int calls = 0;
        bool HasLocalUser() const override { return true; }
        std::optional<std::string> SignedInPlayer() const override { return player; }
        void Activate() override { ++calls; }
        void IncrementEvent(const std::string&, unsigned) override { ++calls; }
    };

    const GameServerProgram server;
    Shop& store = Billing::Install(std::make_unique<Shop>());
    Service& service = GameService::Install(std::make_unique<Service>());

    OtherStore() {
        Device::Platform(Device::RuntimePlatform::Android);
        Device::DebugBuild(false);
    }

    // Afterwards, a player is signed in to the game service.
    void ExpectGameServiceUnused() {
        Achievments::AuthenticateIfNeeded();
        service.player = "anna";
        // The second balance would be reported as a change.
        for (const int silver : {100, 200}) GPGSWrapper::LogBalanceChange(silver, 0);
        EXPECT_EQ(service.calls, 0);
    }
    static std::map<std::string, std::string> FieldsOfARequest() {
        const auto request = Http::Manager::CreateRequest("/tournament/info");
        request->CreateWWW();  // adds what every request carries
        return {request->Form.fields.begin(), request->Form.fields.end()};
    }
};
