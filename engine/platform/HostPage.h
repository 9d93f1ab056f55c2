#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/objects/Handler.h"
#include "engine/platform/PlatformService.h"

// The web page that the game runs in. The game calls functions of the page's script; the page answers with named messages.
//     HostPage::Current().Listen("SetPlatform", {this, [this](const std::string& name) { ... }});
class HostPage : public PlatformService<HostPage> {
public:
    virtual std::string Address() const { return {}; }  // with its query; empty without a page
    virtual void Call(const std::string& function, const std::vector<std::string>& arguments = {}) {}

    void Listen(const std::string& message, Handler<std::string> handler);   // replaces the previous one
    void Deliver(const std::string& message, const std::string& text = {});  // called by the page; a message without a listener is logged

protected:
    virtual void WhenListening(const std::string& message) {}  // for a page that holds a message back until somebody listens

private:
    std::map<std::string, Handler<std::string>> listeners;
};
