#include "engine/device/Device.h"
#include "engine/device/Log.h"
#include "game/battle/report/KeptReports.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/windows/StartUpMessages.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameData.h"

// The first exchange with the game server. The server learns which player this is, and sends everything that the game needs to know. Every
// way in which this can fail ends in a message to the player.
namespace GameData {
namespace {
// Seconds to wait for the texts, and for the answer to each request. Time in which the device sleeps doesn't count.
constexpr double patience = 10;
double askedAt = 0;  // when the last request was sent, in Now::realTime, which also runs while the device sleeps

Json CollectSystemInfo() {
    const Device::Facts facts = Device::SystemFacts();
    return {{"deviceType", facts.deviceType},
            {"deviceModel", facts.deviceModel},
            {"systemMemorySize", facts.memoryMB},
            {"processorType", facts.processorType},
            {"processorCount", facts.processorCount},
            {"processorFrequency", facts.processorMHz},
            {"graphicsDeviceType", facts.graphicsInterface},
            {"graphicsDeviceName", facts.graphicsDevice},
            {"graphicsMemorySize", facts.graphicsMemoryMB},
            {"graphicsShaderLevel", facts.shaderLevel},
            {"operatingSystem", facts.operatingSystem}};
}

// Asks until an answer arrives, whatever it says. Returns null if the player gives up.
Task<Shared<Http::Response>> AskServer() {
    for (;;) {
        Log::Info("[GameData] /options/load");
        const auto request = Http::Manager::CreateRequest("/options/load");
        request->Form.Add("SystemInfo", ToJsonString(CollectSystemInfo()));
        request->Form.Add("country", Lowered(Device::CurrentLocale().country));
        // The game server would end these battles now, but their last reports are still to come.
        if (const std::string battles = Http::KeptReports::Battles(); !battles.empty()) request->Form.Add("keptBattles", battles);
        const WebRequest call = request->CreateWWW();

        askedAt = Now::realTime;
        const double start = Now::time;
        while (!call.Done() && Now::time - start < patience) co_await NextFrame;
        constexpr int firstRefusal = 400;  // an error with a lower status means that the answer broke off
        if (call.Done() && (call.Error().empty() || call.Status() >= firstRefusal)) co_return request->GetResponse();

        Log::Error(call.Done() ? call.Error() : "the game server doesn't answer");
        if (!co_await AskToRetry(Localizer::GetText("RetryConnectQuestion"))) co_return Shared<Http::Response>();
    }
}

std::string NoConnectionBecause(const std::string& causeKey) {
    return Localizer::GetText("NTPConnectionError") + "\n\n" + Localizer::GetText(causeKey);
}

// The message to the player if the server has refused, otherwise empty.
std::string Refusal(const Http::Response& response) {
    if (response.HttpStatusCode == 502) return Localizer::GetText("ServerUnavailable");
    if (response.HttpStatusCode == 503) {
        // During maintenance, the answer has a message from the operators.
        const JsonPrefs maintenance(response.text);
        const std::string message = maintenance.ValueString("message");
        const bool isMaintenance = maintenance.ValueInt("status", -1) == 0 && maintenance.ValueInt("error", -1) > 0;
        return isMaintenance && !message.empty() ? message : Localizer::GetText("ServerUnavailable");
    }
    if (response.ServerError == Http::Error::PlayerBanned) return Localizer::GetText("lblBannedMsg");
    if (response.IsKeyRefused()) return NoConnectionBecause("lblWrongKey");
    return response.HaveErrors ? Localizer::GetText("NTPConnectionError") : "";
}
}

// StartInit and ReceiveServerData belong to the component GameData, which has the same name as its namespace.
void GameData::StartInit() {
    ReceiveServerData();
}

Task<> GameData::ReceiveServerData() {
    if (serverDataReceived) {
        Log::Warning("Server data already received! Break double loading!");
        co_return;
    }

    // Without texts, this is the only message that can be shown to the player.
    const double start = Now::time;
    while (!Localizer::Loaded() && Now::time - start < patience) co_await NextFrame;
    if (!Localizer::Loaded()) co_return CriticalError("The game's texts can't be loaded. Please install the game again.");

    timeGettingError = true;  // until InitTime finds the server's time usable
    co_await ProfileInfo::Load();

    Shared<Http::Response> response;
    std::string failure;
    try {
        response = co_await AskServer();
    } catch (const std::exception& error) {
        failure = error.what();
    }
    if (!failure.empty()) {
        Log::Error(failure);
        co_return CriticalError(Localizer::GetText("NTPConnectionError"));
    }
    if (!response) co_return QuitGame();
    if (const std::string refusal = Refusal(*response); !refusal.empty()) co_return CriticalError(refusal);

    const Answer answer = ReadAnswer(response->Prefs);
    if (answer == Answer::Unusable) co_return CriticalError(Localizer::GetText("lblServerDataError"));
    if (answer == Answer::UpdateFirst) {
        serverDataReceived = true;  // the hangar opens, and shows nothing but the update
        co_return;
    }

    co_await Localizer::LoadServerLocalization();
    if (!InitTime()) co_return CriticalError(NoConnectionBecause("lblWrongClock"));
    ProfileInfo::lastVisit = 0;  // until the game server's profile arrives
    // A `lastProfileSaveTimestamp` of 0 says that the first save doesn't build on an earlier one. If the game server has a profile of this
    // player, it answers that save with its own profile, and the game takes it over.
    ProfileInfo::lastProfileSaveTimestamp = 0;
    GameTimerTick();
    CallEvery(1, &GameData::EachSecond, /*first=*/1);
    serverDataReceived = true;
    Dispatcher::Send(EventId::ServerDataReceived);
}

Answer ReadAnswer(const JsonPrefs& answer) try {
    const auto isMissing = [&](const char* key, const char* nameInLog) {
        if (answer.Contains(key)) return false;
        Log::Error(std::string("'") + nameInLog +
                   "' key in loaded options not found, options: " + WithoutTokens(*answer.GetDataAsDictionary()));
        return true;
    };

    if (isMissing("version", "Version")) return Answer::Unusable;
    ProfileInfo::version = answer.ValueString("version/version");
    if (ProfileInfo::version == "0") ProfileInfo::version.clear();  // there is no newer version
    ProfileInfo::importantUpdate = answer.ValueInt("version/important") == 1;
    ProfileInfo::marketURL = answer.ValueString("version/market");
    if (ProfileInfo::importantUpdate) return Answer::UpdateFirst;

    if (isMissing("time", "time")) return Answer::Unusable;
    constexpr long long year10000 = 253'402'300'800;
    const long long time = answer.ValueLong("time");
    if (time < 0 || time >= year10000) {
        Log::Error("The server's time is none: " + std::to_string(time));
        return Answer::Unusable;
    }
    SetServerTime(DateTime(std::chrono::seconds(time)),
                  /*receivedAt=*/std::min(Now::realTime, askedAt + patience));  // the device may have slept since the answer came

    if (isMissing("location", "location")) return Answer::Unusable;
    ProfileInfo::CountryCode(Lowered(answer.ValueString("location/country_code")));

    if (isMissing("playerId", "playerId")) return Answer::Unusable;
    ProfileInfo::profileId = answer.ValueInt("playerId");
    ProfileInfo::SetPlayerPrivilege(answer.ValueInt("playerPrivilege"));
    Http::Manager::SessionToken(answer.ValueString("token"));

    if (isMissing("options", "options")) return Answer::Unusable;
    if (LoadServerOptions(JsonPrefs(answer.ValueObjectDict("options")))) return Answer::Read;
    Log::Error("'options' load error, options: " + WithoutTokens(*answer.GetDataAsDictionary()));
    return Answer::Unusable;
} catch (const std::exception& error) {
    // One odd record mustn't lock everybody out of the game, which starts with whatever was read before it.
    Http::Manager::ReportException("GameData.ReceiveServerData", error);
    Log::Error(error.what());
    return Answer::Read;
}
}
