/*
 * Scrolls a row of panels sideways, one page to a panel, and turns it by timer, dot, swipe or
 * wheel. All four end in TurnTo, which sets _page, starts the glide and marks the dot, while
 * PlacePanels lays the panels around wherever the window is. Add and Delete change the list and
 * then call ShowUI, which fits content size, ends and dots to the new count. Up to two panels the
 * row has ends; from three on it runs round.
 */
#include "ui/billboards/BillBoard.h"

#include "config/MapSettingConfig.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Button.h"
#include "ui/billboards/BillBoardBase.h"
#include "ui/billboards/BillBoardManager.h"
#include "ui/scenes/ScenesController.h"
#include "ui/widgets/AdjustScaleByParent.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(BillBoard, FIELD(_dot))

namespace {

constexpr float kTurn = 0.25f; // of a page; a swipe that goes further turns it

} // namespace

void BillBoard::OnCreate() {
    _defaultSecond = MapSettingConfig::Instance().Read("DefaultScrollSecond", 3);
    vertical = false;
    BillBoardManager::Instance().Init(*this);
    std::vector<BillBoardBase*> panels;
    Content().GetAllBelow(panels);
    _billBoardBaseList.assign(panels.begin(), panels.end());
    ShowUI();
}

// --- panels

void BillBoard::Add(BillBoardBase& panel) {
    if (std::ranges::find(_billBoardBaseList, &panel, &Ref<BillBoardBase>::Get) != _billBoardBaseList.end())
        return;
    panel.GetNode().SetParent(&Content());
    _billBoardBaseList.emplace_back(&panel);
    ShowUI();
}

void BillBoard::Delete(BillBoardBase& panel) {
    const auto found = std::ranges::find(_billBoardBaseList, &panel, &Ref<BillBoardBase>::Get);
    if (found == _billBoardBaseList.end())
        return;
    const int index = static_cast<int>(found - _billBoardBaseList.begin());
    _billBoardBaseList.erase(found);
    panel.GetNode().SetActive(false);
    panel.GetNode().Destroy();
    // The panel at rest stays the same one: with _page 2 and panel 0 deleted, it is page 1 from
    // now on. If it is itself deleted, the first takes over.
    if (index == _page)
        _page = 0;
    else if (index < _page)
        --_page;
    Stop();
    SetPosition({-static_cast<float>(_page) * PageWidth(), Position().y});
    ShowUI();
}

void BillBoard::ShowUI() {
    const int count = Count();
    GetNode().SetActive(count > 0);
    ends = count > 2 ? ScrollEnds::Free : ScrollEnds::Clamped;
    Content().SetSize({static_cast<float>(count) * PageWidth(), Content().GetPlace().size.y});
    // Dots are only added, so dot i belongs to page i for good; those beyond the count are hidden
    // below.
    while (static_cast<int>(_buttonList.size()) < count) {
        const int page = static_cast<int>(_buttonList.size());
        Node* dot = page == 0 ? _dot.Get() : _dot->Clone(_dot->Parent());
        dot->Get<Button>()->clicked.Add(this, [this, page] { TurnTo(page); });
        _buttonList.emplace_back(dot);
    }
    for (int i = 0; i < static_cast<int>(_buttonList.size()); ++i)
        _buttonList[i]->SetActive(count > 1 && i < count);
    SetDotImage();
    PlacePanels();
}

// Each one at that of its pages which is nearest to the window.
void BillBoard::PlacePanels() {
    const auto count = static_cast<float>(Count());
    const float window = -Position().x / PageWidth();
    for (int i = 0; i < Count(); ++i) {
        const auto first = static_cast<float>(i);
        // With three panels and the window at page 2, panel 0 gets 0 + 3 * round(2 / 3) = 3 and
        // stands to the right of panel 2, where the next turn needs it.
        const float page = Count() > 2 ? first + count * std::round((window - first) / count) : first;
        _billBoardBaseList[i]->GetNode().SetLocalPosition({(page + 0.5f) * PageWidth(), 0});
    }
}

void BillBoard::SetDotImage() {
    for (int i = 0; i < static_cast<int>(_buttonList.size()); ++i)
        _buttonList[i]->Find("Current")->SetActive(i == _page);
}

float BillBoard::Width() const {
    if (!GetNode().IsActiveSelf())
        return 0;
    GetNode().Get<AdjustScaleByParent>()->Adjust();
    return GetNode().Size().x * GetNode().GetPlace().scale.x;
}

// --- motion

// The page becomes one of the first round, and what is seen goes there with it, so that numbers stay small.
void BillBoard::TurnTo(int page) {
    const int count = Count();
    if (count > 2) {
        _page = (page % count + count) % count;
        // The shift is a whole number of rounds. At page 2 of three, TurnTo(3) makes _page 0 and
        // moves the window from page 2 to page -1, from where it glides one page on, not two back.
        SetPosition({Position().x + static_cast<float>(page - _page) * PageWidth(), Position().y});
    } else {
        _page = std::clamp(page, 0, std::max(count - 1, 0));
    }
    GlideTo({-static_cast<float>(_page) * PageWidth(), Position().y});
    SetDotImage();
}

void BillBoard::OnFrame() {
    const double now = World::Current().clock.Time();
    // While something holds, moves or loads, the start of the rest moves along, so a panel gets
    // its full time after a swipe.
    if (Count() < 2 || _isHeld || Goal() != Position() || ScenesController::Instance().IsAsyncLoading())
        _lastTime = now;
    else if (now - _lastTime > _defaultSecond)
        TurnTo(Count() == 2 ? 1 - _page : _page + 1);
}

void BillBoard::OnDisable() {
    Base::OnDisable();
    // A hold cut short by hiding ends here; otherwise _isHeld would keep the timer from turning
    // pages later.
    if (_isHeld)
        LetGo();
}

// --- touches

bool BillBoard::TakesDrag(Vec2 movement) const {
    return Count() > 1 && Base::TakesDrag(movement);
}

void BillBoard::Hold() {
    Base::Hold();
    _isHeld = true;
}

void BillBoard::LetGo() {
    Base::LetGo();
    _isHeld = false;
    const float speed = Velocity().x;
    // Forwards, adding 0.75 before rounding down turns the page from a quarter on: 1.25 gives 2,
    // 1.2 gives 1. Backwards 0.25 does the same, and without speed the nearer page wins.
    const float share = speed < 0 ? 1 - kTurn : speed > 0 ? kTurn : 0.5f;
    TurnTo(static_cast<int>(std::floor(-Position().x / PageWidth() + share)));
}

bool BillBoard::OnWheel(Vec2 notches) {
    if (Count() > 1 && Goal() == Position())
        TurnTo(_page + (notches.x + notches.y < 0 ? 1 : -1));
    return Count() > 1;
}
