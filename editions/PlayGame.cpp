#include "editions/PlayGame.h"

#include "engine/device/Device.h"
#include "engine/host/Host.h"
#include "engine/rooms/Rooms.h"
#include "game/foundation/tools/Format.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/link/texts/Localizer.h"
#include "game/link/texts/TextCheck.h"
#include "game/options/GameDataEditions.h"
#include "game/options/Interface.h"
#include "game/shop/lots/OfferCheck.h"
#include "game/startup/Loading.h"
#include "rules/GameVersion.h"
#include "standins/StandIns.h"

static void OpenGame() {
    if (const auto seed = Host::Options().seed) MiscTools::Random().seed(*seed);
    StandIns::Install(Host::Options(), [](const auto& key, const auto& parameters) { return Localizer::GetText(key, parameters); });
    Rooms::Start();
    Loading::GotoLoadingScene();
}

static void CheckGamesContent() {
    CheckTexts();
    CheckOffers(Device::ContentFolder() / "catalogues");
}

int PlayGame(int argc, char** argv, InputScript::Verbs verbs) {
    // CurInterface() names the edition alone. CurrentGame may also hold the app store that the build is for, as in DrovaneAmazon.
    const std::string edition = ToString(GameData::CurInterface());
    if (TellVersion(Lowered(edition).c_str(), argc, argv)) return 0;
    return Host::Run(argc, argv,
                     {.title = edition,
                      .start = OpenGame,
                      .content = Lowered(edition),
                      .scriptVerbs = std::move(verbs),
                      .checkContent = CheckGamesContent});
}
