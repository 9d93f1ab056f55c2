/*
 * Tests the queue of messages that share one message box. Show adds a message with its own
 * handler, a button press answers the one on screen, and the next then takes its place. The
 * handlers write to heard, so its text gives both the answers and their order.
 */
#include "game/gui/windows/MessageBox.h"

#include <gtest/gtest.h>

#include "engine/objects/Frame.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "harness/StartedGame.h"

namespace {
struct Messages : StartedGame, testing::Test, Tracked {
    // Bases are built before members, so StartedGame has already put the box into the scene when
    // it is looked up.
    Ref<MessageBox> box = Scenes::FindFirst<MessageBox>();
    std::string heard;

    ~Messages() override { Frame::DestroyEverything(); }

    void Show(MessageBox::Type type, const std::string& text) {
        // The text is captured by copy, because the answer may come long after Show has returned.
        MessageBox::Show(type, text, {this, [=, this](MessageBox::Answer answer) { heard += text + ":" + ToString(answer) + " "; }});
    }
    std::string Shown() const { return MessageBox::IsShown() ? std::string(box->textMesh->text) : "nothing"; }
    void Push(const char* button) { box->OnButtonPushed(SceneObject::Create(button)->Add<ClickableItem>()); }
};
using Type = MessageBox::Type;
}

TEST_F(Messages, ShowOneAfterTheOtherAndHearTheirOwnAnswers) {
    Show(Type::Info, "A"), Show(Type::Question, "B"), Show(Type::Question, "C");
    EXPECT_TRUE(box->okButton->Active() && !box->question->Active());
    Push("btnOk");
    EXPECT_EQ(Shown(), "B");
    EXPECT_TRUE(!box->okButton->Active() && box->question->Active());
    Push("btnYes"), Push("btnNo");
    EXPECT_EQ(heard, "A:No B:Yes C:No ");  // the one button of an Info message answers No
    EXPECT_EQ(Shown(), "nothing");
}

TEST_F(Messages, MayBeShownByAnAnswer) {
    // The handler adds a message and then throws. The new one must go behind "second", and the
    // error must be logged without stopping the queue.
    MessageBox::Show(Type::Info, "first", {this, [this](MessageBox::Answer) {
                                               Show(Type::Question, "third");
                                               throw std::runtime_error("and it fails");
                                           }});
    Show(Type::Question, "second");
    Push("btnOk");
    EXPECT_EQ(Shown(), "second");
    Push("btnYes"), Push("btnNo");
    EXPECT_EQ(heard, "second:Yes third:No ");
    EXPECT_TRUE(log.Has(Log::Level::Error, "and it fails"));
}

TEST_F(Messages, WithoutButtonsEndByCodeAndCriticalOnesNever) {
    MessageBox::HideHardMessage();  // there is none
    Show(Type::Question, "question"), Show(Type::Hard, "over before its turn");
    // Takes away the Hard message although it is still waiting behind the question, which stays on
    // screen.
    MessageBox::HideHardMessage();
    EXPECT_EQ(Shown(), "question");
    Push("btnNo");
    EXPECT_EQ(Shown(), "nothing");

    Show(Type::Hard, "wait"), Show(Type::Critical, "the end");
    MessageBox::HideHardMessage();
    MessageBox::HideHardMessage();  // now only the critical one is left, and it stays
    // The Hard messages taken down by code add no answer.
    EXPECT_EQ(heard, "question:No ");
    Push("btnOk");
    EXPECT_EQ(Shown(), "the end");
}
