#include "store/gifts/StoreStampController.h"

#include "store/StoreController.h"
#include "store/StoreTipsExtraGrid.h"
#include "store/gifts/StampBookView.h"
#include "store/gifts/StampPopWindow.h"
#include "store/rules/StoreStampManager.h"
#include "ui/windows/PopWindowManager.h"

void StoreStampController::Init() {
    StoreStampManager::Instance().Init();
    StoreStampManager::Instance().onStoreStampCountChangeEvent.Add(this, &StoreStampController::OnNewStamp);
}

StoreStampController::Book StoreStampController::GetBook() const {
    if (!_newStamps.empty())
        return {_newStamps.front().stampCount - 1, _newStamps.front().reward};
    const StoreStampManager& stamps = StoreStampManager::Instance();
    return {stamps.GetStampCount(), stamps.GetCurrentRewards()};
}

void StoreStampController::Watch(StampBookView& book) {
    _book = &book;
}

void StoreStampController::OnNewStamp(int count, std::uint64_t reward) {
    StoreTipsExtraGridContainer::Instance().AddGrid("+1", "Stamp", "Images/UI/StoreStamp/Seal");
    _newStamps.push_back({count, reward});
    if (_steps.IsIdle()) // else it follows the one before it
        _steps.Start(ShowSeals());
}

// The window may close, be forced shut or go with its scene. What tips tell of the purchase comes first.
engine::Step StoreStampController::ShowSeals() {
    while (!_newStamps.empty()) {
        co_await engine::NextFrame(); // some windows come with the purchase
        co_await engine::Until([this] {
            return (!_book || !_book->IsLive()) && !StoreController::Instance().IsAtLeastOneTipShow();
        });
        _window = PopWindowManager::Instance()->PopTip<StampPopWindow>("StoreStamp/Active_Stamp");
        _window->Seal(_newStamps.front().stampCount, _newStamps.front().reward);
        _newStamps.pop_front();
        co_await engine::Until([this] { return !_window; });
    }
}
