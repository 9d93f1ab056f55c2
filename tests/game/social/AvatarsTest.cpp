#include "game/gui/avatars/Registry.h"

#include <atomic>

#include "engine/drawing/chip/Image.h"
#include "engine/objects/SceneObject.h"
#include "engine/sprites/BaseSprite.h"
#include "game/spare/SpriteAvatar.h"
#include "tests/game/link/TestServer.h"

using namespace SocialNetworks::Avatars;

namespace {
// A server that has a picture for every user but three: "file" has one on the player's disk, "text" a damaged one, and "gone" none.
struct Avatars : testing::Test {
    httplib::Server server;
    std::thread serving;
    std::atomic<int> downloads = 0;
    Ref<Registry> registry = Registry::Instance();

    Avatars() {
        const std::string address = "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
        server.Get("/billing/vk/avatar/([^/]*)", [address](const httplib::Request& request, httplib::Response& answer) {
            const std::string uid = request.matches[1];
            if (uid == "gone") answer.status = 404;
            answer.set_content(uid == "file" ? "file:///etc/passwd" : address + (uid == "text" ? "/text" : "/picture"), "text/plain");
        });
        server.Get("/text", [](const httplib::Request&, httplib::Response& answer) { answer.set_content("sorry", "image/png"); });
        server.Get("/picture", [this](const httplib::Request&, httplib::Response& answer) {
            ++downloads;
            const auto file = Image::StandIn().Jpeg();
            answer.set_content(reinterpret_cast<const char*>(file.data()), file.size(), "image/jpeg");
        });
        server.set_keep_alive_max_count(1);  // so that it stops without waiting for open connections
        serving = std::thread([this] { server.listen_after_bind(); });
        EXPECT_TRUE(Await([this] { return server.is_running(); }));
        UseServer(address, "key");
    }
    ~Avatars() override {
        Frame::DestroyEverything();
        server.stop();
        serving.join();
    }

    // Returns none for each picture that couldn't be loaded.
    std::vector<Shared<AvatarRecord>> Get(const std::vector<std::string>& uids, SocialPlatform platform = SocialPlatform::Vkontakte) {
        std::vector<Shared<AvatarRecord>> records;
        const auto take = [&](bool success, const Shared<AvatarRecord>& record) { records.push_back(success ? record : nullptr); };
        for (const std::string& uid : uids) registry->GetAvatar(platform, uid, {&*registry, take});
        for (size_t i = 0; i < uids.size(); ++i) EXPECT_TRUE(Await([&] { return records.size() > i; }));
        return records;
    }
};
}

TEST_F(Avatars, APictureIsFetchedOnceAndItsCellIsKeptWhileAnybodyHoldsIt) {
    constexpr int cells = 100;  // in the texture of all pictures
    const std::string oneTooMany = std::to_string(cells);
    auto held = Get({"0", "0"});
    EXPECT_TRUE(held[0] && held[0] == held[1]);
    EXPECT_EQ(downloads, 1);

    std::vector<std::string> others;
    for (int uid = 1; uid < cells; ++uid) others.push_back(std::to_string(uid));
    const auto crowd = Get(others);
    EXPECT_FALSE(Get({oneTooMany})[0]);

    held.clear();
    EXPECT_TRUE(Get({"0"})[0]);
    EXPECT_EQ(downloads, cells) << "until somebody needs its cell, the picture stays there";
    EXPECT_TRUE(Get({oneTooMany})[0]);
}

TEST_F(Avatars, WhatIsNoPictureOnTheWebFails) {
    for (const char* uid : {"file", "text", "gone", "", "../../vk/avatar/1"}) EXPECT_FALSE(Get({uid})[0]) << uid;
    EXPECT_FALSE(Get({"1"}, SocialPlatform::Undefined)[0]);
    EXPECT_EQ(downloads, 0);
}

TEST_F(Avatars, ASpriteShowsTheUserItWasAskedForLast) {
    const auto avatar = SceneObject::Create("Avatar")->Add<SpriteAvatar>();
    avatar->LoadAvatar(SocialPlatform::Vkontakte, "1");
    avatar->LoadAvatar(SocialPlatform::Vkontakte, "gone");
    Get({"1", "gone"});  // waits until both are answered
    EXPECT_FALSE(avatar->object.Get<BaseSprite>());
    avatar->LoadAvatar(SocialPlatform::Vkontakte, "1");  // at once, because it was fetched before
    EXPECT_TRUE(avatar->object.Get<BaseSprite>());
}
