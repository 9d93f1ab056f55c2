#pragma once
#include <optional>
#include <string_view>
#include <vector>

class Database;

// A leaderboard. Higher scores lead; of two equal ones, that of the older member. Each week has boards of its own, so nothing is
// reset at its end.
//
// Counting everybody ahead would take long among a million members. So they are also counted by bands of scores, each about a hundredth
// wide. A place is the sum of the higher bands, plus those ahead in the same band.
class Board {
public:
    enum class Of { Players, Clans };
    static constexpr int allTime = 0;  // instead of a week

    struct Standing {
        int member = 0, place = 0;
        long long score = 0;
    };

    Board(Database& database, Of members, int week, std::string_view country = {});  // without a country: the whole world's

    void Add(int member, long long score);  // to the member's score; a new member is put on the board
    void Remove(int member);
    void CountBands();  // again, after rows were added without Add

    std::optional<long long> ScoreOf(int member) const;
    Standing StandingOf(int member) const;  // a member who isn't on the board comes after its last
    std::vector<Standing> Leaders(int count) const;
    std::vector<Standing> SeenBy(int member) const;  // the leaders, then the member between its neighbours; for member 0 only the leaders

private:
    void Count(long long score, int change);

    Database& database;
    int id;
};
