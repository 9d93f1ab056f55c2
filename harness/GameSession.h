#pragma once

#include "engine/content/Resources.h"
#include "engine/device/Device.h"
#include "engine/device/Log.h"
#include "engine/device/ServerSettings.h"
#include "engine/input/InputMap.h"
#include "engine/objects/Scenes.h"
#include "engine/platform/Push.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/hangar/pages/HangarController.h"
#include "game/startup/Loading.h"
#include "harness/Await.h"
#include "harness/GameServerProgram.h"
#include "harness/ReadyStore.h"
#include "harness/TemporaryFolder.h"

// A phone whose player hasn't decided yet whether to allow notifications, so it never answers.
struct SlowPush : Push {
    Task<Registration> Register(std::string, std::string) override {
        while (true) co_await NextFrame;
    }
};

// The whole game with its packed content, starting at the first scene.
struct GameSession {
    Log::Record log;

    GameSession() {
        Billing::Install(std::make_unique<ReadyStore>());
        Push::Install(std::make_unique<SlowPush>());
        GUIPager::mutedPages = {"DailyBonus", "LevelUpAward"};  // they open by the real clock, perhaps in the middle of a test
        Device::ContentFolder(std::filesystem::path(PACKED_CONTENT).filename());
        Resources::Open(PACKED_CONTENT "/resources");
        InputMap::Load(*Resources::Read("Input/Controls", "xml"), "Controls.xml");
    }
    ~GameSession() { Frame::DestroyEverything(); }

    static void UseRegions(const std::vector<std::string>& regions, const std::string& address, const std::string& key) {
        const TemporaryFolder own;
        const auto file = own.path / "settings.json";
        Json settings{{"signingKey", key}, {"regions", Json::array()}};
        for (const std::string& region : regions) settings["regions"].push_back({{"region", region}, {"gameServer", address}});
        std::ofstream(file) << settings;
        if (!ServerSettings::Load(file)) throw std::runtime_error("the settings can't be used");
    }
    // Starts the game with this server. Returns false if the hangar doesn't open.
    static bool EnterHangar(const GameServerProgram& server) {
        UseRegions({"Europe"}, server.Address(), server.SigningKey());
        Loading::GotoLoadingScene();
        return Await([] { return HangarController::IsReady() && !BravikSplashScreen::IsShowed(); });
    }
    static std::string Text(const std::string& path) {
        const auto object = HangarController::Instance->object.Child(path);
        return object ? std::string(object->Get<TextMesh>()->text) : "there is no " + path;
    }
    static void Tap(const std::string& name) {
        const auto item = Scenes::Find(name)->Get<ClickableItem>();
        item->click(item);    // the handler that content sets
        item->OnClick(item);  // the handlers that the game's code adds
    }
};
