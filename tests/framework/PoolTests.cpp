/*
 * Drives the pooling helpers through getting, storing and getting again, and checks the order of
 * the cells, the parent and active state of their nodes, and what is left once frames have been
 * played. The fixture serves a Bill template from memory, so a cell that is asked for is either
 * one stored before or one made from that template. The shared manager, item rows with a used and
 * a spare list, parked views and a plain object pool are tried in turn.
 */
#include "engine/view/DrawOrder.h"
#include "engine/view/Image.h"
#include "framework/ObjectPool.h"
#include "framework/ObjectPoolManager.h"
#include "framework/TempParent.h"
#include "framework/TemplateHelper.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// A cell whose text starts as "new" and is emptied by Clear, so that a test can tell a freshly
// made one from a recycled one.
class Bill : public Component {
    COMPONENT(Bill, Component)
public:
    std::string reuseIdentifier() const { return name; }
    void Clear() { text.clear(); }
    std::string name = "Bill", text = "new";
};
COMPONENT_TYPE(Bill)

struct Pools : testing::Test {
    Pools() { game.world.content.SetReader(ReadFrom(files)); }
    const std::map<std::string, std::string> files{{"Bill.json", R"({"components": {"Bill": {}}})"}};
    TestGame game;
    Node* shown = Node::Create("shown");
    Node* hidden = Node::Create("hidden");
};

TEST_F(Pools, GiveCellsBackInTheOrderInWhichTheyCame) {
    auto& pool = ObjectPoolManager::Instance();
    // The first argument names the stock to take from, the second the template to make a cell of
    // when that stock is empty.
    Bill* first = pool.GetReusableCell<Bill>("Bill", "Bill");
    Bill* second = pool.GetReusableCell<Bill>("Bill", "Bill");
    ASSERT_NE(first, second);
    EXPECT_EQ(first->GetNode().Parent(), nullptr);
    pool.StoreCellForReuse(*first);
    pool.StoreCellForReuse(*second);
    EXPECT_FALSE(first->GetNode().IsActive());

    game.world.scenes.Open("none");
    game.Play(1);
    EXPECT_EQ(pool.GetReusableCell<Bill>("Bill", "Bill"), first) << "pooled cells outlive the scene";
    EXPECT_TRUE(first->GetNode().IsActive());
    EXPECT_NE(pool.GetReusableCell<Bill>("Coin", "Bill"), second) << "it waits under another name";
    EXPECT_EQ(pool.GetReusableCell<Bill>("Bill", "Bill"), second);
    EXPECT_EQ(pool.GetReusableCell<Bill>("Bill", "None"), nullptr);
}

TEST_F(Pools, DestroyWhatHasNoNameOrIsCleared) {
    auto& pool = ObjectPoolManager::Instance();
    const Ref<Bill> nameless = pool.GetReusableCell<Bill>("Bill", "Bill");
    const Ref<Bill> cleared = pool.GetReusableCell<Bill>("Bill", "Bill");
    // The name is what reuseIdentifier returns, so it has to be emptied before the cell is stored.
    nameless->name = "";
    pool.StoreCellForReuse(*nameless);
    pool.StoreCellForReuse(*cleared);
    pool.ClearReuseCell("Bill");
    pool.ClearReuseCell("never used");
    // The Refs are read after a frame has been played; they test false once their cells are gone.
    game.Play(0.1);
    EXPECT_FALSE(nameless);
    EXPECT_FALSE(cleared);
    EXPECT_NE(pool.GetReusableCell<Bill>("Bill", "Bill"), nullptr);
}

TEST_F(Pools, KeepARowOfItemsAsLongAsIsWanted) {
    TemplateHelper::Items<Bill> used, spare;
    const auto adjust = [&](int count) {
        TemplateHelper::AdjustTemplateItemCount(count, hidden, shown, used, spare, "Bill");
    };
    adjust(3);
    const TemplateHelper::Items<Bill> first = used;
    ASSERT_EQ(shown->Children().size(), 3u);
    adjust(3);
    EXPECT_EQ(used, first);

    adjust(0);
    EXPECT_TRUE(used.empty());
    EXPECT_EQ(spare, (TemplateHelper::Items<Bill>{first[2], first[1], first[0]})) << "the last goes first";
    EXPECT_EQ(first[0]->text, "");
    EXPECT_EQ(hidden->Children().size(), 3u);
    // Nothing is in use by now, so recycling again must not add anything to spare.
    TemplateHelper::RecycleTemplateItem(hidden, used, spare);
    EXPECT_EQ(spare.size(), 3u);

    // Spare is emptied from its back: first[0], first[1] and first[2] return in their old order,
    // then two more are made from the template.
    adjust(5);
    ASSERT_EQ(used.size(), 5u);
    EXPECT_TRUE(std::equal(first.begin(), first.end(), used.begin())) << "and comes back first";
    EXPECT_EQ(used[4]->text, "new");
    EXPECT_EQ(shown->Children().size(), 5u);
}

TEST_F(Pools, CollectItemsThatAreThereAndMakeThemAheadOfNeed) {
    TemplateHelper::Items<Bill> spare;
    Node* group = Node::Create("group", shown);
    group->SetActive(false);
    // The item lies in a hidden group below shown, not directly in it, and still has to be
    // collected.
    UIUtility::CreateObj("Bill", group);
    TemplateHelper::CollectFreeTemplateItem(*shown, hidden, spare);
    TemplateHelper::CacheTemplateItem(hidden, spare, "Bill", 2);
    // A template that does not exist adds nothing, so one collected and two cached items make
    // three.
    TemplateHelper::CacheTemplateItem(hidden, spare, "None", 2);
    EXPECT_EQ(spare.size(), 3u);
    EXPECT_EQ(hidden->Children().size(), 3u);
    TemplateHelper::ClearItems(spare);
    EXPECT_EQ(spare[2]->text, "");
}

TEST_F(Pools, ParkViewsAliveUnseenAndInTheirPlace) {
    Node* icon = Node::Create("icon", shown);
    shown->SetPosition({100, 50, 0});
    icon->SetSize({80, 80});
    icon->Add<Image>();
    ASSERT_EQ(HitTest(game.world, {100, 50}), icon);

    TempParent::Instance().StorageObject(icon);
    TempParent::Instance().StorageObject(nullptr);
    game.world.scenes.Open("none");
    game.Play(0.1);
    EXPECT_TRUE(icon->IsActive());
    EXPECT_EQ(icon->WorldPosition(), (Vec2{100, 50}));
    // The icon is still active and at the same spot, yet the point that hit it before hits nothing
    // now.
    EXPECT_EQ(HitTest(game.world, {100, 50}), nullptr);
}

TEST(ObjectPool, UsesObjectsAgain) {
    ObjectPool<std::string> pool;
    pool.StoreCellForReuse(std::make_unique<std::string>("first"));
    pool.StoreCellForReuse(nullptr);
    pool.StoreCellForReuse(std::make_unique<std::string>("second"));
    EXPECT_EQ(*pool.GetReusableCell(), "first");
    EXPECT_EQ(*pool.GetReusableCell(), "second");
    // The null was not kept, so the pool is empty here and makes a default string.
    EXPECT_EQ(*pool.GetReusableCell(), "");
}

} // namespace
