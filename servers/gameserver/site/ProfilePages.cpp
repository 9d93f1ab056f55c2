#include "servers/gameserver/Accounts.h"
#include "servers/gameserver/Calendar.h"
#include "servers/gameserver/community/Board.h"
#include "servers/gameserver/site/Page.h"

void ShowStatistics(Page& page) {
    const Request& request = page.request;
    const Profile& profile = request.profile;
    auto line = [&](const char* english, const char* russian, const auto& value) {
        page.Add("<dt>{}</dt><dd>{}</dd>", page.Say(english, russian), value);
    };
    auto place = [&](int week) { return Board(request.database, Board::Of::Players, week).StandingOf(profile.id).place; };

    page.Add("<section><h2>{}</h2><dl>", page.Say("Standing", "Рейтинг"));
    line("Experience", "Опыт", profile.experience);
    line("Place of all time", "Место за всё время", place(Board::allTime));
    line("Place this week", "Место за неделю", place(WeekOf(request.now)));
    line("Days in a row", "Дней подряд", profile.rewards.daysInARow);
    line("Vehicles", "Машин в ангаре", profile.vehicles.size());

    Json totals = profile.Totals();
    auto total = [&](const std::string& key) { return totals.value(key, 0LL) + totals.value(key + "_SACLOS", 0LL); };
    page.Add("</dl></section><section><h2>{}</h2><dl>", page.Say("Battles", "Бои"));
    line("Fought", "Проведено", total("BattlesCount"));
    line("Destroyed", "Уничтожено", total("TotalFrags"));
    line("Lost", "Потеряно", total("TotalDeaths"));
    line("Longest series", "Лучшая серия", total("MaxKillsInARow"));
    line("Shots", "Выстрелов", total("TotalShoots"));
    line("Hits", "Попаданий", total("TotalHits"));
    line("Distance", "Пробег", total("TotalMileage"));

    page.Add("</dl></section><section><h2>{}</h2><dl>", page.Say("Account", "Учётная запись"));
    line("Player number", "Номер игрока", std::to_string(profile.id));
    line("E-mail", "Эл. почта", profile.email.empty() ? page.Say("none", "нет") : profile.email);
    line("Social network", "Социальная сеть", profile.IsLinked() ? profile.services.network : page.Say("none", "нет"));
    page.Add("</dl>");
    if (!profile.email.empty())
        page.Add(R"(<a class="button" href="/public/resetPassword/">{}</a>)", page.Say("New password", "Новый пароль"));
    page.Add("</section>");
}

// The mailed link only shows a button: programs that look into mail follow links.
void ShowPasswordReset(Page& page) {
    const Form& form = page.request.form;
    page.Add("<section>");
    if (form.Has("sent")) {
        page.Add("<p>{}</p>",
                 page.Say("If an account has this address, a link is on its way there. It is good once, for an hour.",
                          "Если такой адрес зарегистрирован, на него отправлена ссылка. Она действует один раз в течение часа."));
    } else if (form.Has("code")) {
        page.Add("<p>{}</p>", page.Say("Your old password will no longer work.", "Старый пароль перестанет действовать."));
        page.AddButton(page.Say("Make a new password", "Создать новый пароль"), "main", "reset");
    } else {
        page.Add(
            R"(<form method="post"><label>{}<input type="email" name="email" maxlength="200" required></label><button class="main">{}</button></form>)",
            page.Say("Your account's e-mail address", "Эл. почта вашей учётной записи"), page.Say("Send me a link", "Прислать ссылку"));
    }
    page.Add("</section>");
}

void TakePasswordReset(Page& page) {
    const Request& request = page.request;
    if (!request.form.Has("code")) {
        MailPasswordLink(request, request.form.Text("email", 200));
        page.next = "/public/resetPassword/?sent=1";
    } else if (std::optional<std::string> password = UsePasswordLink(request, request.form.Text("code", 100))) {
        page.Add(R"(<section><p>{}</p><p class="password">{}</p></section>)",
                 page.Say("This is your new password. Write it down: it isn't shown again.",
                          "Это ваш новый пароль. Запишите его: он больше не будет показан."),
                 *password);
    } else {
        page.Add(R"(<section><p>{}</p><a class="button" href="/public/resetPassword/">{}</a></section>)",
                 page.Say("This link is used up or too old.", "Ссылка уже использована или устарела."),
                 page.Say("Ask for another", "Запросить новую"));
    }
}
