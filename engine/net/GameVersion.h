#pragma once

// The number of the game, its rooms and its servers. Players whose games have different ones never meet, and who has another than the game
// server is offered the server's. Raise it with each change after which two such games would see different battles: in what devices tell
// or believe each other, in what a vehicle can do, in where something stands on a map.
inline constexpr const char* gameVersion = "2.0";
