#include "tests/game/battle/KillTable.h"

namespace {
struct HelicopterKills : KillTable {
    HelicopterKills() : KillTable("scnb_mk_1") {}
};
}

TEST_F(HelicopterKills, CountForWhoeverShootsDownAnEnemy) {
    Check();
    EXPECT_TRUE(log.Has(Log::Level::Error, "Attacker 77 not found in all helicopters."));
}
