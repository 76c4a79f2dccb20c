/*
 * Lays the season's card groups along an arc that the player scrolls. The wheel is the source of a
 * ListView, which asks it for count, width and cells and moves them sideways; in each late frame a
 * cell then shifts its own root up or down to follow the circle. A click only raises the group's
 * id on the controller.
 */
#include "cards/season/CardsWheelView.h"

#include "cards/rules/CardSysConfig.h"
#include "cards/season/CardSysSeasonActivityController.h"
#include "cards/season/ZvsGroupProgressBar.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"

#include <algorithm>
#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    CardsWheelCellView,
    FIELD(_progressBar),
    FIELD(imge),
    FIELD(nameText),
    FIELD(root),
    FIELD(completeMark),
    OPERATION(OnClick))
COMPONENT_TYPE(CardsWheelView, FIELD(_cellTemplate), FIELD(_scroller), FIELD(_circleCenter), FIELD(_midCell))

namespace {

constexpr float kRollSeconds = 0.8f;
constexpr int kRollFrom = 4;

} // namespace

// --- a group

void CardsWheelCellView::SetCell(const ZvsCardGroupData& group, const Node& center, const Node& midCell) {
    // Both nodes are read again in each late frame, so they must outlive the cell.
    _center = &center;
    _midCellPos = &midCell;
    _groupId = group.Id;
    nameText->text = group.Name;
    RefreshCellView();
}

void CardsWheelCellView::RefreshCellView() {
    _progressBar->UpdateView(_groupId);
    imge->sprite = CardSysConfig::Instance().GetGroupSpriteByGroupId(_groupId);
    completeMark->SetActive(CardSysSeasonActivityController::Instance().IsCardGroupAllCollected(_groupId));
}

void CardsWheelCellView::OnClick() {
    CardSysSeasonActivityController::Instance().onPrimaryCellClick.Raise(_groupId);
}

// In the space of the cell, which stays true while the window comes and grows.
void CardsWheelCellView::OnLateFrame() {
    const Matrix& cell = GetNode().ToWorld();
    const Vec2 center = cell.ApplyInverse(_center->WorldPosition());
    const Vec2 middle = cell.ApplyInverse(_midCellPos->WorldPosition());
    // The radius is the height between the circle's centre and its top.
    const float radius = std::abs(middle.y - center.y);
    // The limit keeps the root below from going negative; a cell further out than the radius stays
    // a full radius below the top.
    const float aside = std::min(std::abs(center.x), radius);
    // Height of the circle at this distance from its middle. With the centre at -1000 and the top
    // at 0, a cell 600 aside gets 800 - 1000 = -200, and one in the middle gets 0.
    root->SetPosition({0, middle.y + std::sqrt(radius * radius - aside * aside) - radius});
}

// --- the wheel

// Few groups stand in the middle.
void CardsWheelView::UpdateWheel() {
    Node& window = _scroller->GetNode();
    const float all = static_cast<float>(CellCount()) * (CellSize(0) + _scroller->spacing);
    // Three groups of 300 with a spacing of 20 need 960, so a window of 1600 shrinks to that. More
    // groups than fit leave the width alone and scroll.
    window.SetSize({std::min(window.Size().x, all), window.Size().y});
    _scroller->SetSource(this);
}

void CardsWheelView::Refresh() {
    std::vector<CardsWheelCellView*> cells;
    _scroller->Content().GetAllBelow(cells);
    for (CardsWheelCellView* cell : cells) {
        // Cells out of use are passed over; ShowCell fills them when they are needed.
        if (cell->GetNode().IsActive())
            cell->RefreshCellView();
    }
}

void CardsWheelView::RollToFirst() {
    // Jumps there without a roll, to index 4 or the count if that is smaller, so that the timed
    // roll back to 0 has a way to go.
    _scroller->ShowIndex(std::min(CellCount(), kRollFrom));
    SkipToGroupIndex(0);
}

void CardsWheelView::SkipToGroupIndex(int index) {
    _scroller->ShowIndex(index, kRollSeconds);
}

int CardsWheelView::CellCount() {
    return CardSysConfig::Instance().CardGroupCount();
}

float CardsWheelView::CellSize(int) {
    return _cellTemplate->GetNode().Size().x;
}

Node* CardsWheelView::ShowCell(ListView& list, int index) {
    Node* cell = list.TakeCell(_cellTemplate->GetNode());
    // Sets everything that depends on the group, so a cell used before keeps nothing of its last
    // one.
    cell->Get<CardsWheelCellView>()->SetCell(
        CardSysConfig::Instance().GetCardGroupDatas()[index], *_circleCenter, *_midCell);
    return cell;
}
