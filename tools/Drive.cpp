#include "editions/PlayGame.h"
#include "tools/DesignerVerbs.h"

// The game for tools/drive.
int main(int argc, char** argv) {
    return PlayGame(argc, argv, DesignerVerbs());
}
