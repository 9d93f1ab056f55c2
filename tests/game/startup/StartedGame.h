#pragma once

#include <filesystem>

#include "engine/content/Resources.h"
#include "engine/data/Templates.h"
#include "engine/input/InputMap.h"
#include "engine/objects/Scenes.h"
#include "game/foundation/options/GameData.h"
#include "game/foundation/options/Interface.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/texts/Localizer.h"
#include "tests/WatchedLog.h"
#include "tests/game/battle/BattleFrames.h"

// The game as its loading scene leaves it: with bundles, texts, the splash screen, messages and who counts what players do, and with a map
// that is still empty. A fixture derives from it before all else, so that the log hears it begin and end.
struct StartedGame {
    WatchedLog log;

    StartedGame() {
        Resources::Open(PACKED_CONTENT "/resources");
        InputMap::Load(Resources::Read("Input/Controls", "xml").value(), "Controls");

        using ContentBundles::ContentBundleManager;
        ContentBundleManager::SetSourceContentBundleDirectory(std::filesystem::absolute(PACKED_CONTENT));
        const auto listed = ContentBundleManager::Initialize();
        while (listed.Running()) BattleFrame();
        const auto texts = SceneObject::Create("Texts");
        texts->KeepAcrossScenes();
        texts->Add<Localizer>();
        while (!Localizer::Loaded()) BattleFrame();

        const std::string common = ToString(GameData::CurInterface()) + "/GuiPrefabs/Common/", edition = GameData::InterfaceShortName();
        const auto splash = Templates::Load(common + "Splash" + edition)->Copy();
        Templates::Load(common + "MessageBox" + edition)->Copy(splash);
        Templates::Load("Common/GAv4_custom")->Copy();
        Scenes::Replace("Battle_SciFiArena", [] {});
        BattleFrame();
    }
};
