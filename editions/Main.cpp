#include "editions/PlayGame.h"
#include "game/startup/GameScriptVerbs.h"

int main(int argc, char** argv) {
    return PlayGame(argc, argv, GameScriptVerbs());
}
