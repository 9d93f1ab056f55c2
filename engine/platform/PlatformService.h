#pragma once

#include <memory>
#include <utility>

// Base of what a phone or a web page does for the game: its store, its ads, its game service. The class that derives from this
// is the service's interface and, as it stands, the service of a device that has none: it answers "not available", and the game
// goes on. The program installs the real one before the game starts.
//     Billing::Install(std::make_unique<PhoneStore>());  ...  Billing::Current().InitiatePurchase(id);
// Services are used on the main thread and answer there, on a later frame.
template <class Service>
class PlatformService {
public:
    virtual ~PlatformService() = default;

    static Service& Current() {
        if (!installed) installed = std::make_unique<Service>();
        return *installed;
    }
    template <class Kind>
    static Kind& Install(std::unique_ptr<Kind> service) {
        Kind& result = *service;
        installed = std::move(service);
        return result;
    }

private:
    static inline std::unique_ptr<Service> installed;
};
