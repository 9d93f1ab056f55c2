#include "servers/gameserver/site/Pages.h"

#include <algorithm>

#include "engine/base/Base64.h"
#include "engine/base/UrlCode.h"
#include "engine/net/JournalMarks.h"
#include "servers/gameserver/GameServer.h"
#include "servers/gameserver/Players.h"
#include "servers/gameserver/site/Page.h"

namespace {

struct Place {
    std::string_view path;
    Phrase title;
    void (*show)(Page&);
    void (*take)(Page&);

    bool NeedsPlayer() const { return path.starts_with("/public/profile/"); }
};

const Place places[] = {
    {"/public/profile/", "Profile", ShowStatistics, nullptr},
    {"/public/profile/myClan", "My clan", ShowOwnClan, TakeClanForm},
    {"/public/profile/searchClans", "Clans", ShowClanSearch, TakeClanForm},
    {"/public/profile/contribution", "Contributions", ShowContribution, nullptr},
    {"/public/profile/feedback", "Support", ShowSupport, TakeSupportForm},
    {"/public/resetPassword/", "New password", ShowPasswordReset, TakePasswordReset},
};

const struct Problem {
    Http::Error code;
    Phrase text;
} problems[] = {
    {Http::Error::InternalInvalidParameters, "That didn't work. Please check and try again."},
    {Http::Error::InternalInvalidFeedbackMessage, "A message can have 1 to 300 characters. You can send ten a day."},
    {Http::Error::PlayerNotInClan, "You aren't in a clan."},
    {Http::Error::ClanInvalidName, "A clan's name has 3 to 16 characters."},
    {Http::Error::ClanInvalidSlogan, "A slogan has 60 characters at most."},
    {Http::Error::ClanLowLevelForCreateClan, "Clans open at level 4."},
    {Http::Error::ClanLowLevelForJoinClan, "Clans open at level 4."},
    {Http::Error::ClanIsFull, "The clan is full."},
    {Http::Error::ClanNameAlreadyExists, "Another clan has this name."},
    {Http::Error::ClanCanNotRemoveCommander, "The commander can't be removed."},
    {Http::Error::ClanMemberAlreadyInClan, "You are already in a clan."},
    {Http::Error::ClanMemberIsNotCommander, "Only the commander may do that."},
    {Http::Error::ClanPlayerIsNotInClan, "The player isn't in your clan."},
};

// A browser's request on its way through the server.
struct Visit {
    HttpRequest http;
    const Place* place = nullptr;
    HttpResponse response{404};
};

const Place* PlaceAt(std::string_view path) {
    if (path.starts_with("/public/profile/searchClans/")) path = "/public/profile/searchClans";  // a clan's name follows
    auto found = std::ranges::find(places, path, &Place::path);
    return found == std::end(places) ? nullptr : found;
}

// The posted fields come first, then those of the address, such as the token, because Form::IfGiven takes the last one.
Form FormOf(const HttpRequest& http) {
    std::string fields = http.method == "POST" ? http.body : "";
    for (auto& [name, value] : http.query) fields += "&" + UrlEncoded(name) + "=" + UrlEncoded(value);
    return Form(fields);
}

void BeginPage(Page& page, const Place& shown) {
    const Profile& profile = page.request.profile;
    page.Add(R"(<!DOCTYPE html><html lang="{}"><meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">)"
             R"(<title>{}</title><link rel="stylesheet" href="/public/files/pages.css"><header>)",
             page.language.tag, page.Say(shown.title));
    if (!profile.id) return page.Add("<h1>{}</h1></header><main>", page.Say(shown.title));

    page.Add(
        R"(<span class="level">{}</span><h1>{}</h1><span class="purse"><span class="gold">{}</span><span class="silver">{}</span></span></header><nav>)",
        profile.Level(), profile.nickname, profile.gold, profile.silver);
    for (const Place& place : places)
        if (place.NeedsPlayer())
            page.Add(R"(<a class="{}" href="{}">{}</a>)", &place == &shown ? "here" : "", page.Link(place.path), page.Say(place.title));
    page.Add("</nav><main>");
    for (const Problem& problem : problems)
        if (page.request.form.IfGiven("problem") == std::to_string(int(problem.code)))
            page.Add(R"(<p class="problem">{}</p>)", page.Say(problem.text));
}

HttpResponse Finished(Page& page, int status) {
    if (!page.next.empty()) return {303, "", "", {{"Location", page.next}}};
    page.Add("</main></html>");
    return {status, "text/html; charset=utf-8", page.Html()};
}

HttpResponse Answer(const Context& context, const Visit& visit) {
    const Place& place = *visit.place;
    Form form = FormOf(visit.http);
    Request request{context, form, visit.http.path};
    Page page(request, Language::OfBrowser(visit.http.Header("accept-language")));
    auto write = [&] {
        page.language = request.profile.LanguageOr(page.language);
        BeginPage(page, place);
        (visit.http.method == "POST" && place.take ? place.take : place.show)(page);
    };

    if (!place.NeedsPlayer()) {
        write();
    } else if (int player = FindPlayerByToken(context.database, visit.http.Query("token"))) {
        AsPlayer(request, player, write);
    } else {
        BeginPage(page, place);
        page.Add("<section><p>{}</p></section>", page.Say("This link has expired. Please open the page from the game again."));
        return Finished(page, 403);
    }
    return Finished(page, 200);
}

HttpResponse Screenshot(Database& database, std::string_view name) {
    auto row = database.Run("SELECT base64 FROM screenshots WHERE name = ?", name);
    return row ? HttpResponse{200, "image/jpeg", Base64Decode(row.Text(0)).value()} : HttpResponse{404};
}

// After a refused form, the browser goes back to its page, which says why. Pages that need no player show no such problems.
HttpResponse Failed(GameServer& game, const Visit& visit, std::exception_ptr error) try {
    std::rethrow_exception(error);
} catch (const Refusal& refusal) {
    if (visit.http.method != "POST" || !visit.place || !visit.place->NeedsPlayer()) return {400};
    std::string query = "?token=" + UrlEncoded(visit.http.Query("token")) + "&problem=" + std::to_string(int(refusal.code));
    return {303, "", "", {{"Location", std::string(visit.place->path) + query}}};
} catch (const std::exception& failure) {
    game.log.Tell("pages", std::string(errorMark) + "a page has failed: " + failure.what() + ": " + visit.http.path, game.clock());
    return {500};
}

// The address holds the player's token, so no other site may learn it, and no cache may keep the page.
HttpResponse Guarded(HttpResponse response) {
    response.headers.insert(
        response.headers.end(),
        {{"Referrer-Policy", "no-referrer"},
         {"Cache-Control", "no-store"},
         {"X-Content-Type-Options", "nosniff"},
         {"Content-Security-Policy", "default-src 'none'; style-src 'self'; img-src 'self'; form-action 'self'; frame-ancestors 'none'"}});
    return response;
}

}

void ServePage(GameServer& game, HttpRequest request, HttpReply reply) {
    std::string name = request.path.substr(request.path.rfind('/') + 1);
    if (auto file = siteFiles.find(name); file != siteFiles.end() && request.path == "/public/files/" + name)
        return reply(
            {200, name.ends_with(".css") ? "text/css" : "image/svg+xml", std::string(file->second), {{"Cache-Control", "max-age=3600"}}});

    const Place* place = PlaceAt(request.path);
    auto visit = std::make_shared<Visit>(std::move(request), place);
    auto work = [visit, name](const Context& context) {
        if (visit->place)
            visit->response = Answer(context, *visit);
        else if (visit->http.path == "/public/screenshots/" + name)
            visit->response = Screenshot(context.database, name);
    };
    const auto done = [&game, visit, reply](std::exception_ptr error) {
        reply(Guarded(error ? Failed(game, *visit, error) : std::move(visit->response)));
    };
    const std::string& sender = visit->http.sender;
    // The third argument says whose request it is, so that many of one player or visitor don't hold up the others.
    game.ReadOrChange(work, done, place && place->NeedsPlayer() ? visit->http.Query("token") : "a visitor at " + sender, sender);
}
