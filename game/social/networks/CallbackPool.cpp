/*
 * Matches answers from the web page with the game's calls by a numeric id. callbackDict owns the
 * callbacks, while the queue and the two lists only point to them: free ones wait in the queue,
 * and getCallback moves one to the list of its type. callbackHandler runs the callback's action
 * and then puts a disposable one back in the queue; a permanent one stays in use for further
 * answers.
 */
#include "game/social/networks/CallbackPool.h"

#include "engine/data/SceneClass.h"
#include "engine/platform/HostPage.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/DT.h"
#include "game/social/networks/NetworkTools.h"

SCENE_CLASS(CallbackPool, Component, initializeAtStart, initPoolSize, warningOnCallbackExceedLimit, callbackLimit)

void CallbackPool::BeforeFirstFrame() {
    if (initializeAtStart) initialize();
}

void CallbackPool::initialize() {
    if (initPoolSize <= 0) return DT::LogError("pool size must be greater than 0");
    // The old callbacks are destroyed with callbackDict, so the lists that point to them are
    // emptied as well. Ids go on counting, so late answers to old callbacks match none of the new
    // ones.
    callbackQueue.clear();
    disposableCallbacks.clear();
    permanentCallback.clear();
    callbackDict.clear();
    currentPoolSize = 0;
    while (currentPoolSize < initPoolSize) callbackQueue.push_back(&CreateCallback());  // CreateCallback counts them

    if (!object.Parent()) object.KeepAcrossScenes();  // answers may arrive in any scene; a child lasts as long as its parent
    HostPage::Current().Listen("callbackHandler", {this, &CallbackPool::callbackHandler});
    HostPage::Current().Listen("setMailruEventId", {this, &CallbackPool::setMailruEventId});
}

Callback& CallbackPool::CreateCallback() {
    if (++currentPoolSize >= callbackLimit && warningOnCallbackExceedLimit)
        DT::LogWarning(
            "total amount of callback is {0}\n probably you forget to destroy some permanent callback \n if you want to increase amount "
            "of callback limit change [callbackLimit] in  CallbackPool \n If you want to disable this check, please make  "
            "[warningOnCallbackExceedLimit] = false",
            currentPoolSize);
    // Each callback is allocated on its own, so pointers to it stay valid when the map grows.
    auto callback = std::make_unique<Callback>();
    auto& place = callbackDict[callback->id];
    place = std::move(callback);
    return *place;
}

Callback& CallbackPool::getCallback(CallbackType type) {
    if (callbackQueue.empty()) callbackQueue.push_back(&CreateCallback());
    Callback& callback = *callbackQueue.front();
    callbackQueue.pop_front();
    callback.Reset();
    callback.type = type;

    if (type == CallbackType::PERMANENT)
        permanentCallback.push_back(&callback);
    else if (type == CallbackType::DISPOSABLE)
        disposableCallbacks.push_back(&callback);
    else
        DT::Log("Wrong callbackType{0}", type);
    return callback;
}

// The message isn't logged, because it may contain credentials.
Callback* CallbackPool::Named(const Json& message, const char* key) {
    // Ids count up from 0, so -1 matches nothing if the message has no usable id.
    long long id = -1;
    if (message.is_object()) CollectionExtensions::Extract(message, key, id, CollectionExtensions::Optional);
    const auto found = callbackDict.find(id);
    if (found != callbackDict.end()) return found->second.get();
    DT::LogWarning("A message of the page is malformed or names no callback, and is ignored");
    return nullptr;
}

void CallbackPool::callbackHandler(const std::string& answer) {
    const Json message = NetworkTools::Parse(answer);
    Callback* callback = Named(message, "id");
    if (!callback) return;

    // Runs when the function is left, even if the action throws. A callback that isn't in the
    // disposable list, such as a permanent one, is left untouched.
    const Finally giveBack{[this, callback] {
        if (std::erase(disposableCallbacks, callback) == 0) return;
        callback->Reset();
        callbackQueue.push_back(callback);
    }};
    // The action is copied, because it may release its own callback while it runs, and a reset
    // would then destroy the original in mid-call.
    if (const auto action = callback->action)
        action(message.value("object", Json()), *callback);
    else
        DT::Log("callback {0} is empty", callback->id);
}

void CallbackPool::setMailruEventId(const std::string& parameters) {
    DT::Log("setMailruEventId params={0}", parameters);  // only two numbers, no credentials
    const Json message = NetworkTools::Parse(parameters);
    if (Callback* callback = Named(message, "callbackId")) CollectionExtensions::Extract(message, "mailruEventId", callback->mailruEventId);
}
