#include "activities/icons/ScrollerController.h"

#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "framework/TempParent.h"
#include "framework/UIUtility.h"

COMPONENT_TYPE(
    ScrollerController,
    FIELD(_cellTemplate),
    FIELD(_pageButton),
    FIELD(_vScrollerTweenTime),
    OPERATION(JumpButton_OnClick))

using namespace engine;

namespace {

constexpr int kMaxIconShowNumber = 3;
constexpr float kIconCellSize = 190;

} // namespace

void ScrollerController::UpdateIconsData(std::vector<Ref<Node>> icons) {
    _activitiesIcon = std::move(icons);
    _jumpIndex = 0;
    loops = CellCount() > kMaxIconShowNumber;
    _pageButton->GetNode().SetActive(loops);
    _pageButton->interactable = true;
    Stop();
    SetSource(this);
    ShowIndex(0);
}

void ScrollerController::JumpButton_OnClick() {
    const int last = CellCount() - kMaxIconShowNumber;
    if (last <= 0)
        return;
    const bool isAtEnd = _jumpIndex != 0 && _jumpIndex >= last;
    _jumpIndex = isAtEnd ? 0 : std::min(_jumpIndex + kMaxIconShowNumber, last);
    Start(Jump());
}

Step ScrollerController::Jump() {
    _pageButton->interactable = false;
    ShowIndex(_jumpIndex, _vScrollerTweenTime, /*align=*/0, Ease::OutQuad);
    co_await Until([this] { return !IsMoving(); });
    _pageButton->interactable = true;
}

float ScrollerController::CellSize(int) {
    return kIconCellSize;
}

Node* ScrollerController::ShowCell(ListView&, int index) {
    Node* cell = TakeCell(*_cellTemplate);
    Node* place = cell->Find("Icon");
    for (Node* former : std::vector(place->Children()))
        TempParent::Instance().StorageObject(former);
    if (Node* icon = _activitiesIcon[index]) {
        icon->SetParent(place);
        UIUtility::ResetUIObject(icon);
    }
    return cell;
}
