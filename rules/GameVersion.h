#pragma once

// The number of the game, its rooms and its servers. Players whose games have different ones never meet, and who has an older one than the
// game server is offered the server's.
extern const char* const gameVersion;
