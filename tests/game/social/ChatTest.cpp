#include "engine/input/RawInput.h"
#include "engine/widgets/ScrollableArea.h"
#include "engine/widgets/TextInput.h"
#include "game/gui/windows/MessageBox.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/GameDataClock.h"
#include "game/social/chat/ChatController.h"
#include "game/social/chat/ChatItemMessage.h"
#include "game/social/chat/ChatItemRequestToJoinClan.h"
#include "game/social/chat/ChatManager.h"
#include "game/social/chat/ChatPage.h"
#include "harness/ChatAnswers.h"
#include "tests/game/hangar/WholeGame.h"

namespace {
struct OpenChat : WholeGame {
    GameServerProgram server;
    Ref<ChatController> chat;

    void SetUp() override {
        ASSERT_TRUE(EnterHangar(server));
        chat = ChatManager::Instance->chatController;
        ChatManager::Instance->OnChatButtonClicked();
        ASSERT_TRUE(Await([&] { return bool(chat->currentChatPage); }));
    }
    void Receive(const Json& answer, Tanks::Models::ChatRoom askedFor = Tanks::Models::ChatRoom::Unspecified) {
        chat->ChatDataReceived(JsonPrefs(answer), askedFor);
        for (int frame = 0; frame < 30; ++frame) StepFrame(0.001);  // until all rows have their places
    }
    std::vector<Ref<ChatItem>> FromTheTop() const {
        auto items = chat->currentChatPage->object.GetBelow<ChatItem>(HiddenToo);
        std::ranges::sort(items, std::greater(), [](const auto& item) { return item->object.pose.position.y; });
        return items;
    }
};

TEST_F(OpenChat, KeepsTheNewestHundredOnceEachHoweverAnswersOverlap) {
    Receive(ChatAnswer(1, 60));  // the messages 1 to 60
    Receive(ChatAnswer(40, 70));
    Receive(ChatAnswer(1, 60));
    EXPECT_EQ(FromTheTop().size(), 70u);

    Receive(ChatAnswer(71, 130));
    const auto items = FromTheTop();
    ASSERT_EQ(items.size(), 100u);
    EXPECT_EQ(*items.front()->nameLabel->text, "Player 130");
    EXPECT_EQ(*items.back()->nameLabel->text, "Player 31");
}

TEST_F(OpenChat, AReaderKeepsTheirPlaceWhileMessagesArriveAndOldOnesGo) {
    Receive(ChatAnswer(1, 99));
    chat->scrollArea->Value(0.5f);
    const auto read = FromTheTop()[50];
    const float height = read->object.Position().y;
    Receive(ChatAnswer(100, 104, std::string(150, 'W')));
    EXPECT_NEAR(read->object.Position().y, height, 1);

    // If a text needs more lines than a row has, the row grows, so the newest text ends above the next row.
    const auto items = FromTheTop();
    EXPECT_GT(items[0].As<ChatItemMessage>()->messageLabel->Bounds().min.y, items[1]->object.Position().y);
}

TEST_F(OpenChat, AReaderIsToldOfABanOnceAndNotWhenItIsOver) {
    const auto now = static_cast<long long>(GameData::CorrectedCurrentTimeStamp());
    Receive({{"ban", now - 5}});
    EXPECT_FALSE(MessageBox::IsShown());
    Receive({{"ban", now + 3600}});
    ASSERT_TRUE(MessageBox::IsShown());
    const auto ok = MessageBox::Instance->object.Child("Wrapper/btnOk")->Get<ClickableItem>();
    ok->click(ok);
    ok->OnClick(ok);  // as a finger does
    Receive({{"ban", now + 3600}});
    EXPECT_FALSE(MessageBox::IsShown());
    Receive({{"ban", now + 3600}}, Tanks::Models::ChatRoom::Country);  // an answer about one room: the player has tried to write there
    EXPECT_TRUE(MessageBox::IsShown());
}

TEST_F(OpenChat, ReturnSendsAlsoTheWordThatIsStillBeingComposed) {
    chat->messageInput->IsFocused(true);
    chat->messageInput->text = "chào ";
    RawInput::Take({RawEvent::Kind::Composition, 0, {}, "bạn"});
    RawInput::Take({RawEvent::Kind::KeyDown, int(Key::Return)});
    RawInput::NextFrame();
    StepFrame(0.001);
    chat->MessageRefused("");
    EXPECT_EQ(*chat->messageInput->text, "chào bạn") << "the player finds the whole message in the line again";
}

TEST_F(OpenChat, ACommanderIsToldWhyNobodyHasJoined) {
    using enum Tanks::Models::ChatRoom;
    // The game server knows no such request, and so refuses to approve it.
    Receive({{"requests", {{{"requestId", 7}, {"id", 9007}, {"nickName", "Boris"}}}}}, Clan);
    const auto clan = chat->PageOf(Clan);
    clan->Show();
    const auto approve = clan->object.GetBelow<ChatItemRequestToJoinClan>().front()->btnOkUiItem;
    approve->OnClick(approve);
    EXPECT_TRUE(Await([] { return MessageBox::IsShown(); }));
    EXPECT_TRUE(log.Has(Log::Level::Error, "Can't approve"));

    Receive({{"requests", Json::array()}}, Clan);
    EXPECT_TRUE(clan->object.GetBelow<ChatItemRequestToJoinClan>().empty()) << "somebody has decided it elsewhere";
}

TEST_F(OpenChat, APlayerWhoWasRemovedFromAClanLosesItsRoom) {
    ProfileInfo::Clan(Tanks::Models::Clan{.id = 7});  // the game server doesn't know this clan
    EXPECT_TRUE(Await([] { return !ProfileInfo::Clan(); }));
    EXPECT_TRUE(log.Has(Log::Level::Error, "Can't load chat data"));
}
}
