#include "game/link/requests/HttpResponse.h"

#include "engine/device/Log.h"
#include "engine/net/Digest.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/requests/HttpManager.h"
#include "game/options/GameData.h"

namespace {
// Answers may contain account credentials, which can't be found in text that isn't JSON.
std::string ForLog(const std::string& body) {
    try {
        return WithoutTokens(ParseJson(body));
    } catch (const std::exception&) {
        return std::to_string(body.size()) + " bytes that are no JSON";
    }
}
}

Http::Response::Response(const Request& request)
    : text(request.Result.Body()),
      HttpStatusCode(request.Result.Status()),
      HttpStatusMessage(request.Result.Reason()),
      Headers(request.Result.Headers()) {
    HaveErrors = !(HasArrived(request.Result) && IsSignedFor(request) && IsReadable() && IsAccepted());
    if (!HaveErrors) Apply();
}

bool Http::Response::Fail(std::string why) {
    error = std::move(why);
    ServerError = Error::InternalServerError;
    Log::Warning(error);
    return false;
}

bool Http::Response::HasArrived(const WebRequest& result) {
    if (result.Error().empty()) return true;
    Fail("Request '" + result.Address() + "' error: " + result.Error());
    error = result.Error();  // only the log needs the address
    if (HttpStatusCode == 503) ReadMaintenance();
    return false;
}

// During maintenance the server may say so, without a signature.
void Http::Response::ReadMaintenance() try {
    const JsonPrefs notice(ParseJson(text));
    const std::string message = notice.ValueString("message");
    const int code = notice.ValueInt("error", -1);
    if (code <= 0 || notice.ValueInt("status", -1) != 0 || message.empty()) return;
    ServerError = static_cast<Error>(code);
    Log::Error(message);
} catch (const std::exception&) {
    // The text is a page from some server in between, so ServerError stays InternalServerError.
}

bool Http::Response::IsSignedFor(const Request& request) {
    const auto signature = Headers.find(Manager::signatureHeader);
    if (signature == Headers.end()) return Fail(Format("Request doesn't contain header '{0}'", Manager::signatureHeader));

    const std::string& asked = request.Headers.at(Manager::signatureHeader);
    if (signature->second == Digest({GameData::AuthenticationKey(), asked, text})) return true;

    // The right signature isn't logged, because it would make the forgery pass.
    isWronglySigned = true;
    Fail("Wrong check answer signature. May be HACK!");
    Log::Warning("Signatures: in='" + signature->second + "'");
    if (Manager::IsDebugOutput()) Manager::dbg("Response body: " + ForLog(text));
    return false;
}

bool Http::Response::IsReadable() {
    try {
        Prefs = JsonPrefs(ParseJson(text));
    } catch (const std::exception& failure) {
        // The parser's message quotes what it read last, which may be a token.
        const std::string message = failure.what();
        return Fail("JSON parse error: " + message.substr(0, message.find("; last read")) + ", text: " + ForLog(text));
    }
    if (!Data()) return Fail("JSON parse result is NULL, text: " + ForLog(text));
    return true;
}

bool Http::Response::IsAccepted() {
    if (!Data()->contains("status")) return Fail("JSON result doesn't contain key 'status'");
    const auto read = FromJson<long long>((*Data())["status"]);
    if (!read) return Fail("Can't convert 'status' value to int64 value");
    status = *read;
    if (status != 0) return true;

    error = "JSON result 'status' equals to 0";
    if (Data()->contains("error")) {
        const auto code = FromJson<int>((*Data())["error"]);
        if (!code) return Fail("Can't convert 'error' value to int value");
        ServerError = static_cast<Error>(*code);
        error += Format(", error: {0} ({1})", *code, ServerError);
    }
    React();
    return false;
}

void Http::Response::React() const {
    if (ServerError == Error::PlayerUnknownToken) return GameData::QuitGame();  // only a new start gets another token
    if (ServerError == Error::PlayerEulaNotAccepted) {
        ProfileInfo::EULA = false;
        Dispatcher::Send(EventId::ShowNextPage, EventInfo_S("EULAInfoPage"));
    }
    Log::Warning(error);
    if (Data()->contains("banned")) GameData::QuitGame();
}

void Http::Response::Apply() const {
    const auto device = Data()->find("device");
    if (device != Data()->end() && device->is_string() && !device->get_ref<const std::string&>().empty()) ProfileInfo::AppGuid(*device);
    if (Manager::IsDebugOutput()) Manager::dbg("Response body: " + ForLog(text));  // after AppGuid, so that the log masks the device's id

    const auto changes = Data()->find("profileChanges");
    if (changes == Data()->end()) return;
    if (!changes->is_object()) return Log::Warning("Can't read profile changes from server answer");
    try {
        ProfileInfo::ApplyProfileChanges(*changes);
    } catch (const std::exception& failure) {
        // The request itself succeeded, and its sender must learn that.
        Log::Error("Profile changes: " + std::string(failure.what()));
    }
}
