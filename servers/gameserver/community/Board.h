#pragma once
#include <optional>
#include <string_view>
#include <vector>

class Database;

// A leaderboard. Higher scores lead; of two equal ones the older member's. Each week has boards of its own, so nothing is reset at its end.
//
// Counting all who are ahead would take long among a million. So the members are also counted by bands of scores, each about a
// hundredth wide: a place is the sum of the higher bands, and of those ahead in one's own.
class Board {
public:
    enum class Of { Players, Clans };
    static constexpr int allTime = 0;  // in place of a week

    struct Standing {
        int member = 0, place = 0;
        long long score = 0;
    };

    Board(Database& database, Of members, int week, std::string_view country = {});  // without a country: the whole world's

    void Add(int member, long long score);  // to what the member has; puts a new one on the board
    void Remove(int member);
    void CountBands();  // anew, after rows have come into the table otherwise than by Add

    std::optional<long long> ScoreOf(int member) const;
    Standing StandingOf(int member) const;  // who isn't on the board stands behind its last
    std::vector<Standing> Leaders(int count) const;
    std::vector<Standing> SeenBy(int member) const;  // the leaders, then the member between its neighbours; for member 0 the leaders alone

private:
    void Count(long long score, int change);

    Database& database;
    int id;
};
