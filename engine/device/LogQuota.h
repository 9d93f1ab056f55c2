#pragma once

namespace Log {
// How much other players may make this program log: a hundred lines a minute, and one that tells how many were left out.
//     static Log::Quota strangers;
//     const Log::Quota::Hold hold(strangers, now);  // what this thread logs while it lives
class Quota {
public:
    class Hold {
    public:
        Hold(Quota& quota, double now);  // the clock may be any that counts seconds
        ~Hold();
        Hold(const Hold&) = delete;
        Hold& operator=(const Hold&) = delete;

    private:
        Quota* outer;  // held before, and again afterwards
    };

    bool Take();  // whether one more line may be written

private:
    double minuteBegan = 0;
    int lines = 0;
};
}
