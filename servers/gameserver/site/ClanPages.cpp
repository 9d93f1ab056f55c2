#include <algorithm>

#include "engine/base/LetterCase.h"
#include "engine/base/UrlCode.h"
#include "servers/gameserver/Calendar.h"
#include "servers/gameserver/community/Board.h"
#include "servers/gameserver/community/Cards.h"
#include "servers/gameserver/community/Clan.h"
#include "servers/gameserver/site/Page.h"

static const std::string searchPath = "/public/profile/searchClans", ownClanPath = "/public/profile/myClan";

static Board::Standing StandingOf(const Page& page, int clan, int week) {
    return Board(page.request.database, Board::Of::Clans, week).StandingOf(clan);
}

static void AddBanner(Page& page, const Clan& clan) {
    page.Add(R"(<div class="banner"><img src="/public/files/{}.svg" alt=""><div><h2>{}</h2><p>{}</p></div></div>)", clan.emblem, clan.name,
             clan.slogan);
}

static void AddFacts(Page& page, const Clan& clan) {
    Board::Standing ever = StandingOf(page, clan.id, Board::allTime), week = StandingOf(page, clan.id, WeekOf(page.request.now));
    page.Add("<dl><dt>{}</dt><dd>{}</dd><dt>{}</dt><dd>{}</dd><dt>{}</dt><dd>{}</dd><dt>{}</dt><dd>{} / {}</dd></dl>", page.Say("Place"),
             ever.place, page.Say("Score"), ever.score, page.Say("This week"), week.score, page.Say("Members"), clan.members,
             page.request.catalogue.community.mostClanMembers);
}

// Begins a row of a list.
static void AddPlayer(Page& page, int player, const char* remark) {
    Json card = Cards(page.request).Player(player);
    page.Add(R"(<li><span class="level">{}</span><span class="name">{}<small>{}</small></span>)", LevelOf(card["score"]),
             card["nickName"].get<std::string>(), remark);
}

static void AddMembers(Page& page, const Clan& clan) {
    int reader = page.request.profile.id;
    page.Add("<section><h2>{}</h2><ul>", page.Say("Members"));
    for (auto row =
             page.request.database.Run("SELECT player FROM members WHERE clan = ? ORDER BY player != ?, joined", clan.id, clan.commander);
         row; row.Next()) {
        int member = int(row.Number(0));
        AddPlayer(page, member, member == clan.commander ? page.Say("Commander") : "");
        if (reader == clan.commander && member != reader) page.AddButton(page.Say("Remove"), "danger", "remove", "id", member);
    }
    page.Add("</ul></section>");
}

static void AddApplications(Page& page, const Clan& clan) {
    std::vector<Application> applications = clan.Applications(page.request.database);
    if (applications.empty()) return;
    page.Add("<section><h2>{}</h2><ul>", page.Say("Requests to join"));
    for (const Application& application : applications) {
        AddPlayer(page, application.player, "");
        page.AddButton(page.Say("Yes"), "main", "approve", "id", application.id);
        page.AddButton(page.Say("No"), "danger", "reject", "id", application.id);
    }
    page.Add("</ul></section>");
}

static void AddFounding(Page& page) {
    static_assert(clanLevel == 4, "a phrase names the level");
    page.Add("<section><h2>{}</h2>", page.Say("Start a clan"));
    if (page.request.profile.Level() < clanLevel) return page.Add("<p>{}</p></section>", page.Say("Clans open at level 4."));

    page.Add(R"(<form method="post"><label>{}<input name="name" minlength="3" maxlength="16" required></label>)"
             R"(<label>{}<input name="slogan" maxlength="60"></label><div class="emblems">)",
             page.Say("Name"), page.Say("Slogan"));
    const char* checked = "checked";
    for (auto& [file, content] : siteFiles) {
        if (!file.ends_with(".svg")) continue;
        std::string emblem = file.substr(0, file.size() - 4);
        page.Add(R"(<label><input type="radio" name="emblem" value="{}" {}><img src="/public/files/{}" alt="{}"></label>)", emblem,
                 std::exchange(checked, ""), file, emblem);
    }
    page.Add(R"(</div><button class="main" name="action" value="found">{}</button></form></section>)", page.Say("Start a clan"));
}

static void AddNoClan(Page& page) {
    page.Add(R"(<section><p>{}</p><a class="button" href="{}">{}</a></section>)", page.Say("You aren't in a clan yet."),
             page.Link(searchPath), page.Say("Find a clan"));
    if (page.request.path == ownClanPath) AddFounding(page);  // the page of contributions only leads to the search
}

void ShowOwnClan(Page& page) {
    const Request& request = page.request;
    if (!Clan::Of(request.database, request.profile.id)) return AddNoClan(page);
    Clan clan = OwnClan(request);
    page.Add("<section>");
    AddBanner(page, clan);
    AddFacts(page, clan);
    page.Add("</section>");
    if (clan.commander == request.profile.id) AddApplications(page, clan);
    AddMembers(page, clan);

    const char* outcome = page.Say("Your score stays with the clan.");
    if (clan.commander == request.profile.id) outcome = page.Say("The longest-serving member will be the commander.");
    if (clan.members == 1) outcome = page.Say("You are its last member: the clan will be disbanded.");
    page.Add("<details><summary>{}</summary><p>{}</p>", page.Say("Leave the clan"), outcome);
    page.AddButton(page.Say("Yes, leave"), "danger", "leave");
    page.Add("</details>");
}

static void AddOtherClan(Page& page, const Clan& clan) {
    const Request& request = page.request;
    page.Add("<section>");
    AddBanner(page, clan);
    AddFacts(page, clan);
    if (request.database.Run("SELECT 1 FROM applications WHERE clan = ? AND player = ?", clan.id, request.profile.id))
        page.Add(R"(<p class="good">{}</p>)", page.Say("The commander has your request. Members fight each other only in team battles."));
    else if (!Clan::Of(request.database, request.profile.id))
        page.AddButton(page.Say("Ask to join"), "main", "apply", "id", clan.id);
    page.Add("</section>");
    AddMembers(page, clan);
}

constexpr size_t mostFound = 20;  // clans in a list

// The best of this week and of all time, but those with room first: the very best are full, and stay full after their players have quit.
static std::vector<int> BestClans(const Request& request) {
    constexpr int mostOfBoard = 500;  // that are checked for room
    std::vector<int> clans;
    for (int period : {WeekOf(request.now), Board::allTime})
        for (auto& leader : Board(request.database, Board::Of::Clans, period).Leaders(mostOfBoard))
            if (!std::ranges::count(clans, leader.member)) clans.push_back(leader.member);
    std::ranges::stable_partition(
        clans, [&](int clan) { return Clan::Load(request.database, clan).members < request.catalogue.community.mostClanMembers; });
    clans.resize(std::min(clans.size(), mostFound));
    return clans;
}

// Clans whose names contain the words. Names that begin with them come first.
static std::vector<int> ClansNamedLike(Database& database, std::string_view words) {
    std::vector<int> clans;
    for (auto row = database.Run("SELECT id FROM clans WHERE instr(folded, ?1) ORDER BY instr(folded, ?1), folded LIMIT ?2",
                                 InSmallLetters(words), (long long)mostFound);
         row; row.Next())
        clans.push_back(int(row.Number(0)));
    return clans;
}

void ShowClanSearch(Page& page) {
    const Request& request = page.request;
    std::string words = request.form.Has("q") ? request.form.Typed("q", 10000) : "";  // in bytes
    if (request.path.size() > searchPath.size()) {  // a link to a clan ends in its name; if that is gone, similar ones are listed
        words = request.path.substr(searchPath.size() + 1);
        if (int clan = Clan::Named(request.database, words)) return AddOtherClan(page, Clan::Load(request.database, clan));
    }

    page.Add(R"(<section><form class="search" action="{}"><input type="hidden" name="token" value="{}">)"
             R"(<input name="q" value="{}" maxlength="16" placeholder="{}"><button>{}</button></form><ul>)",
             searchPath, request.form.IfGiven("token"), words, page.Say("A clan's name"), page.Say("Search"));
    std::vector<int> found = words.empty() ? BestClans(request) : ClansNamedLike(request.database, words);
    for (int id : found) {
        Clan clan = Clan::Load(request.database, id);
        page.Add(
            R"(<li><a href="{}"><img src="/public/files/{}.svg" alt=""><span class="name">{}<small>{}{}{} / {}</small></span><b>{}</b></a>)",
            page.Link(searchPath + "/" + UrlEncoded(clan.name)), clan.emblem, clan.name, page.Say("Members"), page.language.colon,
            clan.members, request.catalogue.community.mostClanMembers, StandingOf(page, id, Board::allTime).score);
    }
    page.Add("</ul>");
    if (found.empty()) page.Add("<p>{}</p>", page.Say("No clan was found."));
    page.Add("</section>");
    if (!Clan::Of(request.database, request.profile.id)) AddFounding(page);
}

void ShowContribution(Page& page) {
    const Request& request = page.request;
    if (!Clan::Of(request.database, request.profile.id)) return AddNoClan(page);
    Clan clan = OwnClan(request);
    page.Add("<section>");
    AddBanner(page, clan);
    page.Add("<table><tr><th>{}<th>{}<th>{}", page.Say("Member"), page.Say("Week"), page.Say("In all"));
    for (auto row =
             request.database.Run("SELECT nickname, iif(week = ?, weekScore, 0) AS now, score FROM members JOIN cards USING (player) "
                                  "WHERE clan = ? ORDER BY now DESC, score DESC",
                                  WeekOf(request.now), clan.id);
         row; row.Next())
        page.Add("<tr><td>{}<td>{}<td>{}", row.Text(0), row.Number(1), row.Number(2));
    page.Add("</table><p>{}</p></section>",
             page.Say("All experience that a member earns counts for the clan. The week's award goes to those who fought for it."));
}

void TakeClanForm(Page& page) {
    Request& request = page.request;
    const Form& form = request.form;
    const std::string& action = form.Text("action", 20);
    auto id = [&] { return int(form.Number("id", 1, 2000000000)); };
    page.next = page.Link(ownClanPath);

    if (action == "found") {
        const std::string& emblem = form.Text("emblem", 100);
        if (!siteFiles.contains(emblem + ".svg")) throw Refusal("no such emblem");
        // These limits are in bytes, and generous: FoundClan counts the letters.
        FoundClan(request, form.Typed("name", 1000), form.Typed("slogan", 1000), emblem);
    } else if (action == "apply") {
        ApplyToClan(request, id());
        page.next = page.Link(searchPath + "/" + UrlEncoded(Clan::Load(request.database, id()).name));
    } else if (action == "approve" || action == "reject") {
        DecideApplication(request, id(), action == "approve");
    } else if (action == "remove") {
        RemoveFromClan(request, id());
    } else if (action == "leave") {
        LeaveClan(request);
    } else {
        throw Refusal("no such action");
    }
}
