#include "engine/host/Host.h"
#include "engine/rooms/Rooms.h"
#include "game/foundation/options/GameDataEditions.h"
#include "game/startup/Loading.h"

static void OpenGame() {
    Rooms::Start();
    Loading::GotoLoadingScene();
}

int main(int argc, char** argv) {
    return Host::Run(argc, argv, {.title = ToString(GameDataEditions::CurrentGame), .start = OpenGame});
}
