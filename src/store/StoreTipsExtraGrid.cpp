/*
 * Gathers the extra lines of a purchase in one shared list and lays them out in the tip. AddGrid
 * sorts a line in and raises onAddGrid, on which the scroll view moves the lines into its content,
 * followed by its empty places. Lines may also come before the view exists, since it reads the
 * whole list again whenever it is enabled.
 */
#include "store/StoreTipsExtraGrid.h"

#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "engine/widgets/Layout.h"
#include "framework/TempParent.h"
#include "framework/UIUtility.h"

using engine::Node;

COMPONENT_TYPE(StoreTipsExtraGrid, FIELD(priority), FIELD(rewardText), FIELD(expainText), FIELD(iconImage))
COMPONENT_TYPE(StoreTipExtraScrollView, FIELD(_content), FIELD(_emptyGrids))

void StoreTipsExtraGrid::SetGrid(
    const std::string& reward, const std::string& explanation, const std::string& icon) {
    // The first of each pair is a reference, so the assignment below writes straight into the
    // view.
    const std::pair<std::string&, const std::string&> values[] = {
        {rewardText->text, reward}, {expainText->text, explanation}, {iconImage->sprite, icon}};
    for (const auto& [shown, value] : values) {
        if (!value.empty())
            shown = value;
    }
}

void StoreTipsExtraGridContainer::AddGrid(StoreTipsExtraGrid* grid) {
    if (!grid)
        return;
    _storeTipsExtraGrids.push_back(grid);
    // Lines of equal priority stay in the order they were added; an empty reference counts as 0.
    std::ranges::stable_sort(
        _storeTipsExtraGrids, std::greater(), [](const auto& line) { return line ? line->priority : 0; });
    // The event must come after this, so that a listening view has the last word on the node's
    // parent.
    TempParent::Instance().StorageObject(&grid->GetNode());
    onAddGrid.Raise();
}

void StoreTipsExtraGridContainer::AddGrid(
    const std::string& reward, const std::string& explanation, const std::string& icon) {
    auto* grid = UIUtility::CreateObj("Store/StoreTipsExtraGrid")->Get<StoreTipsExtraGrid>();
    grid->SetGrid(reward, explanation, icon);
    AddGrid(grid);
}

void StoreTipsExtraGridContainer::ClearGrids() {
    for (const auto& grid : _storeTipsExtraGrids) {
        if (!grid)
            continue;
        grid->GetNode().SetActive(false); // the next ones may show in this very frame
        grid->GetNode().Destroy();
    }
    _storeTipsExtraGrids.clear();
}

void StoreTipExtraScrollView::OnCreate() {
    StoreTipsExtraGridContainer::Instance().onAddGrid.Add(this, &StoreTipExtraScrollView::RefreshScrollView);
}

void StoreTipExtraScrollView::RefreshScrollView() {
    std::size_t count = 0;
    const auto append = [this](Node& place) {
        place.SetParent(_content);
        UIUtility::ResetUIObject(&place);
    };
    for (const auto& grid : StoreTipsExtraGridContainer::Instance().Grids()) {
        if (grid) {
            append(grid->GetNode());
            ++count;
        }
    }
    // The count goes on from the lines: with four places and one line it runs from 2 to 5, which
    // shows three places and hides the last. With four lines or more none is shown.
    for (const auto& place : _emptyGrids) {
        append(*place);
        place->SetActive(++count <= _emptyGrids.size());
    }
    _content->Get<engine::Layout>()->Update();
}
