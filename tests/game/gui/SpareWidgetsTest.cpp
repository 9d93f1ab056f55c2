// Widgets that no page of the content uses.
#include "engine/content/Resources.h"
#include "engine/data/Templates.h"
#include "engine/drawing/ScreenArea.h"
#include "engine/objects/Scenes.h"
#include "engine/spare/AnimatedSprite.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TiledSprite.h"
#include "engine/widgets/LayoutBox.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/labels/PriceRenderer.h"
#include "game/gui/labels/ProgressBarQuantized.h"
#include "game/gui/pages/ShowHideGUIPage.h"
#include "game/social/menus/ContextMenu.h"
#include "game/social/menus/ContextMenuItem.h"
#include "game/spare/BonusStatsLabel.h"
#include "game/spare/Centerer.h"
#include "game/spare/PanelBtnsSwitcher.h"
#include "tests/engine/sprites/InterfaceFixture.h"
#include "tests/game/link/Texts.h"

namespace {
struct SpareWidgets : InterfaceTest {
    SpareWidgets() { Resources::Open(PACKED_CONTENT "/resources"); }

    void Build(const std::string& text) {
        {
            const Scenes::WakingTogether together;
            Templates::Build("test", text, page);
        }
        Frame();
    }
    template <class T>
    Ref<T> On(const char* path) const {
        return page->Child(path)->Get<T>();
    }
};
}

// A guided step darkens the screen. An active mask lifts its parent above the dark.
TEST_F(SpareWidgets, AGuidedStepLeavesOneButtonWhichTakesItsPressedColour) {
    Build(R"(
Go at=100,100 : ClickableItem + BoxCollider2D size=80,80 + UIButton boxCollider=. depthMask=Mask + UpDownBtnContent txtLbl=Text
    + YselleUpDownButton objectsToChangeColor=[Text] downStateLabelColor=#000000
    Text : TextMesh
    Mask active=no : InterfaceMask
Stay at=300,100 : ClickableItem + BoxCollider2D size=80,80 + UIButton boxCollider=. depthMask=Mask
    Mask active=no : InterfaceMask
Gold : UIField depthmask=Mask
    Mask active=no : InterfaceMask
Steps : PanelBtnsSwitcher hangarBtnsList=[Go Stay] hangarFieldsList=[Gold]
)");
    PanelBtnsSwitcher::SetActiveJustThisBtn("Go", true);
    PanelBtnsSwitcher::SetFieldVisibleThruBlackLayer("Gold", true);
    EXPECT_TRUE(page->Child("Go/Mask")->Shown() && page->Child("Gold/Mask")->Shown() && !page->Child("Stay/Mask")->Shown());

    Down({300, 100});
    EXPECT_FALSE(On<ClickableItem>("Stay")->IsPressed());
    Up({300, 100}), Down({100, 100});
    EXPECT_EQ(On<TextMesh>("Go/Text")->colour.r, 0);
    Up({100, 100});
    EXPECT_EQ(On<TextMesh>("Go/Text")->colour.r, 1);
}

TEST_F(SpareWidgets, ThingsFindTheirPlacesOnATallScreen) {
    ScreenArea::Size(1280, 1024);  // 5:4, on which SpriteHelper moves its figures down by 50
    Build(R"(
Group at=500,500 : Centerer renderers=[Short Long]
    Short at=100,0 : TextMesh text=I
    Long at=300,50 : TextMesh text=MMMM
List at=0,400 : LayoutBox + VerticalExpander mainLayout=. manualBottomOffset=60
Lady : SpriteHelper ladies=[.]
Window at=5,5 : ShowHideGUIPage defaultPagePosition=960,540
)");
    On<Centerer>("Group")->AlignObjects();
    EXPECT_LT(Distance(On<Centerer>("Group")->CalcCenter(), {500, 500, 0}), 0.01f);
    EXPECT_NEAR(On<LayoutBox>("List")->MinBounds().y, Widgets::VisibleArea().y + 60, 1);
    EXPECT_EQ(On<LayoutBox>("List")->MaxBounds().y, 400 + 100) << "a box is 100 high at first, and its top stays";
    EXPECT_EQ(page->Child("Lady")->pose.position.y, -50);

    Dispatcher::Send(EventId::AfterLocalizationLoad);  // at which such a window hides itself
    EXPECT_FALSE(page->Child("Window")->Shown());
    On<ShowHideGUIPage>("Window")->MoveToDefaultPositionAndShow();
    EXPECT_EQ(Scenes::Find("Window")->Position(), (Vec3{960, 540, 0}));
}

TEST_F(SpareWidgets, LabelsAndPicturesShowWhatTheyAreGiven) {
    Build(R"(
Price : TextMesh + PriceRendererEx amount=. goldSprites=[Gold] silverSprites=[Silver]
    Gold : Sprite
    Silver : Sprite
Bonus : TextMesh size=40 + BonusStatsLabel lblBonusStats=. + LocalizationFontAgent
Mirror : TextMesh + ChinaSymbolsScript originalTextMesh=Bonus chinaTextMesh=.
Coin : AnimatedSprite pictures=[gold silver] loop=no picturesPerSecond=10
Share : FriendInviteSocialButton socialNetworkLogo=Logo socialNotLoggedInLogo=Link
    Logo : Sprite
    Link
)");
    On<PriceRenderer>("Price")->Price({25, ProfileInfo::PriceCurrency::Silver});
    EXPECT_EQ(*On<TextMesh>("Price")->text, "25");
    EXPECT_TRUE(page->Child("Price/Silver")->Shown() && !page->Child("Price/Gold")->Shown());
    EXPECT_GT(On<BonusStatsLabel>("Bonus")->GetStringHeight(), 40);
    EXPECT_FALSE(page->Child("Mirror")) << "our fonts have Chinese letters, so it removes itself";
    EXPECT_EQ(On<TextMesh>("Bonus")->colour.a, 1) << "it would have hidden the text that it repeats";
    EXPECT_TRUE(page->Child("Share/Link")->Shown() && !page->Child("Share/Logo")->Shown());

    EXPECT_EQ(On<AnimatedSprite>("Coin")->picture, "gold");
    for (int i = 0; i < 15; ++i) Frame();
    EXPECT_EQ(On<AnimatedSprite>("Coin")->picture, "silver");
    EXPECT_FALSE(On<AnimatedSprite>("Coin")->IsPlaying());
}

TEST_F(SpareWidgets, ABarOfCellsIsNeverMoreThanFull) {
    Build("Fuel : FuelBar position=3 size=5");
    const auto filled = On<TiledSprite>("Fuel/Filled"), empty = On<TiledSprite>("Fuel/Empty");
    const float cell = filled->PictureSize().x;
    EXPECT_EQ(empty->dimensions.x, 2 * cell);
    EXPECT_EQ(empty->Bounds().min.x, 3 * cell);
    On<ProgressBarQuantized>("Fuel")->Position(9);
    EXPECT_EQ(filled->dimensions.x, 5 * cell);
    EXPECT_EQ(empty->dimensions.x, 0);
}

TEST_F(SpareWidgets, RowsThatAreAddedToAnOpenMenuStandWithoutGaps) {
    constexpr float row = 75;  // the height that PopupMenu gives its rows
    UseKeysAsTexts({"lblFirst", "lblSecond", "lblThird"});
    Build("Menu : PopupMenu");
    const auto menu = On<Tanks::ContextMenu>("Menu");
    menu->wrapper->Active(true);
    menu->AddMenuItem("First", "lblFirst");
    menu->AddMenuItem("Second", "lblSecond");
    menu->HideMenuItem("Second");
    menu->AddMenuItem("Third", "lblThird");
    const auto third = menu->menuItems.back();
    EXPECT_EQ(*third->textMesh->text, "lblThird");
    EXPECT_FLOAT_EQ(third->object.pose.position.y, -row);
    EXPECT_FLOAT_EQ(menu->sprBg->dimensions.y, 2 * row);

    menu->ShowMenuItem("Second");
    EXPECT_FLOAT_EQ(third->object.pose.position.y, -2 * row);
    EXPECT_FLOAT_EQ(menu->sprBg->dimensions.y, 3 * row);
}
