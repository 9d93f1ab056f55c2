#include "editions/PlayGame.h"
#include "game/script/GameScriptVerbs.h"

int main(int argc, char** argv) {
    return PlayGame(argc, argv, GameScriptVerbs());
}
