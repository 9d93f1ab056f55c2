#include <future>

#include "servers/gameserver/Refusal.h"
#include "servers/gameserver/site/Pages.h"
#include "tests/fuzz/Fuzzing.h"
#include "tests/gameserver/GameServerTest.h"

namespace {
// An input is a path and its fields, as in requests.txt. Anything else is sent as it is. Even damaged inputs are signed and have a player's
// token, like those of a changed game. The server may refuse them, but not fail.
class Requests {
public:
    void Send(const std::string& input) {
        constexpr int requestsOfAServer = 2000, requestsOfABattle = 100;
        if (input.find("slow") != input.npos) return;  // a receipt of this name is never answered
        if (count % requestsOfAServer == 0) BeginAnew(count / requestsOfAServer % 2);
        if (count++ % requestsOfABattle == 0) battle = game->StartBattle().value("battleId", 1);
        now += 20;

        const Json request = Json::parse(input, nullptr, false);
        const bool isList = request.is_array() && request.size() == 2 && request[0].is_string() && request[1].is_object();
        const std::string path = isList ? request[0].get<std::string>() : "/player/save";
        game->body = (isList ? Encoded(FieldsOf(request[1])) : input) + "&" + Encoded({{"token", game->token}});
        if (path.starts_with("/public/") ? PageStatus(path, count % 2 ? "POST" : "GET", *game) >= 500 : IsServerError(path))
            throw std::logic_error("the server has failed");
    }
    std::string UploadAddress() const { return verifier.Address() + "/upload"; }

private:
    // The player is number 1. Either they command a clan that 2 is in and 3 wants to join, or 2 commands it, and the player is in no clan
    // but answers players' messages as an administrator.
    void BeginAnew(bool isCommander) {
        server.reset();
        const auto data = ScratchFolder() / "data";
        remove_all(data);
        create_directory(data);
        copy(ScratchFolder() / "services.json", data);
        WriteSecretFile(data / "settings.json", Json{{"signingKey", "key"}, {"administrators", {isCommander ? 2 : 1}}}.dump());
        server.emplace(data, content).clock = [this] { return now; };

        TestGame second(*server), third(*server);
        game.emplace(*server).Start();
        second.Start();
        third.Start();
        TestGame& commander = isCommander ? *game : second;
        commander.body = "action=found&name=Bears&slogan=&emblem=clan_star";
        PageStatus("/public/profile/myClan", "POST", commander);
        for (TestGame* applicant : {&third, &second}) applicant->Post("/player/addClanRequest", {{"clanId", "1"}});
        if (isCommander && commander.Post("/player/approveClanRequest", {{"requestId", "2"}}).at("status") != 1)
            throw std::logic_error("there is no clan");
        second.Post("/player/feedback", {{"message", "Help"}, {"email", "b@c.example"}});
    }

    Fields FieldsOf(const Json& given) const {
        Fields fields;
        for (const auto& [name, value] : given.items())
            for (const Json& one : name.ends_with("[]") ? value : Json::array({value}))
                fields.emplace_back(name, one.is_string() ? one.get<std::string>() : one.dump());
        fields.emplace_back("battleId", std::to_string(battle));
        return fields;
    }

    bool IsServerError(const std::string& path) {
        const std::string answer = server->Answer(path, Digest({server->TheSettings().signingKey, game->body}), game->body).value().body;
        const bool isRelayed = path.starts_with("/upload/") && game->body.find(Encoded({{"uploadUrl", verifier.Address()}})) != answer.npos;
        if (isRelayed) return false;  // this error may also mean that the host hasn't taken the picture
        return answer.starts_with(R"({"status":0)") && ParseJson(answer).at("error") == int(Http::Error::InternalServerError);
    }

    int PageStatus(const std::string& path, const char* method, const TestGame& player) {
        const auto status = std::make_shared<std::promise<int>>();
        ServePage(*server, {method, path, {{"token", player.token}}, {}, player.body},
                  [status](const HttpResponse& page) { status->set_value(page.status); });
        return status->get_future().get();
    }

    // With this content, players can afford things and may do everything.
    static std::filesystem::path RichContent() {
        const auto content = ScratchFolder() / "content";
        std::filesystem::copy("tests/gameserver/content", content, std::filesystem::copy_options::recursive);
        Json rules = Json::parse(ReadFile(content / "catalogues/rules.json"), nullptr, true, true);
        rules["newPlayer"].update({{"gold", 100000}, {"silver", 10000000}, {"experience", 20000}});
        std::ofstream(content / "catalogues/rules.json") << rules;
        Json community = Json::parse(ReadFile(content / "catalogues/community.json"));
        community["mostClanMembers"] = 3;  // so that requests meet a full clan, too
        std::ofstream(content / "catalogues/community.json") << community;
        return content;
    }

    FakeVerifier verifier{ScratchFolder()};
    double now = 1800000000;
    const std::filesystem::path content = RichContent();
    std::optional<GameServer> server;
    std::optional<TestGame> game;
    int count = 0, battle = 0;
};

Reader GameServerRequests() {
    ScratchFolder();  // made first, so that it outlives the server
    static Requests requests;
    Reader reader{.read = [](const std::string& input) { requests.Send(input); }, .form = Damage::Form::Text};
    std::ifstream lines("tests/fuzz/requests.txt");
    for (std::string line; std::getline(lines, line);) reader.examples.push_back(Json::parse(line).dump());
    reader.examples.push_back(Json::array({"/upload/ok/wall", {{"uploadUrl", requests.UploadAddress()}, {"image", "/9j/4AAQ"}}}).dump());
    return reader;
}
}

const std::map<std::string, Reader (*)()> readers = {{"requests", GameServerRequests}};
