#include "engine/platform/Billing.h"

#include "engine/objects/Coroutine.h"

Billing::Configuration::Configuration(const std::vector<Module*>& modules) {
    for (Module* module : modules) module->Configure(*this);
}

static Task<> Refuse(Ref<Billing::Listener> listener) {
    co_await NextFrame;  // like a store, it answers only after Connect has returned
    if (listener) listener->OnInitializeFailed(Billing::InitializationFailureReason::PurchasingUnavailable);
}

void Billing::Connect(Configuration, Ref<Listener> listener) {
    Refuse(listener);
}
