#pragma once

#include "engine/platform/NativeBridge.h"
#include "standins/StandInAccount.h"

// The native side of a phone's package, which contains VK's kit. It finds methods by name alone, and calls listeners on another thread, as
// the real one does.
class StandInBridge : public NativeBridge {
public:
    bool IsAvailable() const override { return true; }
    Value CallStatic(const std::string& className, const std::string& method, const Values& arguments) override;
    Object New(const std::string& className, const Values& arguments) override;
    Value Call(const Object& object, const std::string& method, const Values& arguments) override;
    Value Field(const Object& object, const std::string& name) override;

private:
    using Listener = std::shared_ptr<Proxy>;

    Task<> LogIn(Listener listener, std::vector<std::string> scopes);
    Task<> Share(Values arguments);
    Task<> Execute(Object request, Listener listener);

    StandInAccount account{"vkontakte"};
    bool isInitialized = false;
};
