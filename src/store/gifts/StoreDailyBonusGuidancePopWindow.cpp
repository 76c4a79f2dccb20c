/*
 * Lifts the store button of the lobby above the dark mask and keeps a frame around it. Show finds
 * the button by its tag and raises it, and OnFrame lets the frame follow wherever it moves. Hide
 * must undo the raised layer, or the button would stay above later windows.
 */
#include "store/gifts/StoreDailyBonusGuidancePopWindow.h"

#include "engine/core/Node.h"
#include "ui/widgets/MaskForceClick.h"

using namespace engine;

COMPONENT_TYPE(StoreDailyBonusGuidancePopWindow, FIELD(Mask), FIELD(Frame))

namespace {

constexpr int kAbove = 10000; // the highest layer

} // namespace

void StoreDailyBonusGuidancePopWindow::OnStart() {
    SetBackAction([this] { Close(); });
    Mask->shouldCloseEvent.Add(this, [this] {
        if (IsLive()) // the store may have forced it shut
            Close();
    });
}

void StoreDailyBonusGuidancePopWindow::Show() {
    PopUpControler::Show();
    _target = MaskClickLayerItem::GetFirstItemByTag(MaskClickLayerItemTag::LobbyBuyButton);
    if (!_target)
        return;
    Node& button = _target->GetNode();
    button.hasLayer = true;
    button.layer = kAbove;
    // The frame is a square of the longer side: a button of 200 by 120 gets 200 by 200.
    const float side = std::max(button.Size().x, button.Size().y);
    Frame->SetSize({side, side});
}

void StoreDailyBonusGuidancePopWindow::Hide() {
    if (_target)
        _target->GetNode().hasLayer = false;
    Leave(/*isForGood=*/true);
}

void StoreDailyBonusGuidancePopWindow::OnFrame() {
    if (_target)
        Frame->SetWorldPosition(_target->GetNode().WorldPosition());
    else
        Close(); // there is no way to the store
}
