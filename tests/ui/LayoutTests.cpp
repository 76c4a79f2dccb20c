/*
 * Checks how views and the world adapt to screens of other shapes than the design. Each test sets
 * a screen size, shows a view from a JSON string, lets some frames pass and compares sizes, scales
 * or places. Several change the screen while the view lives, since components must follow the
 * window and give back what they changed when they go.
 */
#include "engine/core/Template.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/widgets/GridLayout.h"
#include "engine/widgets/LinearLayout.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"
#include "ui/scenes/CameraAdaptor.h"
#include "ui/scenes/CanvasScalerAdaptor.h"
#include "ui/scenes/WideResolutionHelper.h"
#include "ui/widgets/AdjustScaleByParent.h"
#include "ui/widgets/GridEx.h"
#include "ui/widgets/LayoutGroupAdapterBehaviour.h"
#include "ui/widgets/UIAdapterBehaviour.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Their shapes are 16:9, 4:3 and 20:9.
constexpr Vec2 kDesign{1920, 1080}, kTablet{1440, 1080}, kWide{2400, 1080};

struct ScreenLayout : testing::Test, TestGame {
    ScreenLayout() { world.content.SetReader(ReadFrom(files)); }

    // Plays a few frames, so that components have adapted before the test looks, and fails if the
    // content reports a problem with the view.
    Node* Show(const std::string& json) {
        const std::string path = "View" + std::to_string(files.size()) + ".json"; // each is loaded once
        files[path] = json;
        Node* view = Instantiate(path);
        Play(0.05);
        EXPECT_EQ(world.content.Problems(), std::vector<std::string>());
        return view;
    }

    std::map<std::string, std::string> files;
};

TEST_F(ScreenLayout, LeavesBarsBesideVeryWideScreens) {
    // The bars leave room for 1920 of the width: at 2400 each takes 240, a share of 0.1. They
    // begin at twice the height: 2160 has them, 2150 has none.
    const struct {
        Vec2 size;
        float border;
    } cases[] = {
        {kWide, 0.1f}, {{2160, 1080}, 240 * 0.5f / 2160}, {{2150, 1080}, 0}, {kDesign, 0}, {kTablet, 0}};
    Node* camera = Node::Create("camera");
    camera->Add<CameraAdaptor>();
    for (const auto& c : cases) {
        world.screen.SetSize(c.size);
        EXPECT_NEAR(WideResolutionHelper::GetBlackBorderWidth(), c.border, 1e-6);
        EXPECT_EQ(WideResolutionHelper::ShouldAdapt(), c.border > 0);
        Play(0.05);
        EXPECT_NEAR(world.screen.Viewport().min.x, c.border, 1e-6) << "also when the window changes";
        EXPECT_NEAR(world.screen.Viewport().max.x, 1 - c.border, 1e-6);
    }
    world.screen.SetSize(kWide);
    Play(0.05);
    EXPECT_NEAR(world.Size().x, 1920, 2);
    // Without the camera's component the viewport must be whole again, and the world as wide as
    // the screen.
    camera->SetActive(false);
    EXPECT_EQ(world.Size(), kWide) << "the next scene may use it all";
}

TEST_F(ScreenLayout, FitsTabletsBetweenWidthAndHeight) {
    world.screen.SetSize(kTablet);
    Node* canvas = Show(R"({"components": {"CanvasScalerAdaptor": {"shouldAdaptIpad": true}}})");
    // The width asks for a scale of 1440 / 1920 = 0.75, the height for 1. They are mixed as
    // powers, 0.75^0.7 * 1^0.3 = 0.8176, and 1440 / 0.8176 is 1761.2. A plain average by weight
    // would give 0.825 and about 1745.
    EXPECT_NEAR(world.Size().x, 1761.2f, 0.1) << "the width counts for 0.7";
    world.screen.SetSize(kWide);
    Play(0.05);
    EXPECT_EQ(world.Size(), kWide);
    world.screen.SetSize(kTablet);
    canvas->Destroy();
    Play(0.05);
    // With the canvas gone the width alone decides again: 1440 / 0.75 and 1080 / 0.75.
    EXPECT_EQ(world.Size(), (Vec2{1920, 1440}));
}

TEST_F(ScreenLayout, ScalesViewsByTheirParents) {
    // Own is 200 by 100. A parent 400 wide gives 400 / 200 = 2, and by the height with half of it
    // 300 / 100 * 0.5 = 1.5. The limits turn 300 / 200 = 1.5 into 1.2 and 100 / 200 = 0.5 into
    // 0.8. Without a ParentTransform the first component gives 0. In the last case the width asks
    // for 8 and the height for 10, and 8 is taken.
    const struct {
        const char* component;
        Vec2 parent;
        float scale;
    } cases[] = {
        {R"("AdjustScaleByParent": {"ParentTransform": "", "SelfTransform": "Own"})", {400, 300}, 2},
        {R"("AdjustScaleByParent": {"ParentTransform": "", "SelfTransform": "Own", "Percent": 0.5, "Direction": "Height"})",
         {400, 300},
         1.5f},
        {R"("AdjustScaleByParent": {"ParentTransform": "", "SelfTransform": "Own", "Percent": 0})",
         {400, 300},
         0},
        {R"("AdjustScaleByParent": {"SelfTransform": "Own"})", {400, 300}, 0},
        {R"("AdjustScaleByParentWithLimit": {"ParentTransform": "", "SelfTransform": "Own", "Min": 0.8, "Max": 1.2})",
         {300, 300},
         1.2f},
        {R"("AdjustScaleByParentWithLimit": {"ParentTransform": "", "SelfTransform": "Own", "Min": 0.8, "Max": 1.2})",
         {100, 300},
         0.8f},
        {R"("AdjustScaleByParentFillParent": {"SelfTransform": "Own"})", {2000, 1000}, 10}, // by the height
        {R"("AdjustScaleByParentFillParent": {"SelfTransform": "Own"})", {1600, 1000}, 8},
    };
    for (const auto& c : cases) {
        Node* view = Show(
            std::string(R"({"children": [{"name": "Own", "size": [200, 100], "components": {)") +
            c.component + "}}]}");
        // Resized after it was shown, so the scale must follow the parent and not just be set
        // once.
        view->SetSize(c.parent);
        Play(0.05);
        EXPECT_FLOAT_EQ(view->Find("Own")->GetPlace().scale.x, c.scale) << "case " << &c - cases;
    }
}

TEST_F(ScreenLayout, GrowsWithTheCellsOfAGrid) {
    Node* view = Show(R"({"size": [300, 100], "pivot": [1, 0.5], "components": {
        "GridLayout": {"cellSize": [100, 40], "spacing": [20, 0], "fixed": "Rows", "left": 5, "right": 10, "align": [1, 1]},
        "GridEx": {}}, "children": [{"name": "1"}, {"name": "2"}, {"name": "3", "active": false}]})");
    // Two active cells need 2 * 100 + 20 between them + 5 + 10 at the sides = 235. The height
    // stays, as the rows are fixed.
    EXPECT_EQ(view->Size(), (Vec2{235, 100}));
    const auto place = [&](const char* name) { return view->Find(name)->LocalPosition().x; };
    // The pivot puts the right edge at 0. From there it is 10 of padding and half a cell of 100 to
    // the middle of the last one.
    EXPECT_EQ(place("2"), -60);
    view->Find("3")->SetActive(true);
    Play(1 / 60.0);
    EXPECT_EQ(view->Size().x, 355);
    EXPECT_EQ(place("2"), -180);
    EXPECT_EQ(place("3"), -60);
    // Caps the count: three cells are active, but the width is that for two. It does not raise it,
    // as with no active cell the width below is that for one, 100 + 15.
    view->Get<GridEx>()->mLogicChildCount = 2;
    Play(1 / 60.0);
    EXPECT_EQ(view->Size().x, 235);
    for (Node* child : view->Children())
        child->SetActive(false);
    Play(1 / 60.0);
    EXPECT_EQ(view->Size().x, 115) << "one cell always fits";
    view->Get<GridLayout>()->fixed = GridCount::Columns;
    Play(1 / 60.0);
    // With fixed columns the height follows the cells, too: one row of 40.
    EXPECT_EQ(view->Size(), (Vec2{115, 40}));
}

TEST_F(ScreenLayout, KeepsParticlesAsLargeAsInTheDesign) {
    constexpr const char* kViews[] = {"UIParticleScale", "GamePariculeCustom", "GameAdjustParicule"};
    const struct {
        Vec2 screen;
        // The first number is the screen's shape over that of the design, at most 1: 1.5 / (16 /
        // 9) = 0.84375, and 0.75 for the tablet. The second differs just there, with 0.87.
        float scale, atReels;
    } cases[] = {
        {kDesign, 1, 1}, {{1200, 1200 / 1.5f}, 0.84375f, 0.84375f}, {kTablet, 0.75f, 0.87f}, {kWide, 1, 1}};
    for (const auto& c : cases) {
        world.screen.SetSize(c.screen);
        for (const char* view : kViews) {
            // Compares pointers, which works because view is taken from the same array.
            const bool isAdjusted = view == kViews[2];
            const Node* node = Show(
                std::string(R"({"components": {")") + view + R"(": )" +
                (isAdjusted ? R"({"StartSize3d": true})" : "{}") +
                R"(}, "children": [{"name": "Stars", "scale": 2, "components": {"ParticleSystem": {"size": [10, 20]}}}]})");
            const Node& stars = *node->Children().front();
            const float scale = view == kViews[0] ? c.scale : c.atReels;
            // With StartSize3d the component changes the particles' size and leaves the node's
            // scale alone. The other two do the reverse.
            EXPECT_FLOAT_EQ(stars.GetPlace().scale.x, isAdjusted ? 2 : 2 * scale) << view;
            EXPECT_FLOAT_EQ(stars.Get<ParticleSystem>()->size.y, isAdjusted ? 20 * scale : 20) << view;
        }
    }
}

TEST_F(ScreenLayout, ShowsMoreOfSomeViewsOnTablets) {
    for (const bool isTablet : {false, true}) {
        world.screen.SetSize(isTablet ? kTablet : kDesign);
        Node* view = Show(R"({"scale": 2, "components": {
            "GridLayout": {}, "LayoutGroupAdapterBehaviour": {"layoutGroup": "", "horizontalLayoutGroup": "Row"},
            "UIAdapterBehaviour": {}}, "children": [{"name": "Row", "components": {"LinearLayout": {}}}]})");
        EXPECT_FLOAT_EQ(view->Get<GridLayout>()->cellSize.x, isTablet ? 110 : 100);
        EXPECT_EQ(view->Find("Row")->Get<LinearLayout>()->left, isTablet ? 380 : 0);
        EXPECT_EQ(view->Find("Row")->Get<LinearLayout>()->spacing, isTablet ? -80 : 0);
        EXPECT_FLOAT_EQ(view->GetPlace().scale.x, isTablet ? 2.2f : 2);
        // Sets the scale on a tablet and does nothing elsewhere.
        view->Get<UIAdapterBehaviour>()->UpdateScale({3, 3, 1});
        EXPECT_EQ(view->GetPlace().scale.x, isTablet ? 3 : 2);
    }
}

TEST_F(ScreenLayout, EnlargesViewsWhileTheWindowHasTheShapeOfATablet) {
    Node* view = Show(R"({"scale": 2, "components": {"UIAdapterBehaviour": {}}})");
    const auto scaleOn = [&](Vec2 size) {
        world.screen.SetSize(size);
        Play(0.05);
        return view->GetPlace().scale.x;
    };
    EXPECT_FLOAT_EQ(scaleOn(kTablet), 2.2f);
    EXPECT_EQ(scaleOn(kDesign), 2);
    // Changed while the adapter is idle. The tablet's scale still comes from the first one, 2 *
    // 1.1 and not 5 * 1.1, but leaving the tablet brings back the 5.
    view->SetScale({5, 5, 1});
    EXPECT_EQ(scaleOn(kWide), 5) << "others may scale it, too";
    EXPECT_FLOAT_EQ(scaleOn(kTablet), 2.2f);
    EXPECT_EQ(scaleOn(kDesign), 5);
}

} // namespace
