#include "servers/gameserver/Accounts.h"
#include "servers/gameserver/Calendar.h"
#include "servers/gameserver/community/Board.h"
#include "servers/gameserver/site/Page.h"

void ShowStatistics(Page& page) {
    const Request& request = page.request;
    const Profile& profile = request.profile;
    auto line = [&](Phrase title, const auto& value) { page.Add("<dt>{}</dt><dd>{}</dd>", page.Say(title), value); };
    auto place = [&](int week) { return Board(request.database, Board::Of::Players, week).StandingOf(profile.id).place; };

    page.Add("<section><h2>{}</h2><dl>", page.Say("Standing"));
    line("Experience", profile.experience);
    line("All-time place", place(Board::allTime));
    line("Place this week", place(WeekOf(request.now)));
    line("Days in a row", profile.rewards.daysInARow);
    line("Vehicles", profile.vehicles.size());

    Json totals = profile.Totals();
    // The game counts guided missiles separately.
    auto total = [&](const std::string& key) { return totals.value(key, 0LL) + totals.value(key + "_SACLOS", 0LL); };
    page.Add("</dl></section><section><h2>{}</h2><dl>", page.Say("Battles"));
    line("Fought", total("BattlesCount"));
    line("Destroyed", total("TotalFrags"));
    line("Lost", total("TotalDeaths"));
    line("Longest streak", total("MaxKillsInARow"));
    line("Shots", total("TotalShoots"));
    line("Hits", total("TotalHits"));
    line("Distance", total("TotalMileage"));

    page.Add("</dl></section><section><h2>{}</h2><dl>", page.Say("Account"));
    line("Player number", std::to_string(profile.id));
    line("E-mail", profile.email.empty() ? page.Say("none") : profile.email);
    line("Social network", profile.IsLinked() ? profile.services.network : page.Say("none"));
    page.Add("</dl>");
    if (!profile.email.empty()) page.Add(R"(<a class="button" href="/public/resetPassword/">{}</a>)", page.Say("New password"));
    page.Add("</section>");
}

// A mailed link only shows a button, because programs that scan mail follow links.
void ShowPasswordReset(Page& page) {
    const Form& form = page.request.form;
    page.Add("<section>");
    if (form.Has("sent")) {
        page.Add("<p>{}</p>", page.Say("If an account has this address, a link is on its way there. It works once, within a day."));
    } else if (form.Has("code")) {
        const auto link = FindPasswordLink(page.request, form.Text("code", 100));
        // Several players may have registered an address that belongs to nobody yet. Whoever can read its mail says which of them they are.
        for (const int player : link ? link->askedBy : std::vector<int>()) {
            page.Add("<dl><dt>{}</dt><dd>{}</dd></dl>", page.Say("Player number"), std::to_string(player));
            page.AddButton(page.Say("This is my address"), "main", "reset", "playerId", player);
        }
        // A link that has expired looks the same. Only pressing the button tells.
        if (!link || link->holder) {
            page.Add("<p>{}</p>", page.Say("Your old password will no longer work."));
            page.AddButton(page.Say("Create a new password"), "main", "reset");
        }
    } else {
        page.Add(
            R"(<form method="post"><label>{}<input type="email" name="email" maxlength="200" required></label><button class="main">{}</button></form>)",
            page.Say("Your account's e-mail address"), page.Say("Send me a link"));
    }
    page.Add("</section>");
}

void TakePasswordReset(Page& page) {
    const Request& request = page.request;
    const Form& form = request.form;
    const int player = form.Has("playerId") ? int(form.Number("playerId", 0, 2000000000)) : 0;
    if (!form.Has("code")) {
        MailPasswordLink(request, form.Typed("email", 200), page.language);
        page.next = "/public/resetPassword/?sent=1";
    } else if (std::optional<std::string> password = UsePasswordLink(request, form.Text("code", 100), player)) {
        page.Add(R"(<section><p>{}</p><p class="password">{}</p></section>)",
                 page.Say("This is your new password. Write it down: it isn't shown again."), *password);
    } else {
        page.Add(R"(<section><p>{}</p><a class="button" href="/public/resetPassword/">{}</a></section>)",
                 page.Say("This link has already been used, or has expired."), page.Say("Ask for another"));
    }
}
