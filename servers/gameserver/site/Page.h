#pragma once
#include <concepts>
#include <initializer_list>
#include <map>
#include <string>
#include <string_view>

#include "servers/gameserver/requests/Request.h"
#include "servers/gameserver/wording/Phrase.h"

// The style sheet and the clans' emblems, by their file names. They are built into the program (CMakeLists.txt).
extern const std::map<std::string, std::string_view> siteFiles;

// An HTML page that is being written. Markup comes only from literals in the code; every value is escaped.
class Page {
public:
    Page(Request& request, Language language) : request(request), language(language) {}

    // Each "{}" takes the next value: a text, or a number, whose digits are grouped.
    template <size_t size, class... Values>
    void Add(const char (&markup)[size], const Values&... values) {
        Fill(markup, {TextOf(values)...});
    }

    // A form with a single button, which posts `action` and one value to this page.
    void AddButton(const char* label, const char* style, const char* action, const char* name = "id", int value = 0);

    const char* Say(Phrase phrase) const { return phrase.In(language); }
    std::string Link(std::string_view path) const;  // with the player's token
    const std::string& Html() const { return html; }

    Request& request;
    Language language;
    std::string next;  // where the browser is sent after posting a form; empty: it gets this page

private:
    static std::string TextOf(std::string_view text) { return std::string(text); }
    std::string TextOf(std::integral auto number) const { return Grouped(number); }
    std::string Grouped(long long number) const;
    void Fill(std::string_view markup, std::initializer_list<std::string> values);

    std::string html;
};

// Each page has a function that shows it. If it posts forms, another function handles them.

// ProfilePages.cpp
void ShowStatistics(Page&);
void ShowPasswordReset(Page&);
void TakePasswordReset(Page&);

// ClanPages.cpp
void ShowOwnClan(Page&);
void ShowClanSearch(Page&);
void ShowContribution(Page&);
void TakeClanForm(Page&);

// SupportPage.cpp
void ShowSupport(Page&);
void TakeSupportForm(Page&);
