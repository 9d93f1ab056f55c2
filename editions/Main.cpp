#include "engine/host/Host.h"
#include "game/foundation/GameDataEditions.h"

int main(int argc, char** argv) {
    return Host::Run(argc, argv, {.title = ToString(GameDataEditions::CurrentGame), .start = [] {}});
}
