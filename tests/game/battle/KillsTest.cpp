#include "tests/game/battle/KillTable.h"

namespace {
struct TankKills : KillTable {
    TankKills() : KillTable("Battle_SciFiArena") {}
};
}

TEST_F(TankKills, CountForWhoeverDestroysAnEnemy) {
    Check();
}
