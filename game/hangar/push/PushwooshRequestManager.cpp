#include "game/hangar/push/PushwooshRequestManager.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Preferences.h"
#include "engine/device/ServerSettings.h"
#include "engine/web/WebRequest.h"
#include "game/foundation/tools/DT.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/services/GameDataServices.h"

SCENE_CLASS(PushwooshRequestManager, Component)

namespace {
std::string Body(const Json& request) {
    return Json{{"request", request}}.dump();
}

std::string WithoutToken(Json request) {
    request["auth"] = "";
    return Body(request);
}

WebRequest Post(const char* operation, const Json& request) {
    return WebRequest::Post(ServerSettings::Current().Service("push") + PushwooshRequestManager::PUSHWOOSH_API_PATH + operation,
                            Body(request), {{"Content-Type", "text/json; charset=utf-8"}}, {.bytes = 1 << 16});
}
}

Task<> PushwooshRequestManager::SetTagsAsync(std::string hardwareId) {
    const Json tags{{"playerId", std::to_string(ProfileInfo::profileId)},
                    {"playerLevel", ProfileInfo::Level()},
                    {"region", ToString(Http::Manager::Region())}};
    const Json request{{"application", GameData::pushwooshAppCode}, {"hwid", hardwareId}, {"tags", tags}};
    DT::Log("Setting tags for {0}, {1}.\nTags: {2}", GameData::pushwooshAppCode, hardwareId, Body(request));

    const WebRequest sent = Post("/setTags", request);
    co_await sent;
    DT::Log("pushwoosh setTags response: {0}", sent.Body());
    if (!sent.Error().empty()) DT::LogError("pushwoosh setTags error: {0}", sent.Error());
}

Routine PushwooshRequestManager::CreateMessage(Json notifications) {
    const Json request{
        {"application", GameData::pushwooshAppCode}, {"auth", GameData::pushwooshApiToken}, {"notifications", notifications}};
    DT::Log("creating message, json: {0}", WithoutToken(request));

    const WebRequest sent = Post("/createMessage", request);
    co_await sent;
    DT::Log("pushwoosh creating message, response: {0}", sent.Body());
    if (!sent.Error().empty()) DT::Log("pushwoosh creating message, error: {0}", sent.Error());
    Preferences::SetText("prevPushwooshResponse", sent.Body());
    DT::Log("saving pushwoosh response {0}", sent.Body());
}

Routine PushwooshRequestManager::DeleteMessageApiRequest(std::string messageCode) {
    DT::Log("pushwoosh messageCode to delete: {0}", messageCode);
    const Json request{{"auth", GameData::pushwooshApiToken}, {"message", messageCode}};
    const WebRequest sent = Post("/deleteMessage", request);
    DT::Log("pushwoosh deleting message, json: {0}", WithoutToken(request));

    co_await sent;
    DT::Log("pushwoosh deleting message, response: {0}", sent.Body());
    if (!sent.Error().empty()) DT::Log("pushwoosh deleting message, error: {0}", sent.Error());
}
