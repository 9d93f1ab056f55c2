#include <algorithm>

#include "servers/gameserver/Calendar.h"
#include "servers/gameserver/Players.h"
#include "servers/gameserver/community/Board.h"
#include "servers/gameserver/community/Cards.h"
#include "servers/gameserver/community/Clan.h"
#include "servers/gameserver/community/Countries.h"
#include "servers/gameserver/requests/Handlers.h"

// A player's score is the experience that the server has paid; the score that the game posts is ignored. A country's board has the players
// whose devices have named it. All players of a server are in its one region and city, so those boards are the world's under another name.

void EarnExperience(Request& request, Amount experience) {
    Profile& profile = request.profile;
    Database& database = request.database;
    experience = std::min(experience, mostOwned - profile.experience);
    if (experience <= 0) return;
    profile.experience += experience;

    // Winners of a past week who come later get their places from the rows of the others. Rows of players who won nothing can go.
    const std::string& country = profile.services.country;
    if (int lost = std::exchange(profile.rewards.lostWeek, 0))
        for (auto& area : {std::string(), country}) Board(database, Board::Of::Players, lost, area).Remove(profile.id);

    int week = profile.rewards.scoredWeek = WeekOf(request.now), clan = Clan::Of(database, profile.id);
    for (int period : {Board::allTime, week}) {
        Board world(database, Board::Of::Players, period), own(database, Board::Of::Players, period, country);
        world.Add(profile.id, experience);
        if (country.empty()) continue;
        const bool isNewThere = !own.ScoreOf(profile.id);  // the player's device may have named the country only now
        own.Add(profile.id, isNewThere ? *world.ScoreOf(profile.id) : experience);
    }
    if (!clan) return;
    profile.rewards.scoredForClan = clan;
    for (int period : {Board::allTime, week}) Board(database, Board::Of::Clans, period).Add(clan, experience);
    database.Run("UPDATE members SET score = score + ?1, weekScore = iif(week = ?2, weekScore, 0) + ?1, week = ?2 WHERE player = ?3",
                 experience, week, profile.id);
}

// 0 for anybody behind the ten who win something.
static int WinningPlace(const Board& board, int member) {
    std::vector<Board::Standing> winners = board.Leaders(10);
    auto found = std::ranges::find(winners, member, &Board::Standing::member);
    return found == winners.end() ? 0 : found->place;
}

static void Award(Request& request, int week, const std::string& area, const std::string& areaName, int place) {
    auto awards = request.catalogue.prizes.weekAwards.find(area);
    size_t row = size_t(std::min(place, 4));  // places 4 to 10 win the same
    if (!place || awards == request.catalogue.prizes.weekAwards.end() || row > awards->second.size()) return;
    const Price& price = awards->second[row - 1];
    Profile& profile = request.profile;
    profile.Receive(price);
    profile.rewards.wonAwards.push_back({week, area, areaName, place, price.gold, price.amount});
    profile.TellGameWithNextSave();
}

// A week's boards don't change once it is over, so players can get their awards whenever they come next.
void SettleWeek(Request& request) {
    RewardState& rewards = request.profile.rewards;
    if (!rewards.scoredWeek || rewards.scoredWeek >= WeekOf(request.now)) return;
    int week = std::exchange(rewards.scoredWeek, 0), clan = std::exchange(rewards.scoredForClan, 0);
    size_t wonBefore = rewards.wonAwards.size();

    Board players(request.database, Board::Of::Players, week);
    int place = WinningPlace(players, request.profile.id);
    Award(request, week, "world", "", place);

    const Area country = CountryOf(request.profile, request.settings);
    int placeAtHome = WinningPlace(Board(request.database, Board::Of::Players, week, request.profile.services.country), request.profile.id);
    if (country.IsKnown()) Award(request, week, country.key, country.name, placeAtHome);
    const Area& region = request.settings.region;
    if (region.IsKnown()) Award(request, week, region.key, region.name, place);
    Award(request, week, "clans", "", WinningPlace(Board(request.database, Board::Of::Clans, week), clan));

    if (!place && !placeAtHome) rewards.lostWeek = week;
    if (rewards.wonAwards.size() > wonBefore) StoreProfile(request.database, request.profile);  // AsPlayer only stores later changes
}

// Unique among all awards, even those of other players, because a game may change its player.
static std::string IdOf(const WonAward& award, const Profile& profile) {
    return award.area + std::to_string(award.week) + "/" + std::to_string(profile.id);
}

Json WonAwardsForGame(const Profile& profile) {
    Json areas = Json::object();
    for (const WonAward& award : profile.rewards.wonAwards)
        areas[award.area].push_back({{"id", IdOf(award, profile)},
                                     {"place", award.place},
                                     {"name", award.areaName},
                                     {"price", PriceForGame({award.gold, award.amount})}});
    return areas;
}

void ForgetSeenAwards(Profile& profile, const Json& seen) {
    std::erase_if(profile.rewards.wonAwards,
                  [&](const WonAward& award) { return std::ranges::count(seen, Json(IdOf(award, profile))) > 0; });
}

Json TellTournament(Request& request) {
    return {{"endTime", EndOfWeek(request.now)}};
}

static Json PlayersOn(const Board& board, const Request& request, Cards& cards) {
    Json players = Json::array();
    for (auto [player, place, score] : board.SeenBy(request.profile.id)) {
        players.push_back(cards.Row(player, place));
        players.back()["score"] = score;
    }
    return players;
}

static Json BoardsOfPeriod(const Request& request, Cards& cards, int week) {
    Database& database = request.database;
    const Json world = PlayersOn({database, Board::Of::Players, week}, request, cards);
    Json clans = Json::array();
    for (auto [clan, place, score] : Board(database, Board::Of::Clans, week).SeenBy(Clan::Of(database, request.profile.id))) {
        clans.push_back(cards.Clan(clan));
        clans.back()["score"] = ScoreForGame(score);
        clans.back()["place"] = place;
    }

    Json areas;
    areas["world"]["leaderBoard"] = world;
    for (const Area* area : request.settings.Areas()) {
        Json& board = areas[area->key] = {{"name", area->name}, {"code", area->code}};
        board["leaderBoard"] = area->IsKnown() ? world : Json::array();
    }
    if (const std::string& own = request.profile.services.country; !own.empty()) {
        const Area country = CountryOf(request.profile, request.settings);
        areas[country.key] = {{"name", country.name}, {"code", country.code}};
        areas[country.key]["leaderBoard"] = PlayersOn({database, Board::Of::Players, week, own}, request, cards);
    }
    areas["clans"]["leaderBoard"] = std::move(clans);
    return areas;
}

Json TellLeaderboards(Request& request) {
    Cards cards(request);
    Json answer;
    Json& periods = answer["stats"] = {{"allTime", nullptr}, {"week", nullptr}};
    periods["allTime"] = BoardsOfPeriod(request, cards, Board::allTime);
    periods["week"] = BoardsOfPeriod(request, cards, WeekOf(request.now));
    return answer;
}

Json ClanForGame(const Request& request) {
    int clan = Clan::Of(request.database, request.profile.id);
    if (!clan) return Json::object();
    Json card = Cards(request).Clan(clan);
    card["place"] = Board(request.database, Board::Of::Clans, Board::allTime).StandingOf(clan).place;
    return card;
}
