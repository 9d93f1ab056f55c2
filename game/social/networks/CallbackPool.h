#pragma once

#include <deque>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/foundation/tools/ComponentSingleton.h"
#include "game/social/networks/Callback.h"

// The numbered callbacks through which a network's web page answers. They live as long as the pool.
class CallbackPool : public ComponentSingleton<CallbackPool> {
public:
    bool initializeAtStart = false;  // not needed if there is a PageService, which calls initialize itself
    int initPoolSize = 5;
    int currentPoolSize = 0;  // created so far
    bool warningOnCallbackExceedLimit = true;
    int callbackLimit = 10;

    void initialize();  // forgets all earlier callbacks
    Callback& getCallback(CallbackType type);
    void releasePermanentCallback(Callback& callback) {}  // never reused, because the page may answer it again at any time

    // Messages from the page.
    void callbackHandler(const std::string& answer);       // {"id": 3, "object": ...}
    void setMailruEventId(const std::string& parameters);  // {"callbackId": 3, "mailruEventId": 17}

    void BeforeFirstFrame() override;

    // Spare: nothing calls these.
    void initHtmlJS() {}  // the page brings its own script

private:
    Callback& CreateCallback();
    Callback* Named(const Json& message, const char* key);

    std::deque<Callback*> callbackQueue;  // the free ones
    std::vector<Callback*> disposableCallbacks, permanentCallback;
    std::map<long long, std::unique_ptr<Callback>> callbackDict;
};
