/*
 * Checks how text is measured, typed and placed by asking a label for its bounds and driving input
 * fields with raw events. What RawInput::Take is given has its effect in a later frame, so the
 * tests queue events, run a frame and then compare. Styling, scale and wrap width stay on the
 * label between steps, so later lines of a test depend on what earlier ones left there.
 */
#include "engine/sprites/SlicedSprite.h"
#include "engine/widgets/TextInput.h"
#include "tests/engine/sprites/InterfaceFixture.h"

struct TextTest : InterfaceTest {
    Ref<TextMesh> label = Make("Label", {100, 100})->Add<TextMesh>();
    float Width(const std::string& text) { return label->EstimatedBounds(text).width; }
};

TEST_F(TextTest, ColourCodesTakeNoWidthAndBrokenOnesAreText) {
    label->inlineStyling = true;
    EXPECT_EQ(Width("^CFF0000FFab^C00FF00FFc"), Width("abc"));
    // A whole code is ^C and eight hex digits. These end early, have seven digits, a sign or a
    // small c, so each must be as wide as with styling off.
    for (const char* broken : {"^", "^C", "^CFF0000F", "^CFF0000Fx", "^C-F0000FF", "^c00000000"}) {
        label->inlineStyling = false;
        const float asText = Width(broken);
        label->inlineStyling = true;
        EXPECT_EQ(Width(broken), asText) << broken;
    }

    // A player's name can't colour what follows.
    const std::string name = "^CFF000000^CFF000000";
    // Styling is still on from the last pass of the loop. Left as it is, the name would be two
    // whole codes of width 0, so Plain has to make it as wide as its characters are with styling
    // off.
    const float styled = Width(TextMesh::Plain(name));
    label->inlineStyling = false;
    EXPECT_EQ(styled, Width(name));
    // In a label without colour codes, making a text plain doesn't change its width either.
    EXPECT_EQ(Width("a^CFF0000FF"), Width(TextMesh::Plain("a^CFF0000FF")));
}

TEST_F(TextTest, BoundsFollowTextScaleAndLines) {
    label->text = "Йy";
    const Vec3 one = label->Bounds().Size();
    label->text = "Йy\nЙy";
    EXPECT_FLOAT_EQ(label->Bounds().Size().x, one.x);
    EXPECT_NEAR(label->Bounds().Size().y, 2 * one.y, 0.01);
    label->scale = {2, 1, 1};
    EXPECT_NEAR(label->Bounds().Size().x, 2 * one.x, 0.01);

    label->scale = Vec3::One;
    // With one unit to spare, two words fit in a line but a third doesn't, so the break must fall
    // in the middle, as in the second text.
    label->wrapWidth = Width("several words") + 1;
    EXPECT_EQ(label->EstimatedBounds("several words several words"), label->EstimatedBounds("several words\nseveral words"));
    label->wrapWidth = Width("a") * 40.5f;
    EXPECT_LE(label->EstimatedBounds("so " + std::string(150, 'a')).width, label->wrapWidth);  // a word longer than the line is broken
    EXPECT_EQ(Width(""), 0);
    EXPECT_GT(Width("\xff\xd0"), 0);  // damaged text is drawn as something
}

TEST_F(TextTest, NoticesComeOnRealChangesWithTheNewValueInPlace) {
    std::string seen;
    label->text.changed += {&*page, [&] { seen += *label->text + " "; }};
    label->text = "a";
    label->text = "a";
    label->text = "b";
    EXPECT_EQ(seen, "a b ");
}

TEST_F(TextTest, WritingKeepsToTheLengthAndDeletesWholeCharacters) {
    const auto item = Item("Field", {500, 500}, {300, 80});
    const auto input = item->object.Add<TextInput>();
    input->label = label;
    input->maxLength = 3;
    const auto type = [](const std::string& text) {
        RawInput::Take({RawEvent::Kind::Text, 0, {}, text});
        Frame();
    };
    type("x");
    EXPECT_EQ(*input->text, "");  // the field has no focus yet
    Tap({500, 500});
    // Four letters of two bytes each. The limit of 3 counts characters, so six bytes stay, and a
    // Backspace then takes two.
    type("Ёжик");
    EXPECT_EQ(*input->text, "Ёжи");
    RawInput::Take({RawEvent::Kind::KeyDown, int(Key::Backspace)});
    Frame();
    EXPECT_EQ(*input->text, "Ёж");
    // The order in the queue counts: deleting first leaves "Ё" and then gives "Ёш", while the
    // other way round "Ёж" would remain.
    RawInput::Take({RawEvent::Kind::KeyDown, int(Key::Backspace)});  // it is held down while a letter comes in the same frame
    type("ш");
    EXPECT_EQ(*input->text, "Ёш");
    RawInput::Take({RawEvent::Kind::Composition, 0, {}, "ko"});  // shown, but not yet written
    Frame();
    EXPECT_TRUE(label->text->starts_with("Ёшko"));
    EXPECT_EQ(*input->text, "Ёш");
    Tap({1500, 500});
    EXPECT_FALSE(input->IsFocused());
    EXPECT_EQ(*input->text, "Ёшk") << "a tap elsewhere writes the composition, too, up to the length";
    EXPECT_EQ(*label->text, "Ёшk");

    // An input method may also deliver its text in the frame of the tap.
    input->text = "";
    Tap({500, 500});
    RawInput::Take({RawEvent::Kind::Text, 0, {}, "ko"});
    Tap({1500, 500});
    EXPECT_EQ(*input->text, "ko");

    // If the text is too wide, the field shows its end.
    input->width = Width("в конце") + 1;
    // The label shows seven characters although maxLength is still 3, so the limit doesn't cut
    // text that is set by code. The label follows without a frame.
    input->text = "Длинное сообщение, и это в конце";
    EXPECT_EQ(*label->text, "в конце");
}

TEST_F(TextTest, ReturnLeadsFromOneLineToTheNext) {
    const auto first = Make("First", {500, 500})->Add<TextInput>(), second = Make("Second", {500, 400})->Add<TextInput>();
    first->OnSubmit += {&*page, [=] { second->IsFocused(true); }};
    Frame();
    first->IsFocused(true);
    Frame();
    RawInput::Take({RawEvent::Kind::KeyDown, int(Key::Return)});
    Frame();
    EXPECT_TRUE(second->IsFocused());
}

TEST_F(TextTest, CrowdedTextsAreNamedWithWhatCrowdsThem) {
    const auto button = Make("Button", {500, 500})->Add<SlicedSprite>();
    button->dimensions = {200, 80};
    label = Make("Own", {500, 500})->Add<TextMesh>();
    const auto neighbour = Make("Other", {500, 600})->Add<TextMesh>();
    neighbour->text = "Neighbour";

    // Joins all complaints, so an empty result means that no text is crowded. The label's size
    // isn't set here and carries over from call to call.
    const auto crowded = [&](const std::string& text, Vec2 at) {
        label->text = text;
        label->object.pose.position = {at.x, at.y, 0};
        std::string all;
        for (const std::string& one : Widgets::CrowdedTexts()) all += one + ";";
        return all;
    };
    const std::string wide = "Much wider than its button";
    EXPECT_EQ(crowded("Short", {500, 500}), "");
    EXPECT_EQ(crowded(wide, {500, 200}), "");
    EXPECT_TRUE(crowded(wide, {500, 500}).starts_with("Page/Own '" + wide + "' sticks out of Page/Button by "));
    label->size = 25;
    EXPECT_NE(crowded("One\nTwo\nThree", {500, 500}), "");  // it touches the edges
    EXPECT_EQ(crowded("One\nTwo", {500, 500}), "");
    EXPECT_EQ(crowded("Short", {500, 590}), "Page/Other 'Neighbour' runs into Page/Own 'Short';");
    EXPECT_EQ(crowded("Short", {1910, 200}), "Page/Own 'Short' is cut off;");  // the screen ends at 1920

    // A window on top of all this hides it.
    label->text = wide;
    // Made last and so in front, it spans 50 to 950 across and 250 to 750 upwards. That covers the
    // button and both texts, which would otherwise run into each other.
    const auto window = Make("Window", {500, 500})->Add<SlicedSprite>();
    window->dimensions = {900, 500};
    EXPECT_EQ(crowded(wide, {500, 590}), "");
}
