/*
 * Answers the game's calls to native code by comparing method names, with a VK account behind
 * them. Questions about the login are answered directly, while a login, a post or a request runs
 * as a coroutine and reports to the listener it was given. For a request, the game creates objects
 * with New, fills the parameters through Call, and passes the request to
 * executeRequestWithListener, where Execute unpacks both.
 */
#include "standins/StandInBridge.h"

#include <thread>

#include "engine/device/Log.h"

namespace {
// An object on the native side: the arguments it was created with, and its named values.
struct Thing {
    NativeBridge::Values madeOf;
    SocialKit::Arguments fields;
};

// The cast can't check the type, so the handle must come from this bridge. An empty one, such as
// getAccessToken gives without a login, ends in an exception instead of a null dereference.
Thing& ThingOf(const NativeBridge::Object& object) {
    if (!object.handle) throw std::invalid_argument("the bridge was handed no object");
    return *static_cast<Thing*>(object.handle.get());
}

// Calls the listener on another thread, as the real kit does.
void Tell(const std::shared_ptr<NativeBridge::Proxy>& listener, const std::string& method, const NativeBridge::Values& arguments = {}) {
    // The lambda borrows the caller's variables, which works only because join waits until Invoke
    // has returned.
    if (listener) std::thread([&] { listener->Invoke(method, arguments); }).join();
}
}

NativeBridge::Value StandInBridge::CallStatic(const std::string& className, const std::string& method, const Values& arguments) {
    const auto& token = account.Token();
    if (method == "isInitialized") return isInitialized;
    if (method == "isLoggedIn") return token.has_value();
    if (method == "getUid") return token ? token->userId : "";
    if (method == "getAccessToken")
        return token ? Object{std::make_shared<Thing>(Thing{.fields = {{"accessToken", token->text}}})} : Object{};

    if (method == "initialize")
        isInitialized = true;
    else if (method == "login")
        LogIn(At<Listener>(arguments, 0), At<std::vector<std::string>>(arguments, 1));
    else if (method == "logout")
        account.LogOut();
    else if (method == "ShowShareDialog")
        Share(arguments);
    else if (method == "executeRequestWithListener")
        Execute(At<Object>(arguments, 0), At<Listener>(arguments, 1));
    else
        Log::Error("The native side has no " + className + "." + method);
    return {};
}

NativeBridge::Object StandInBridge::New(const std::string&, const Values& arguments) {
    return {std::make_shared<Thing>(Thing{.madeOf = arguments})};
}

NativeBridge::Value StandInBridge::Call(const Object& object, const std::string& method, const Values& arguments) {
    if (method == "put")
        ThingOf(object).fields.emplace_back(At<std::string>(arguments, 0), At<std::string>(arguments, 1));
    else
        Log::Error("No object of the native side has " + method);
    return {};
}

NativeBridge::Value StandInBridge::Field(const Object& object, const std::string& name) {
    // The first match wins, since put appends without replacing: after putting "a" as 1 and then
    // as 2, the answer is 1. An unknown name gives an empty value.
    for (const auto& [field, value] : ThingOf(object).fields)
        if (field == name) return value;
    return {};
}

Task<> StandInBridge::LogIn(Listener listener, std::vector<std::string> scopes) {
    Tell(listener, (co_await account.LogIn(scopes)).Succeeded() ? "onReceiveNewToken" : "onAccessDenied");
}

// The arguments are: text, picture, id of a stored photo, the attachment's text and link, listener.
Task<> StandInBridge::Share(Values arguments) {
    const std::string image = At<std::string>(arguments, 1);
    const bool isPng = image.starts_with("iVBORw0KGgo");  // a PNG's first bytes, in Base64
    const SocialKit::Arguments details = {{"picture", isPng ? "png" : At<std::string>(arguments, 2)},
                                          {"link", At<std::string>(arguments, 4)}};
    const bool isPosted = (co_await account.Post(At<std::string>(arguments, 0), details)).Succeeded();
    isPosted ? Tell(At<Listener>(arguments, 5), "onVkShareComplete", {/*post id*/ 1}) : Tell(At<Listener>(arguments, 5), "onVkShareCancel");
}

Task<> StandInBridge::Execute(Object request, Listener listener) {
    // This reference points into the object behind request, which the coroutine's own copy of the
    // handle keeps alive across the co_await.
    const Values& madeOf = ThingOf(request).madeOf;  // the network's method, and an object with its parameters
    const auto result = co_await account.Call(At<std::string>(madeOf, 0), ThingOf(At<Object>(madeOf, 1)).fields);
    const auto answer = StandIns::Json::parse(result.body, nullptr, false);
    // Parse doesn't throw here, so an unreadable body is simply no object. A reply of {"error":
    // {"error_code": 5}} passes this line and reaches onError with 5; an error without a code
    // gives 0.
    if (!result.Succeeded() || !answer.is_object()) co_return Tell(listener, "attemptFailed");
    if (!answer.contains("error")) co_return Tell(listener, "onComplete");
    Tell(listener, "onError", {answer["error"].is_object() ? answer["error"].value("error_code", 0) : 0});
}
