#include "engine/device/UnexpectedErrors.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hangar/messages/NotificationsManager.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/social/networks/SocialSettings.h"
#include "tests/game/hangar/WholeGame.h"

// A message stays in the profile until it is answered, so each profile that arrives brings it again.
TEST_F(TestServer, AMessagesPictureIsFetchedOnce) {
    GUIPager::mutedPages = {"NotificationWindow"};  // there is no hangar here to show it in
    Log::MayTell({"Notification.DownloadFinished error: 404"});
    const auto manager = SceneObject::Create("Messages")->Add<NotificationsManager>();
    ProfileInfo::notificationsList = {{{"id", 1}, {"imageUri", Http::Manager::CurrentServer() + "/picture"}}};
    for (int profile = 0; profile < 2; ++profile) Dispatcher::Send(EventId::ProfileInfoLoadedFromServer);
    ASSERT_TRUE(Await([&] { return !manager->Notifications().empty(); }));
    Dispatcher::Send(EventId::ProfileInfoLoadedFromServer);
    for (int frame = 0; frame < 10; ++frame) StepFrame(0.01);
    EXPECT_EQ(manager->Notifications().size(), 1);
    EXPECT_EQ(Bodies().size(), 1) << "requests";
}

TEST_F(WholeGame, AGiftWhoseAnswerGotLostIsOfferedAgain) {
    const GameServerProgram server;
    Log::MayTell({"Notification acknowledged erroneously"});  // the server has no such message, so the player's answer is as good as lost
    ASSERT_TRUE(EnterHangar(server));
    const Json messages = {{{"id", 1}, {"buttons", {{{"button", "Acquire"}}}}}};
    const auto isOffered = [] { return GUIPager::ActivePageName() == "NotificationWindow"; };
    ProfileInfo::notificationsList = messages;
    Dispatcher::Send(EventId::ProfileInfoLoadedFromServer);
    ASSERT_TRUE(Await(isOffered));
    Tap("btnMessageAcquire");
    EXPECT_TRUE(ProfileInfo::notificationsList.empty());

    ProfileInfo::notificationsList = messages;   // the next battle's report brings it
    HangarVisit::IsHangarReloadRequired = true;  // a hangar that is loaded again shows no advertisement first
    Loading::GotoLoadingScene();
    EXPECT_TRUE(Await(isOffered));
}
