#include "servers/gameserver/community/Board.h"

#include <algorithm>
#include <bit>
#include <cassert>
#include <map>

#include "servers/gameserver/community/Countries.h"
#include "servers/gameserver/storage/Database.h"

// The table holds negated scores. So a board is in ascending order of (negated, member), which one index serves in both directions.

// A band holds the scores that have the same seven highest bits. Higher scores have higher bands: each further bit begins 64 new ones.
static int LowBits(long long score) {
    return std::max(0, int(std::bit_width((unsigned long long)score)) - 7);
}

static int BandOf(long long score) {
    return LowBits(score) * 64 + int(score >> LowBits(score));
}

static long long TopOfBand(long long score) {
    return score | ((1LL << LowBits(score)) - 1);
}

// The number of a board begins with that of its country. Weeks never reach bit 20.
Board::Board(Database& database, Of members, int week, std::string_view country)
    : database(database), id(week * 2 + int(members) + (NumberOfCountry(country) << 20)) {}

void Board::Count(long long score, int change) {
    database.Run("INSERT INTO bands (board, band, members) VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET members = members + ?3", id,
                 BandOf(score), change);
}

void Board::Add(int member, long long score) {
    assert(member > 0 && score >= 0);
    std::optional<long long> before = ScoreOf(member);
    if (before) Count(*before, -1);
    score += before.value_or(0);
    database.Run("INSERT OR REPLACE INTO scores (board, member, negated) VALUES (?, ?, ?)", id, member, -score);
    Count(score, 1);
}

void Board::Remove(int member) {
    if (std::optional<long long> score = ScoreOf(member)) Count(*score, -1);
    database.Run("DELETE FROM scores WHERE board = ? AND member = ?", id, member);
}

void Board::CountBands() {
    std::map<int, int> bands;
    for (auto row = database.Run("SELECT -negated FROM scores WHERE board = ?", id); row; row.Next()) bands[BandOf(row.Number(0))]++;
    database.Run("DELETE FROM bands WHERE board = ?", id);
    for (auto [band, members] : bands) database.Run("INSERT INTO bands (board, band, members) VALUES (?, ?, ?)", id, band, members);
}

std::optional<long long> Board::ScoreOf(int member) const {
    auto row = database.Run("SELECT -negated FROM scores WHERE board = ? AND member = ?", id, member);
    return row ? std::optional(row.Number(0)) : std::nullopt;
}

Board::Standing Board::StandingOf(int member) const {
    std::optional<long long> score = ScoreOf(member);
    long long ahead =
        database.Run("SELECT sum(members) FROM bands WHERE board = ? AND band > ?", id, score ? BandOf(*score) : -1).Number(0);
    if (score) {
        ahead +=
            database.Run("SELECT count(*) FROM scores WHERE board = ? AND negated >= ? AND negated < ?", id, -TopOfBand(*score), -*score)
                .Number(0);
        // The table's own order would work, too, but would read all older members, not only those with the same score.
        ahead += database
                     .Run("SELECT count(*) FROM scores INDEXED BY scores_in_order WHERE board = ? AND negated = ? AND member < ?", id,
                          -*score, member)
                     .Number(0);
    }
    return {member, int(ahead) + 1, score.value_or(0)};
}

std::vector<Board::Standing> Board::Leaders(int count) const {
    std::vector<Standing> leaders;
    for (auto row = database.Run("SELECT member, -negated FROM scores WHERE board = ? ORDER BY negated, member LIMIT ?", id, count); row;
         row.Next())
        leaders.push_back({int(row.Number(0)), int(leaders.size()) + 1, row.Number(1)});
    return leaders;
}

std::vector<Board::Standing> Board::SeenBy(int member) const {
    constexpr int leaders = 20, neighbours = 3;
    std::vector<Standing> seen = Leaders(leaders);
    if (!member) return seen;

    // 1. The member, and those next to it in both directions.
    Standing own = StandingOf(member);
    seen.push_back(own);
    auto walk = [&](int step, const char* sql) {
        int place = own.place;
        for (auto row = database.Run(sql, id, -own.score, member, neighbours); row; row.Next())
            seen.push_back({int(row.Number(0)), place += step, row.Number(1)});
    };
    if (ScoreOf(member)) {
        walk(-1,
             "SELECT member, -negated FROM scores WHERE board = ? AND (negated, member) < (?, ?) ORDER BY negated DESC, member DESC LIMIT "
             "?");
        walk(1, "SELECT member, -negated FROM scores WHERE board = ? AND (negated, member) > (?, ?) ORDER BY negated, member LIMIT ?");
    }

    // 2. Some of them may be leaders, too.
    std::ranges::sort(seen, {}, &Standing::place);
    seen.erase(std::ranges::unique(seen, {}, &Standing::place).begin(), seen.end());
    return seen;
}
