#pragma once

#include <memory>
#include <utility>

// Base of the services that a phone or a web page offers to the game, such as its store or its ads. The class that derives from this is
// the service's interface, and also stands in on devices without the service: it answers "not available", and the game goes on. The
// program installs the real service before the game starts.
//     Billing::Install(std::make_unique<PhoneStore>());  ...  Billing::Current().InitiatePurchase(id);
// Services are used on the main thread and answer there, in a later frame.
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
