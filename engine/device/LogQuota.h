#pragma once

namespace Log {
// Limits how much other players can make this program log: a hundred lines a minute, then one line that says how many were left out.
//     static Log::Quota strangers;
//     const Log::Quota::Hold hold(strangers, now);  // counts what this thread logs while it exists
class Quota {
public:
    class Hold {
    public:
        Hold(Quota& quota, double now);  // seconds, from any clock
        ~Hold();
        Hold(const Hold&) = delete;
        Hold& operator=(const Hold&) = delete;

    private:
        Quota* outer;  // the one to restore afterwards
    };

    bool Take();  // counts a line; false if it is over the limit

private:
    double minuteBegan = 0;
    int lines = 0;
};
}
