#include "game/social/networks/PageService.h"

#include "engine/platform/HostPage.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/social/networks/CallbackPool.h"
#include "game/social/networks/NetworkTools.h"
#include "game/social/networks/WebTools.h"

void PageService::WhenWoken() {
    callbackPool = CallbackPool::instance();
    callbackPool->initialize();
}

void PageService::CallPage(const std::string& function, const std::vector<std::string>& arguments) {
    HostPage::Current().Call(function, arguments);
}

void PageService::Listen(const std::string& message, Handler<std::string> handler) {
    HostPage::Current().Listen(message, std::move(handler));
}

Task<std::string> PageService::AskPage(std::string function, std::vector<std::string> arguments) {
    const Outcome<std::string> answered;
    Callback& callback = callbackPool->getCallback(CallbackType::DISPOSABLE);
    callback.action = {this, [answered](const Json& answer, Callback&) {
                           answered.Set(answer.is_string() ? answer.get<std::string>() : ToJsonString(answer));
                       }};
    arguments.push_back(std::to_string(callback.id));
    CallPage(function, arguments);

    const auto answer = co_await NetworkTools::InTime(answered.task);
    answered.Set();  // ends the task if the page hasn't answered in time
    co_return answer.value_or("");
}

Task<Shared<Http::Response>> PageService::SendPicture(std::string path, Image picture, std::string uploadUrl) {
    const auto request = Http::Manager::CreateRequest(path);
    if (!uploadUrl.empty()) request->Form.Add("uploadUrl", uploadUrl);
    request->Form.Add("image", co_await NetworkTools::Encode(std::move(picture), NetworkTools::PictureFormat::Jpeg));
    co_return co_await Http::Manager::Send(request);
}

void PageService::TellOfFailedPost(const std::string& error) {
    WebTools::LogToConsole(error);
    TellPlayer("msgPostFailed");
}
