#pragma once

#include <filesystem>

#include "engine/content/Resources.h"
#include "engine/data/Templates.h"
#include "engine/device/Device.h"
#include "engine/device/Log.h"
#include "engine/input/InputMap.h"
#include "engine/objects/Scenes.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameDataEditions.h"
#include "game/options/Interface.h"
#include "harness/BattleFrames.h"

// The game as its loading scene leaves it: with bundles, texts, the splash screen and its advice, the message box and analytics. Without
// them a battle logs errors. The map is still empty.
struct StartedGame {
    Log::Record log;

    StartedGame() {
        Resources::Open(PACKED_CONTENT "/resources");
        InputMap::Load(Resources::Read("Input/Controls", "xml").value(), "Controls");

        using ContentBundles::ContentBundleManager;
        Device::ContentFolder(std::filesystem::path(PACKED_CONTENT).filename());
        ContentBundleManager::SetSourceContentBundleDirectory(Device::ContentFolder());
        const auto listed = ContentBundleManager::Initialize();
        while (listed.Running()) BattleFrame();
        const auto texts = SceneObject::Create("Texts");
        texts->KeepAcrossScenes();
        texts->Add<Localizer>();
        while (!Localizer::Loaded()) BattleFrame();

        const std::string common = ToString(GameData::CurInterface()) + "/GuiPrefabs/Common/", edition = GameData::InterfaceShortName();
        // The splash screen, with the message box below it, and analytics keep themselves across scenes.
        const auto splash = Templates::Load(common + "Splash" + edition)->Copy();
        Templates::Load(common + "MessageBox" + edition)->Copy(splash);
        Templates::Load("Common/GAv4_custom")->Copy();
        const auto advices = ContentBundleManager::LoadTemplateAsync(HelpTools::GameBundle("other"), "Advices");
        while (advices.Running()) BattleFrame();
        advices.Result()->Copy()->KeepAcrossScenes();
        Scenes::Replace("Battle_SciFiArena", /*build=*/[] {});
        BattleFrame();
    }
};
