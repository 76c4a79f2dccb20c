/*
 * Lays the deals out as tiles of different sizes on a board that grows to the right. Place works
 * only with cells and touches no view; ReloadScrollView turns its result into sizes and positions,
 * and builds all tiles anew. That happens when the board is enabled and when DealManager reports
 * fresh data.
 */
#include "store/deals/DealItemController.h"

#include "engine/core/Node.h"
#include "engine/widgets/ScrollView.h"
#include "framework/UIUtility.h"
#include "store/deals/DealItemGrid.h"
#include "store/deals/DealManager.h"

COMPONENT_TYPE(DealItemController, FIELD(_scroll))

namespace {

constexpr int kHeight = 2;                            // cells
constexpr float kSizeLength = 325, kSpace = 36;       // of a cell, and between two
constexpr float kHoriPadding = 20, kVertPadding = 35; // at the left and at the top
constexpr float kStep = kSizeLength + kSpace;         // from one cell to the next

// The enum's value holds the size in its decimal digits: 21 is two cells wide and one high.
int WidthOf(DealItemGridType tile) {
    return static_cast<int>(tile) / 10;
}
int HeightOf(DealItemGridType tile) {
    return static_cast<int>(tile) % 10;
}

// The last cell has no space after it: one cell gives 325, two give 2 * 361 - 36 = 686.
float Length(int cells) {
    return static_cast<float>(cells) * kStep - kSpace;
}

} // namespace

DealItemController::Layout DealItemController::Place(std::span<const DealItemGridType> tiles) {
    Layout layout;
    std::vector<std::array<bool, kHeight>> taken; // by columns
    const auto tryPlace = [&](int x, int y, int width, int height) {
        taken.resize(std::max<std::size_t>(taken.size(), static_cast<std::size_t>(x + width)));
        const auto forEach = [&](auto visit) {
            for (int column = x; column < x + width; ++column) {
                for (int row = y; row < y + height; ++row)
                    visit(taken[static_cast<std::size_t>(column)][static_cast<std::size_t>(row)]);
            }
        };
        // Cells are marked only once all of them have proved free, so a failed try leaves the
        // board as it was.
        bool isFree = true;
        forEach([&](bool& cell) { isFree &= !cell; });
        if (isFree)
            forEach([](bool& cell) { cell = true; });
        return isFree;
    };
    for (const DealItemGridType tile : tiles) {
        // Each search starts from the first cell again, so a small tile can fill a gap before a
        // larger one. Sizes 11, 22, 11 land at (1, 1), (2, 1) and (1, 2), which makes three
        // columns.
        int place = 0; // cells before it, column by column
        // The height is checked first, as tryPlace would otherwise index past the rows of a
        // column. No tile may be higher than kHeight, or the search finds no end.
        while (place % kHeight + HeightOf(tile) > kHeight ||
               !tryPlace(place / kHeight, place % kHeight, WidthOf(tile), HeightOf(tile)))
            ++place;
        layout.tiles.push_back({place / kHeight + 1, place % kHeight + 1});
        layout.columns = std::max(layout.columns, place / kHeight + WidthOf(tile));
    }
    return layout;
}

void DealItemController::OnStart() {
    DealManager::Instance().OnItemDataFresh.Add(this, &DealItemController::ReloadScrollView);
}

void DealItemController::OnEnable() {
    ReloadScrollView();
    // Only enabling sets the scroll position; a reload by the event doesn't come through here.
    _scroll->SetNormalizedPosition({0, 1});
}

void DealItemController::ReloadScrollView() {
    for (const auto& grid : _activeGrids)
        grid->GetNode().Destroy();
    _activeGrids.clear();
    const std::vector<DealItemDataBase>& deals = DealManager::Instance().GetDealItemDatas();
    std::vector<DealItemGridType> tiles;
    for (const DealItemDataBase& deal : deals)
        tiles.push_back(deal.Data.GridType);
    const Layout layout = Place(tiles);
    engine::Node& content = _scroll->Content();
    // Three columns give 1047 + 40 = 1087; the height stays as it is.
    content.SetSize({Length(layout.columns) + 2 * kHoriPadding, content.Size().y});
    for (std::size_t i = 0; i < deals.size(); ++i) {
        engine::Node* view = UIUtility::CreateObj("Store/Deal/Tile", &content);
        view->SetSize({Length(WidthOf(tiles[i])), Length(HeightOf(tiles[i]))});
        const auto [x, y] = layout.tiles[i];
        // Positions count from 1 and y goes down into the negative: column 2, row 2 lies at (381,
        // -396).
        view->SetPosition(
            {kHoriPadding + static_cast<float>(x - 1) * kStep,
             -kVertPadding - static_cast<float>(y - 1) * kStep});
        _activeGrids.emplace_back(view->Get<DealItemGrid>());
        _activeGrids.back()->SetGrid(deals[i]);
    }
}
