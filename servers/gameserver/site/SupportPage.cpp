#include "servers/gameserver/Text.h"
#include "servers/gameserver/requests/Handlers.h"
#include "servers/gameserver/site/Page.h"

// A player writes to the support and reads its replies. Moderators also see the chat's complaints here, and administrators reply.

constexpr size_t messageBytes = 10000;  // room for the longest message in any script

static void AddConversation(Page& page) {
    const Request& request = page.request;
    page.Add(
        R"(<section><h2>{}</h2><form method="post"><label>{}<textarea name="message" rows="4" maxlength="300" required></textarea></label>)"
        R"(<button class="main" name="action" value="write">{}</button></form></section>)",
        page.Say("Write to us"), page.Say("Your message"), page.Say("Send"));

    int unread = request.profile.services.unreadReplies;
    if (unread) page.AddButton(page.Say("Mark as read"), "", "read");
    for (auto row =
             request.database.Run("SELECT isReply, text FROM support WHERE player = ? ORDER BY id DESC LIMIT 30", request.profile.id);
         row; row.Next()) {
        bool isReply = row.Number(0);
        page.Add(R"(<p class="message {}"><small>{}</small>{}</p>)",
                 !isReply       ? "own"
                 : unread-- > 0 ? "unread"
                                : "",
                 isReply ? page.Say("Support") : page.Say("You"), row.Text(1));
    }
}

// This week's complaints come first, so that older ones that nobody has dealt with don't hide them. SQLite takes `text` from the newest
// complaint, because the only max() selects that row.
static void AddComplaints(Page& page) {
    page.Add("<section><h2>{}</h2><ul>", page.Say("Complaints about the chat"));
    for (auto row = page.request.database.Run(
             "SELECT about, nickname, count(*), text, max(time) AS newest FROM complaints JOIN cards ON cards.player = about "
             "GROUP BY about ORDER BY newest > ? DESC, count(*) DESC LIMIT 30",
             (long long)page.request.now - 7 * 86400);
         row; row.Next()) {
        page.Add(R"(<li><span class="name">{} ({})<small>{}</small></span>)", row.Text(1), row.Number(2), row.Text(3));
        page.AddButton(page.Say("Ban"), "danger", "ban", "playerId", int(row.Number(0)));
        page.AddButton(page.Say("Dismiss"), "", "drop", "playerId", int(row.Number(0)));
    }
    page.Add("</ul></section>");
}

// This week's messages come first, so that older ones without a reply don't hide them. Among these, the players who have played most come
// first, so that hundreds of new players don't hide the others.
static void AddUnanswered(Page& page) {
    page.Add("<section><h2>{}</h2>", page.Say("Waiting for a reply"));
    for (auto row = page.request.database.Run(
             "SELECT player, nickname, email, text FROM support AS asked JOIN cards USING (player) WHERE NOT isReply AND NOT EXISTS "
             "(SELECT 1 FROM support WHERE player = asked.player AND isReply AND id > asked.id) "
             "ORDER BY time > ? DESC, experience DESC, id LIMIT 300",
             (long long)page.request.now - 7 * 86400);
         row; row.Next())
        page.Add(
            R"(<p class="message"><small>{} {}</small>{}</p><form class="search" method="post"><input type="hidden" name="playerId" value="{}">)"
            R"(<input name="message" maxlength="1000" required><button name="action" value="reply">{}</button></form>)",
            row.Text(1), row.Text(2), row.Text(3), std::to_string(row.Number(0)), page.Say("Reply"));
    page.Add("</section>");
}

void ShowSupport(Page& page) {
    Privilege privilege = page.request.settings.PrivilegeOf(page.request.profile.id);
    if (privilege >= Privilege::Moderator) AddComplaints(page);
    if (privilege >= Privilege::Administrator) AddUnanswered(page);
    AddConversation(page);
}

// The game shows the number at its button for this page.
static void SetUnread(Profile& profile, int replies) {
    profile.services.unreadReplies = replies;
    profile.TellGameWithNextSave();
}

static void Reply(Request& request) {
    int player = int(request.form.Number("playerId", 1, 2000000000));
    const std::string& text = request.form.Text("message", messageBytes);
    if (!IsMessage(text, 1000) || !request.database.Run("SELECT 1 FROM cards WHERE player = ?", player)) throw Refusal("a bad reply");
    request.database.Run("INSERT INTO support (player, isReply, text, email, time) VALUES (?, 1, ?, '', ?)", player, text,
                         (long long)request.now);
    ChangeProfile(request, player, [](Profile& profile) { SetUnread(profile, profile.services.unreadReplies + 1); });
}

void TakeSupportForm(Page& page) {
    Request& request = page.request;
    const std::string& action = request.form.Text("action", 20);
    Privilege privilege = request.settings.PrivilegeOf(request.profile.id);
    page.next = page.Link(request.path);

    if (action == "write" || action == "read") {
        if (action == "write") WriteToSupport(request, request.form.Text("message", messageBytes), request.profile.email);
        SetUnread(request.profile, 0);  // a player who writes has read the replies, too
    } else if ((action == "ban" || action == "drop") && privilege >= Privilege::Moderator) {
        if (action == "ban") BanFromChat(request);
        request.database.Run("DELETE FROM complaints WHERE about = ?", OtherPlayer(request));
    } else if (action == "reply" && privilege >= Privilege::Administrator) {
        Reply(request);
    } else {
        throw Refusal("no such action for this player");
    }
}
