#pragma once

// Stand-in: a page of the leaderboards.
struct ScoresPage {
    static inline bool IsScrolling = false;  // a finger is on its list
};
