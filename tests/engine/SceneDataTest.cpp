/*
 * Builds objects from scene and template texts held in memory, then checks their fields, their
 * references and the messages logged for mistakes. The small component classes declare their
 * fields to the scene reader through macros, which lets a text set them by name. The fixture makes
 * its own map the source of templates and records the log. Tests add templates to that map before
 * building the scene that uses them.
 */
#include <gtest/gtest.h>

#include "engine/data/SceneClass.h"
#include "engine/data/Templates.h"
#include "engine/device/Log.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Scenes.h"

namespace {
// Left and Right are separate bits, so a text can combine them: Left|Right is 12.
ENUM(Side, None, Left = 4, Right = 8)

struct Label : Component {
    std::string text;
    Colour colour;
    Side side = Side::None;
};
SCENE_CLASS(Label, Component, text, colour, side)

struct Named {
    virtual ~Named() = default;
    virtual std::string Name() = 0;
};

struct Page : Component, Named {
    struct Entry {
        std::string key;
        Ref<Label> label;
        Vec2 size;
    };
    std::vector<Entry> entries;
    Ref<SceneObject> shell;
    // Named is no Component. A text gives the name of an object, and the reference leads to
    // whatever on it implements this interface, here a Page.
    Ref<Named> other;
    int presses = 0;
    std::string Name() override { return object.name; }
    void Press(Ref<Label> label) { presses += label ? 1 : 100; }  // 100 if nothing says who was pressed
};
// An Entry is plain data inside a component, so it is declared as a record for the list to be
// readable. Press stands among the Page's fields so that a text can bind to it, as in
// click=Menu#Press.
SCENE_RECORD(Page::Entry, key, label, size)
SCENE_CLASS(Page, Component, entries, shell, other, Press)

struct WidePage : Page {
    int width = 1;
};
SCENE_CLASS(WidePage, Page, width)

struct PushButton : Component {
    Binding click;
};
SCENE_CLASS(PushButton, Component, click)

struct SceneData : testing::Test {
    SceneData() {
        // Reads the map at the time of the call, so templates added in the middle of a test are
        // found. An empty result means that there is no such template.
        Templates::find = [this](const std::string& name) -> std::optional<Templates::Source> {
            if (!files.contains(name)) return {};
            return Templates::Source{name + ".template", files[name]};
        };
    }
    // Runs before the fixture's members are destroyed, so the log and the files still exist while
    // the objects go.
    ~SceneData() override { Frame::DestroyEverything(); }

    // A parameter is a short name for a path of child objects, component and field. A path that
    // begins with a dot, like that of click, means a component on the template's own root.
    std::map<std::string, std::string> files{{"BigButton", R"(
parameter text = Face/Caption.Label.text
parameter click = .PushButton.click
BigButton : PushButton
    Face at=1,2
        Caption : Label text="?" colour=#FF0000
)"}};
    Log::Record log;
};
}

TEST_F(SceneData, AWidgetIsOneLineAndATemplateTakesChanges) {
    // The entries name buttons that come further down, so references can point forwards. lblOwn is
    // found by its bare name although it is nested, and shell=@BigButton means the template
    // itself, not an object in the scene.
    Templates::Build("menu.scene", R"(
# A page with two buttons.
Menu at=960,540 : Page
        entries=[{key=first label=btnFirst/Face/Caption size=3,4}
                 {key=second label=lblOwn}]
        shell=@BigButton other=Other
    btnFirst at=0,100 turn=90 : BigButton text="To battle" click=Menu#Press
    btnSecond active=no : BigButton Face/Caption.Label.side=Left|Right
        Face
            lblOwn : Label text=own
        Extra : Label
Other : Page
)");
    // Stops here because the pointers below could be null after a mistake. The first line is
    // fetched only if the check fails, when there is one.
    ASSERT_TRUE(log.Lines().empty()) << log.Lines().front().text;
    auto menu = Scenes::Find("Menu");
    auto page = menu->Get<Page>();
    EXPECT_EQ(page->entries[0].label->text, "To battle");
    EXPECT_EQ(page->entries[0].size, (Vec2{3, 4}));
    EXPECT_EQ(page->entries[1].label->text, "own");
    EXPECT_EQ(page->other->Name(), "Other");
    auto second = menu->Child("btnSecond/Face/Caption")->Get<Label>();
    EXPECT_EQ(second->text, "?");
    EXPECT_EQ(second->side, Side::Left | Side::Right);
    EXPECT_FALSE(menu->Child("btnSecond")->Active());

    menu->Child("btnFirst")->Get<PushButton>()->click(page->entries[0].label.As<Component>());
    EXPECT_EQ(page->presses, 1);

    // References inside a copied object lead into the copy. All others lead where they did.
    auto copy = menu->Copy()->Get<Page>();
    EXPECT_EQ(copy->entries[0].label, copy->object.Child("btnFirst/Face/Caption")->Get<Label>());
    EXPECT_FALSE(copy->entries[0].label == page->entries[0].label);
    EXPECT_EQ(copy->other, page->other);
    // The copied binding calls the copy's Press, without a label. The sum is 100 and not 101
    // because presses isn't a declared field and so starts at 0 in the copy.
    copy->object.Child("btnFirst")->Get<PushButton>()->click({});
    EXPECT_EQ(copy->presses, 100);
    EXPECT_EQ(page->presses, 1);
    EXPECT_EQ(copy->shell->Child("Face/Caption")->Get<Label>()->text, "?");
}

TEST_F(SceneData, ATemplateMadeOfAnotherHasItsParameters) {
    // Setting note creates a Label on Face, which has none in BigButton. The text parameter comes
    // from BigButton, and a scene's value for it replaces "red".
    files["RedButton"] = "parameter note = Face.Label.text\nRedButton : BigButton text=red\n";
    Templates::Build("menu.scene", "A : RedButton text=stop\nB : RedButton note=new");
    ASSERT_TRUE(log.Lines().empty()) << log.Lines().front().text;
    EXPECT_EQ(Scenes::Find("A")->Child("Face/Caption")->Get<Label>()->text, "stop");
    EXPECT_FALSE(Scenes::Find("A")->Child("Face")->Get<Label>());  // it exists only if the parameter is used
    EXPECT_EQ(Scenes::Find("B")->Child("Face")->Get<Label>()->text, "new");
}

TEST_F(SceneData, ATemplatesComponentMayBecomeASpecialKindOfItself) {
    files["Narrow"] = "Narrow : Page entries=[{key=kept}]\n    btnGo : PushButton click=..#Press";
    files["Wide"] = "Wide : Narrow + WidePage width=5";
    // A WidePage is also a Page, so finding just one shows that the template's component was
    // changed in kind, not joined by a second. Its entries and the child's binding to Press must
    // survive that.
    const auto pages = Templates::Load("Wide")->Copy()->GetAll<Page>();
    ASSERT_EQ(pages.size(), 1);
    EXPECT_EQ(pages[0]->entries.at(0).key, "kept");
    EXPECT_EQ(pages[0].As<WidePage>()->width, 5);
    // The template it was made from keeps its plain Page.
    EXPECT_FALSE(Templates::Load("Narrow")->Get<WidePage>());
    pages[0]->object.Child("btnGo")->Get<PushButton>()->click({});
    EXPECT_EQ(pages[0]->presses, 100);

    // Two kinds named in one line are two components. A scene can't replace a component, because the old one would still be there when the
    // scene wakes, so this is refused.
    files["Twice"] = "Twice : Page + WidePage";
    EXPECT_EQ(Templates::Load("Twice")->GetAll<Page>().size(), 2);
    Templates::Build("menu.scene", "Wide : Narrow + WidePage");
    EXPECT_TRUE(log.Has(Log::Level::Error, "menu.scene:1: only in a template can a Page become a WidePage"));
}

TEST_F(SceneData, MistakesNameTheirLineAndCostOnlyThat) {
    files["Loop"] = "Loop\n    Inner : Loop\n";
    const std::pair<const char*, const char*> cases[] = {
        {"A : Label\n        text=[1]", "bad.scene:2: expected text, found [1]"},
        {"A : Label colour=red", "bad.scene:1: expected colour, found red"},
        {"A : Label side=Up", "bad.scene:1: expected one of Side, found Up"},
        {"A : Label size=1", "bad.scene:1: Label has no field 'size'"},
        {"A : Lable", "bad.scene:1: there is no component or template 'Lable'"},
        {"A : Page shell=Nowhere", "bad.scene:1: there is no object 'Nowhere'"},
        {"A : Page entries=[{key=a label=A}]", "bad.scene:1: 'A' has no Label"},
        {"A : BigButton txt=a", "bad.scene:1: the template has no parameter 'txt'"},
        {"A\n    B\n    B\nC : Page shell=B", "bad.scene:4: several objects are called 'B'"},
        {"A text=\"open", "bad.scene:1: a text lacks its closing quotation mark"},
        {"A\n\tB", "bad.scene:2: indent with blanks, not with tabs"},
        {"A : Page entries=[{key=a", "bad.scene:2: expected '=' after 'Rest', inside the bracket that opens in line 1"},
        {"A\n    B : Loop", "the template 'Loop' contains itself"},
    };
    for (const auto& [text, message] : cases) {
        // A fresh record for each case, so that a message from an earlier one can't satisfy a
        // later check.
        Log::Record mistakes;
        // The correct line added at the end shows that a mistake costs only its own part: when
        // anything is built, Rest is the last of it.
        const auto built = Templates::Build("bad.scene", std::string(text) + "\nRest : Label text=fine\n");
        if (!built.empty()) EXPECT_EQ(built.back()->name, "Rest");  // a text that can't be read at all builds nothing
        EXPECT_TRUE(mistakes.Has(Log::Level::Error, message)) << text << "\n"
                                                              << (mistakes.Lines().empty() ? "" : mistakes.Lines().front().text);
    }
}
