/*
 * Acts as the web page around the game: calls to its script come in through Call, and answers go
 * out through Deliver under the names that the network's page uses. Listening to SetPlatform
 * starts the login, and its success is announced with that message. Play then maps each script
 * function to an account request. Mail's and VK's generic calls carry a callback id, which Answer
 * sends back so that the game can match the reply.
 */
#include "standins/StandInPage.h"

#include "standins/Collector.h"

namespace {
using StandIns::Json;

struct Names {
    std::string ofHost, ofPlatform;
};
const std::map<std::string, Names> names = {{"vk", {"vkontakte", "Vkontakte"}},
                                            {"ok", {"odnoklassniki", "Odnoklassniki"}},
                                            {"mail", {"mailru", "Mail"}},
                                            {"fb", {"facebook", "Facebook"}}};

// Unreadable text becomes null, the same value that Api gives for a failed request, so callers
// have one case to check.
Json Parse(const std::string& text) {
    const Json parsed = Json::parse(text, nullptr, false);
    return parsed.is_discarded() ? Json() : parsed;
}

// An object's fields are named by their keys, a list's by their indices.
SocialKit::Arguments FieldsOf(const Json& parameters) {
    // Strings go in without quotes, other values as JSON: ["a", 5] becomes 0=a and 1=5. Null has
    // no items and gives an empty list.
    SocialKit::Arguments fields;
    for (const auto& [name, value] : parameters.items())
        fields.emplace_back(name, value.is_string() ? value.get<std::string>() : value.dump());
    return fields;
}
}

// The account reads the member network, since name has been moved from by then. A name that isn't
// in the table makes at() throw.
StandInPage::StandInPage(std::string name) : network(std::move(name)), account(names.at(network).ofHost) {}

// ---- The start

void StandInPage::WhenListening(const std::string& message) {
    if (message == "SetPlatform") Open();
}

Task<> StandInPage::Open() {
    co_await NextFrame;
    const bool isLoggedIn = network == "fb" || (co_await account.LogInSilently({})).Succeeded();  // Facebook's kit logs in by itself
    if (isLoggedIn) Deliver("SetPlatform", names.at(network).ofPlatform);
}

Json StandInPage::Parameters() const {
    // Without a login the token is an empty one, so the keys are still there but their values are
    // blank.
    const auto token = account.Token().value_or(SocialKit::Token{});
    const char* appId = StandInAccount::appId;
    if (network == "vk") return {{"api_id", appId}, {"viewer_id", token.userId}, {"auth_key", token.text}, {"access_token", token.text}};
    if (network == "ok") return {{"logged_user_id", token.userId}, {"session_key", "session-" + token.userId}, {"auth_sig", token.text}};
    return {{"vid", token.userId}, {"app_id", appId}, {"session_key", "session-" + token.userId}, {"sig", token.text}};
}

std::string StandInPage::Address() const {
    std::string query;
    // Only VK gets its parameters in the address. For the other networks the game can ask with
    // GetAppParameters.
    if (network == "vk")
        for (const auto& [name, value] : FieldsOf(Parameters())) query += (query.empty() ? "?" : "&") + name + "=" + value;
    return StandIns::Setting("networks") + "/site/" + network + query;
}

// ---- The page's script

void StandInPage::Call(const std::string& function, const std::vector<std::string>& arguments) {
    Collector::Report("page", function, {{"network", network}});
    Play(function, arguments);
}

Task<> StandInPage::Play(std::string function, std::vector<std::string> arguments) {
    // The answer comes in a later frame, after Call has returned to the game.
    co_await NextFrame;
    // Missing arguments become empty strings, which makes the indices 0 to 3 valid in all branches
    // below.
    arguments.resize(4);  // a script accepts any number of them

    if (function == "GetAppParameters") {
        Deliver("GetAppParametersCallback", Parameters().dump());
    } else if (function == "GetProfileInfo") {
        const Json user = co_await Api("users.getCurrentUser");
        // OK's profile is wrapped in "data", the others' is sent bare. A failed request is
        // delivered too, as null.
        Deliver("GetProfileInfoCallback", (network == "ok" ? Json{{"data", user}} : user).dump());
    } else if (function == "GetFriendsAppUsers") {
        Deliver("GetFriendsCallback", (co_await Api("page.getFriends")).dump());
    } else if (function == "VKApiCall") {  // VK and OK answer with a text that holds the JSON, Mail with the JSON itself
        Answer(arguments[2], (co_await Api(arguments[0], Parse(arguments[1]))).dump());
    } else if (function == "CallByCallbackAndParams") {
        // The whole object serves as the parameters, including its "method". Data is initialized
        // after call and relies on it.
        const Json call = Parse(arguments[0]), data = co_await Api(call.value("method", ""), call);
        Answer(arguments[1], Json{{"status", data.is_null() ? "error" : "ok"}, {"data", data}}.dump());
    } else if (function == "callByCallbackAndParams") {  // Mail's function; OK's begins with a capital letter
        Answer(arguments[2], co_await Api(arguments[0], Parse(arguments[1])));
    } else if (function == "callMailruByObjectMailruListenerAndCallback") {
        // The name of the event, arguments[2], isn't needed, because the callback receives each step.
        co_await MailDialog(arguments[0], Parse(arguments[1]), arguments[3]);
    } else if (function == "InviteFriend") {
        co_await Invite();
    } else if (function == "Post") {
        const SocialKit::Arguments details = {{"picture", arguments[1]}};
        co_await account.Post(arguments[0], details);
    }
}

Task<Json> StandInPage::Api(std::string method, Json parameters) {
    const auto result = co_await account.Call(method, FieldsOf(parameters));
    co_return result.Succeeded() ? Parse(result.body) : Json();
}

void StandInPage::Answer(const std::string& callbackId, const Json& answer) {
    // The id is read as JSON to restore its type: "7" with the answer {"status": "opened"} is sent
    // as {"id": 7, "object": {"status": "opened"}}. An id that is no JSON becomes null.
    Deliver("callbackHandler", Json{{"id", Parse(callbackId)}, {"object", answer}}.dump());
}

// Each page reports invitations to the game in its own way, and Facebook's not at all.
Task<> StandInPage::Invite() {
    const auto result = co_await account.Invite(StandIns::Text("textVkInvitation"));
    const bool isSent = result.Succeeded();
    // VK hears only of success and gets no details. OK is told of both outcomes, and Mail gets
    // either the reply's data or the status "closed".
    if (network == "vk" && isSent) Deliver("FriendInviteCallback");
    if (network == "ok") Deliver("FriendInviteCallback", Json{{"result", isSent ? "ok" : "cancel"}}.dump());
    if (network == "mail")
        Deliver("FriendInvitationCallback", (isSent ? Json{{"data", Parse(result.body)}} : Json{{"status", "closed"}}).dump());
}

// The two dialogs of Mail: a photo for the album, and a post.
Task<> StandInPage::MailDialog(std::string function, Json parameters, std::string callbackId) {
    // The callback is used twice, first for the opening and then for the outcome.
    Answer(callbackId, {{"status", "opened"}});
    // This outcome stands if the player refuses or the post fails; the branches below replace it
    // only after a success.
    Json end = {{"status", "closed"}};
    if (function == "mailru.common.stream.post") {
        const SocialKit::Arguments details = {{"picture", parameters.value("img_url", "")}};
        if ((co_await account.Post(parameters.value("text", ""), details)).Succeeded()) end = {{"status", "publishSuccess"}};
    } else if ((co_await account.Confirm("standInUploadPhoto")).Succeeded()) {
        const Json photo = co_await Api(function, parameters);
        end = {{"status", "uploadSuccess"}, {"pid", photo.is_object() ? photo.value("pid", "") : ""}};
    }
    Answer(callbackId, end);
}
