#pragma once

class RealtimeClient;

// The game's one connection to the battle service.
RealtimeClient& Realtime();
