/*
 * Covers the helpers around views: making them from templates, finding and opening them, hit
 * tests, clip events, touch callbacks, and the search among children, followed by ranges and
 * pictures, which need no game. The view tests share a fixture whose templates are served from
 * memory. Input and destruction are followed by a short play before their results are read.
 * Expected values are written out in full, so a changed rule shows up as a changed string or
 * number.
 */
#include "framework/UIUtility.h"

#include "engine/animation/Animator.h"
#include "engine/view/Image.h"
#include "framework/CloseAndOpenUI.h"
#include "framework/ExtensionUtility.h"
#include "framework/FranticCellUIEffect.h"
#include "framework/PointerEventListener.h"
#include "framework/TextureUtility.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

#include <filesystem>

using namespace engine;

namespace {

struct Views : testing::Test {
    Views() { game.world.content.SetReader(ReadFrom(files)); }

    // Images made this way are 100 units wide and high and lie at the same spot unless moved, so a
    // later one covers an earlier one.
    Node* AddImage(const std::string& name, Node* parent = nullptr) {
        Node* node = Node::Create(name, parent);
        node->SetSize({100, 100});
        node->Add<Image>();
        return node;
    }

    // Store differs from the default in position, anchor, rotation, scale and active state, so a
    // value that was not reset can be noticed.
    const std::map<std::string, std::string> files{
        {"Store.json",
         R"({"name": "store", "position": [30, 40, 5], "anchor": [0, 0], "rotation": 90, "scale": 2,
             "active": false, "components": {"Image": {}}})"},
        {"Window.json",
         R"({"components": {"CloseAndOpenUI": {"OpenObject": "Open"}}, "children": [{"name": "Open"}]})"},
        {"Clips.json", R"({"clips": {"Open": {"events": [[0.2, "OnKey", 1], [0.4, "OnKey", 2]]}}})"},
        {"Board.json", R"({"components": {"Animator": {"file": "Clips.json"}}})"}};
    TestGame game;
};

TEST_F(Views, AreMadeWithTheirOwnPlaceOrReset) {
    Node* parent = Node::Create("parent");
    parent->SetSize({200, 200});
    const Node* own = UIUtility::CreateObj("Store", parent);
    EXPECT_EQ(own->Parent(), parent);
    EXPECT_EQ(own->GetPlace().position, (Vec3{30, 40, 5}));
    EXPECT_EQ(own->GetPlace().rotation.z, 90);
    EXPECT_EQ(own->GetPlace().scale.x, 2);

    // The three flags together replace the template's own place: position and depth become zero,
    // the rotation is cleared and the scale is 1 again.
    const Node* reset = UIUtility::CreateObj("Store", parent, true, true, true);
    EXPECT_EQ(reset->LocalPosition(), Vec2());
    EXPECT_EQ(reset->GetPlace().position.z, 0);
    EXPECT_EQ(reset->GetPlace().rotation, Vec3());
    EXPECT_EQ(reset->GetPlace().scale, (Vec3{1, 1, 1}));
    // A missing template gives null and no empty node.
    EXPECT_EQ(UIUtility::CreateObj("None", parent), nullptr);
}

TEST_F(Views, AreMadeOnlyOnce) {
    Node* parent = Node::Create("parent");
    Node* view = UIUtility::FindOrInstantiateUI<Image>(parent, "Store");
    ASSERT_NE(view, nullptr);
    EXPECT_EQ(UIUtility::FindOrInstantiateUI<Image>(parent, "Store"), view) << "though it is hidden";
    // Without a parent there is nowhere to look, and nothing is made either.
    EXPECT_EQ(UIUtility::FindOrInstantiateUI<Image>(nullptr, "Store"), nullptr);

    // A view that is handed in is switched on and returned as it is; the template is used only
    // when there is none.
    EXPECT_EQ(UIUtility::OpenUIOrCreatOPen(view, "Store"), view);
    EXPECT_TRUE(view->IsActive());
    Node* made = UIUtility::OpenUIOrCreatOPen(nullptr, "Store");
    EXPECT_TRUE(made->IsActive());
    EXPECT_EQ(made->Parent(), nullptr);
    EXPECT_EQ(UIUtility::OpenUIOrCreatOPen(nullptr, "None"), nullptr);
}

TEST_F(Views, CanBeClickedUnlessAnythingCoversThem) {
    Node* button = AddImage("button");
    EXPECT_TRUE(UIUtility::CanObjectBeClickedNow(*button));
    Node* child = AddImage("child", button);
    // Even its own child counts as a cover, since the hit test finds the child and not the button.
    EXPECT_FALSE(UIUtility::CanObjectBeClickedNow(*button));
    UIUtility::DestroyAllChildren(*button);
    // The children are still there until the game has run on.
    game.Play(0.1);
    EXPECT_TRUE(UIUtility::CanObjectBeClickedNow(*button));
    child = AddImage("window");
    EXPECT_FALSE(UIUtility::CanObjectBeClickedNow(*button));
    child->SetActive(false);
    EXPECT_TRUE(UIUtility::CanObjectBeClickedNow(*button));
}

TEST_F(Views, FindTheEventsOfTheirClips) {
    Animator* animator = UIUtility::CreateObj("Board")->Get<Animator>();
    // Two events of the clip have this name; the one at 0.2 is returned because it comes first.
    const ClipEvent* event = UIUtility::GetAnimationEvent(animator, "Open", "OnKey");
    ASSERT_NE(event, nullptr);
    EXPECT_EQ(event->time, 0.2f);
    EXPECT_EQ(UIUtility::GetAnimationEvent(animator, "Open", "OnDoor"), nullptr);
    // An unknown clip, an unknown function and a missing animator all lead to null.
    EXPECT_EQ(UIUtility::GetAnimationEvent(animator, "Close", "OnKey"), nullptr);
    EXPECT_EQ(UIUtility::GetAnimationEvent(nullptr, "Open", "OnKey"), nullptr);
}

TEST_F(Views, ShowWhatBelongsToTheirState) {
    const Node* window = UIUtility::CreateObj("Window");
    window->Get<CloseAndOpenUI>()->UpdateState(false);
    EXPECT_FALSE(window->Children().front()->IsActive());
    window->Get<CloseAndOpenUI>()->UpdateState(true);
    EXPECT_TRUE(window->Children().front()->IsActive());
}

TEST_F(Views, StayUprightOnATurningWheel) {
    Node* wheel = Node::Create("wheel");
    Node* arm = Node::Create("arm", wheel);
    Node* cabin = Node::Create("cabin", arm);
    cabin->Add<FranticCellUIEffect>();
    wheel->SetRotation({0, 0, 50});
    arm->SetRotation({0, 0, 30});
    game.Play(0.1);
    // The cabin has to undo the turn of the whole chain, 50 + 30 = 80 degrees. Its x axis then
    // points along the world's, which gives 1; undoing only the arm's 30 would leave about 0.64.
    EXPECT_NEAR(cabin->ToWorld().x.x, 1, 1e-5);
}

TEST_F(Views, TellOfTheirTouches) {
    Node* view = AddImage("view");
    PointerEventListener* listener = PointerEventListener::Get(view);
    // Get adds a listener the first time and afterwards returns that same one.
    EXPECT_EQ(PointerEventListener::Get(view), listener);
    EXPECT_EQ(PointerEventListener::Get(nullptr), nullptr);

    std::string log;
    const auto note = [&log](const std::string& what) {
        return [&log, what](const Node& of) { log += of.Name() + " " + what + "\n"; };
    };
    listener->onClick = [&](Node& of) {
        // The callback empties the slot it is called from and then goes on using what it has
        // captured, so the listener must keep it alive until it returns.
        listener->onClick = nullptr; // takes its own place
        note("clicked")(of);
    };
    listener->onDown = note("down");
    listener->onUp = note("up");
    listener->onEnter = note("entered");
    listener->onExit = note("left");
    listener->onSelect = note("selected");
    listener->onSubmit = note("submitted");
    Input& input = game.world.input;
    input.Press({0, 0});
    input.Release({0, 0});
    input.Press(EditKey::Enter);
    // The view reaches 50 units to each side, so this point is outside and the pointer leaves it.
    input.Move({500, 0});
    game.Play(0.1);
    EXPECT_EQ(
        log, "view entered\nview selected\nview down\nview up\nview clicked\nview submitted\nview left\n");

    log.clear();
    listener->onDrag = note("dragged");
    listener->onUpdateSelect = [&](Node& of) {
        // Without this it would be logged again in later frames, as the view stays selected.
        listener->onUpdateSelect = nullptr;
        note("still selected")(of);
    };
    input.Press({0, 0});
    input.Move({30, 0});
    game.Play(0.1);
    input.Move({60, 0});
    input.Release({60, 0});
    game.Play(0.1);
    // The view was selected before, so onSelect stays silent. The two moves give a single drag,
    // and the release at 60 is outside the view.
    EXPECT_EQ(log, "view entered\nview down\nview still selected\nview dragged\nview up\nview left\n");
}

TEST_F(Views, FindChildrenNearestFirst) {
    Node* root = Node::Create("root");
    Node* first = Node::Create("first", root);
    Node* deep = Node::Create("title", Node::Create("frame", first));
    Node* second = Node::Create("second", root);
    Node::Create("title", second);
    // The search is not level by level. It looks at the direct children first and then goes
    // through each child's branch in turn, so the title under first is found before the one under
    // second, though that one is less deep.
    EXPECT_EQ(ExtensionUtility::FindDeepChild(*root, "title"), deep);
    // A path may begin at any level: frame is a child of first and not of root.
    EXPECT_EQ(ExtensionUtility::FindDeepChild(*root, "frame/title"), deep);
    const Node* direct = Node::Create("title", root);
    // A direct child wins even though it was created last.
    EXPECT_EQ(ExtensionUtility::FindDeepChild(*root, "title"), direct);
    EXPECT_EQ(ExtensionUtility::FindDeepChild(*root, "none"), nullptr);
}

TEST(ExtensionUtility, TellsWhetherRangesTouch) {
    const struct {
        Vec2 a, b;
        bool expected;
    } cases[] = {
        {{1, 3}, {3, 5}, true},
        {{1, 2}, {3, 5}, false},
        {{5, 1}, {2, 3}, true},
        {{2, 3}, {5, 1}, true},
        {{6, 7}, {5, 1}, false},
    };
    // The position in the array is worked out from the address of the case, which is why c has to
    // be a reference.
    for (const auto& c : cases)
        EXPECT_EQ(ExtensionUtility::IsVectorCross(c.a, c.b), c.expected) << "case " << &c - cases;
}

TEST(TextureUtility, SavesAndLoadsPictures) {
    const std::string path = BUILD_FOLDER "/texture.png";
    // A picture from an earlier run would make the first load succeed.
    std::filesystem::remove(path);
    EXPECT_FALSE(TextureUtility::LoadTexture(path));
    TextureUtility::SaveTexture(path, Picture(2, 3, {10, 20, 30, 40}));
    // Saving again replaces the file. The sizes 2 by 3 and 3 by 2 have equally many pixels, so
    // only width and position show which one is there.
    TextureUtility::SaveTexture(path, Picture(3, 2, {50, 60, 70, 80}));
    const std::optional<Picture> loaded = TextureUtility::LoadTexture(path);
    ASSERT_TRUE(loaded);
    EXPECT_EQ(loaded->width, 3);
    EXPECT_EQ(loaded->At(2, 1), (Color{50, 60, 70, 80}));
    EXPECT_FALSE(TextureUtility::LoadTexture(SOURCE_FOLDER "/README.md")) << "no picture";
}

TEST(TextureUtility, ResizesPictures) {
    Picture picture(4, 2);
    for (int x = 0; x < 4; ++x)
        picture.At(x, 0).r = picture.At(x, 1).r = static_cast<std::uint8_t>(x * 60);
    const struct {
        ImageFilterMode mode;
        float scale;
        std::vector<int> reds;
    } cases[] = {
        {ImageFilterMode::Nearest, 0.5f, {0, 120}},
        {ImageFilterMode::Nearest, 2, {0, 0, 60, 120, 120, 120, 180, 180}}, // halves go to even columns
        {ImageFilterMode::Biliner, 2, {0, 30, 60, 90, 120, 150, 180, 180}},
        {ImageFilterMode::Average, 0.5f, {0, 90}},
    };
    for (const auto& c : cases) {
        const Picture resized = TextureUtility::ResizeTexture(picture, c.mode, c.scale);
        std::vector<int> reds;
        for (int x = 0; x < resized.width; ++x)
            reds.push_back(resized.At(x, 0).r);
        EXPECT_EQ(reds, c.reds) << "case " << &c - cases;
    }
    // A size that is not whole loses its fraction: 2.5 becomes 2.
    EXPECT_EQ(TextureUtility::ResizeTexture(Picture(10, 10), ImageFilterMode::Average, 0.25f).width, 2);
}

} // namespace
