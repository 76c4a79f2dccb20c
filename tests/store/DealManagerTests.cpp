/*
 * Checks which deals the store offers and in what order, which of them the countdown follows, how
 * their tiles fill the board, and that a tile starts a purchase. The table tests write deal rows,
 * reload them and raise the change event, after which the manager's list reflects the rows, the
 * known products and the clock. Tests that use the manager call its Init() first.
 */
#include "store/deals/DealManager.h"

#include "engine/core/World.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "store/deals/DealItemController.h"
#include "store/rules/StoreManager.h"
#include "tables/IAPCatalogData.h"
#include "tests/WindowGame.h"
#include "tests/config/TableGame.h"

namespace {

constexpr std::int64_t kNow = 1'800'000'000; // of a new game

struct Deals : TableGame {
    // The catalog holds just the product that Row() names as its parameter. A deal for another one
    // is not offered.
    Deals() {
        IAPCatalogData basket;
        basket.ID = "11";
        WriteRows<IAPCatalogData>("Game/GameSetting_IAPCatalog", {basket});
    }

    // The ids of the deals on offer, in their order.
    std::string Offered(const std::vector<DealData>& rows) {
        // The order matters: the rows are written, then loaded, and the event comes last, so that
        // the manager builds its list from the new table.
        WriteRows("IAP/IAPSetting_Deal", rows);
        DealManager::Reload();
        TovrelEventManager::instance().Raise(DealDataChangeEvent());
        std::string ids;
        for (const DealItemDataBase& deal : DealManager::Instance().GetDealItemDatas())
            ids += std::to_string(deal.Data.Id) + ' ';
        return ids;
    }

    // An end of 0 means that the deal does not run out, and a priority of -1 keeps it out of the
    // countdown.
    static DealData Row(int id, int order, std::int64_t end = 0, int priority = -1) {
        DealData row;
        row.Id = id;
        row.DealType = DealItemType::Resident;
        row.Order = order;
        row.GridType = DealItemGridType::Single;
        row.CountDownDisplayPriority = priority;
        row.EndDate = end;
        row.Parameter = "11";
        return row;
    }
};

TEST_F(Deals, AreThoseOnOfferTheMostImportantFirst) {
    DealManager::Instance().Init();
    DealData unknown = Row(4, 9), teaser = Row(5, 1, kNow - 1), elsewhere = Row(6, 9);
    unknown.Parameter = "12";
    teaser.DealType = DealItemType::CommingSoon;
    teaser.BundleName = elsewhere.BundleName = "not_here_yet";
    // Deal 2 leads with order 8, and 1 and 3 share order 3 and keep the order of their rows. The
    // teaser comes although its end has passed and its bundle is absent. Left out are 4 for its
    // unknown product, 6 for its absent bundle and 7 because it ends at this very second.
    EXPECT_EQ(
        Offered({Row(1, 3), Row(2, 8), Row(3, 3), unknown, teaser, elsewhere, Row(7, 9, kNow)}), "2 1 3 5 ");
    EXPECT_FALSE(DealManager::Instance().GetDealItemDatas().back().onClick) << "a teaser leads nowhere";
}

TEST_F(Deals, CountDownToTheMostUrgent) {
    DealManager::Instance().Init();
    const auto first = [] {
        const DealItemDataBase* deal = DealManager::Instance().GetFirstCountDownDeal();
        return deal ? deal->Data.Id : 0;
    };
    // A countdown needs both an end and a priority; each of these deals lacks one of them.
    Offered({Row(1, 1, kNow + 50, -1), Row(2, 1, 0, 9)});
    EXPECT_EQ(first(), 0);
    // Deal 3 loses by its priority in spite of its high order. Of the two with priority 3, deal 2
    // has the higher order and is taken, although deal 1 ends sooner.
    Offered({Row(1, 1, kNow + 50, 3), Row(2, 2, kNow + 90, 3), Row(3, 9, kNow + 99, 2)});
    EXPECT_EQ(first(), 2);
    // Past the ends at 50 and 90 seconds but before the one at 99. No event is raised, so the
    // manager has to look at the clock itself.
    game.Play(91);
    EXPECT_EQ(first(), 3) << "the others are over";
}

TEST(DealTiles, TakeTheFirstFreeRoom) {
    using enum DealItemGridType;
    // Places are column, then row, on a board of two rows. In the first case the horizontal tile
    // takes columns 1 and 2 of the top row and the vertical one column 3, so the last single tile
    // goes back to the gap at {2, 2}. In the second, the full tile takes columns 2 and 3, and the
    // single one after it fills {1, 2}.
    const std::pair<std::vector<DealItemGridType>, DealItemController::Layout> cases[] = {
        {{Horizontal, Single, Vertical, Single}, {{{1, 1}, {1, 2}, {3, 1}, {2, 2}}, 3}},
        {{Single, Full, Single}, {{{1, 1}, {2, 1}, {1, 2}}, 3}},
    };
    for (const auto& [tiles, expected] : cases) {
        const DealItemController::Layout layout = DealItemController::Place(tiles);
        EXPECT_EQ(layout.tiles, expected.tiles);
        EXPECT_EQ(layout.columns, expected.columns);
    }
}

TEST_F(WindowGame, SellsDealsOnABoardOfTheStore) {
    DealManager::Instance().Init();
    world.application.isOnline = true;
    std::string bought;
    // The start of a purchase already names its product, so the check does not depend on a
    // payment.
    StoreManager::Instance().StartPrePurchaseEvent.Add(
        &reader, [&](const std::string& product, bool) { bought = product; });
    Press("Top/Buy");
    EXPECT_TRUE(IsOpen("BigStore"));
    Press("Tabs/Deals");
    Press("Tile[1]"); // the most important one
    EXPECT_EQ(bought, "11");
    FindPressSpot("Hero/Buy", PressKind::Tap); // the packages are back
}

} // namespace
