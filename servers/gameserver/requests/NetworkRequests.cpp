#include <algorithm>

#include "engine/base/Base64.h"
#include "engine/base/UrlCode.h"
#include "rules/SocialAction.h"
#include "servers/gameserver/Calendar.h"
#include "servers/gameserver/Secrets.h"
#include "servers/gameserver/requests/Handlers.h"

// Social networks. Anybody can claim to have any id there. It counts only if the verifier confirms the proof that came with it.

struct Network {
    const char* field;  // holds the user's id in a request, and names the network to the verifier
    const char* name;   // in everything that the game reads
};
static const Network networks[] = {
    {"facebook", "facebook"}, {"vkontakte", "vkontakte"}, {"odnoklassniki", "odnoklassniki"}, {"mailru", "mail"}};

static const Network* NetworkOf(const Form& form) {
    auto found = std::ranges::find_if(networks, [&](const Network& network) { return !form.IfGiven(network.field).empty(); });
    return found == std::end(networks) ? nullptr : found;
}

std::optional<Question> AskAboutLogin(const Form& form, const Settings& settings) {
    const Network* network = NetworkOf(form);
    bool hasProof = !form.IfGiven("socialToken").empty() || !form.IfGiven("signature").empty();
    if (!network || !hasProof || settings.services.verifier.empty()) return {};

    std::string body = std::string("network=") + network->field;
    for (auto* field : {network->field, "fbApp", "api_id", "session_key", "params", "signature", "socialToken"})
        if (std::string_view value = form.IfGiven(field); !value.empty()) body += std::string("&") + field + "=" + UrlEncoded(value);
    // A confirmed login isn't checked again for an hour.
    return Question{
        .post = {settings.services.verifier + "/verify/login", formContentType, body}, .secondsToKeep = 3600, .keyOfGoodAnswer = "id"};
}

// The network in which the request's id is confirmed; `outside` is the verifier's answer.
static const Network* ConfirmedNetwork(const Request& request) {
    const Network* network = NetworkOf(request.form);
    return network && request.outside.value("id", Json()) == request.form.IfGiven(network->field) ? network : nullptr;
}

int PlayerOfLogin(const Request& request) {
    const Network* network = ConfirmedNetwork(request);
    if (!network) return 0;
    auto row =
        request.database.Run("SELECT player FROM links WHERE network = ? AND uid = ?", network->name, request.form.IfGiven(network->field));
    return row ? int(row.Number(0)) : 0;
}

void LinkLogin(Request& request) {
    const Network* network = ConfirmedNetwork(request);
    if (!network || PlayerOfLogin(request)) return;
    Profile& profile = request.profile;
    profile.services.network = network->name;
    profile.services.uid = request.form.IfGiven(network->field);
    request.database.Run("INSERT INTO links (network, uid, player) VALUES (?, ?, ?)", network->name, profile.services.uid, profile.id);
    if (profile.services.socialActivity.insert("activated").second) profile.Receive(request.catalogue.promotions.forLinking);
    profile.TellGameWithNextSave();
}

static void CheckLinked(const Profile& profile) {
    if (!profile.IsLinked()) throw Refusal("the player is linked to no network");
}

Json TakeSocialActivity(Request& request) {
    Profile& profile = request.profile;
    const std::string& action = request.form.Text("action", 20);
    if (!std::ranges::count(EnumEntries(SocialAction{}), action, &EnumEntry::name)) throw Refusal("no such action");
    CheckLinked(profile);

    if (!profile.services.socialActivity.insert(action).second) return {};
    // Only joining is paid for here. LinkLogin pays for linking, and GiveFuelForInvite for an invitation.
    if (action == "joined") profile.Receive(request.catalogue.promotions.forJoining);
    profile.TellGameWithNextSave();
    return {};
}

Json GiveFuelForInvite(Request& request) {
    Profile& profile = request.profile;
    CheckLinked(profile);
    if (profile.rewards.inviteDay >= profile.rewards.day) throw Refusal("today's fuel is taken");
    profile.rewards.inviteDay = profile.rewards.day;
    profile.fuel = std::min(profile.fuel + request.catalogue.rules.fuelForInvite, double(profile.MaxFuel(request.now)));
    return {};
}

static std::string JpegIn(const Form& form) {
    std::optional<std::string> picture = Base64Decode(form.Text("image", 800000));  // 600 KB once decoded
    if (!picture || !picture->starts_with("\xff\xd8\xff")) throw Refusal("the image is no JPEG");
    return *picture;
}

// A game in a web page may not post to other hosts, so the server passes its picture on to the network.
std::optional<Question> RelayPicture(const Form& form, const Settings& settings) {
    const std::string& url = form.Text("uploadUrl", 2000);
    if (std::ranges::none_of(settings.services.uploadHosts, [&](const std::string& host) { return url.starts_with(host + "/"); }))
        throw Refusal("the settings don't name the upload's host");
    return Question{{url, "image/jpeg", JpegIn(form)}};
}

// Passes the network's answer on to the game, but only an upload's own keys: the game would take others, such as "profileChanges", for
// the server's.
Json TellUpload(Request& request) {
    Json answer;
    for (auto* key : {"server", "photo", "hash", "photos"})
        if (request.outside.contains(key)) answer[key] = request.outside[key];
    if (answer.is_null()) throw Refusal(Http::Error::InternalServerError, "the network didn't take the picture");
    return answer;
}

// The network fetches the picture from here at once. So only a player's last one is kept, and the last thousand of all players.
Json KeepScreenshot(Request& request) {
    JpegIn(request.form);  // refuses anything but a JPEG
    std::string name = RandomSecret(16) + ".jpg";
    request.database.Run("INSERT OR REPLACE INTO screenshots (player, name, base64, time) VALUES (?, ?, ?, ?)", request.profile.id, name,
                         request.form.All("image").front(), (long long)request.now);
    request.database.Run("DELETE FROM screenshots WHERE time < (SELECT time FROM screenshots ORDER BY time DESC LIMIT 1 OFFSET 999)");
    return {{"url", request.settings.publicAddress + "/public/screenshots/" + name}};
}
