#include "machine/symbols/PuzzleReelFrame.h"

#include "assets/MachineViews.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/CollectSlider.h"
#include "machine/presentation/JackpotCheckBehaviour.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/symbols/PuzzleMultiLineBack.h"

#include <cassert>

using namespace engine;

COMPONENT_TYPE(
    PuzzleReelFrame,
    FIELD(_reelList),
    FIELD(_reelBacks),
    FIELD(_reelShadows),
    FIELD(_payLine),
    FIELD(_reelBackFrame),
    FIELD(_backParent),
    FIELD(_topBoard),
    FIELD(_multiLineBack))

namespace {

// Hidden if the machine names none.
void Dress(Image& image, const std::string& picture) {
    image.GetNode().SetActive(!picture.empty());
    image.sprite = "Images/Machines/" + picture;
}

} // namespace

void PuzzleReelFrame::Init(PuzzleMachine& machine) {
    const MachineController& controller = MachineController::Instance();
    const BasicConfig& basic = controller.BasicConfig();
    assert(std::ssize(_reelList) == basic.ReelCount && "the frame is one for another number of reels");
    InitReelTrans();
    for (const auto& back : _reelBacks)
        Dress(*back, basic.ReelSkin);
    Dress(*_reelBackFrame, basic.ReelSkinFrame);
    for (const std::string* part :
         {&basic.BackgroundDecoratePrefab,
          &basic.ThemeReelBackGroup,
          &basic.ReelBackGroup,
          &basic.ReelBackFrame}) {
        if (!part->empty())
            UIUtility::CreateMachineAsset(*part, controller.Name(), _backParent, true);
    }
    for (const auto& shadow : _reelShadows)
        Dress(*shadow, basic.NoReelShadow ? "" : basic.ReelShadowUp);
    for (const auto& payLine : _payLine)
        Dress(*payLine, basic.PayLine);
    if (!basic.JackpotScore.empty()) {
        Node* jackpots =
            UIUtility::CreateMachineAsset(basic.JackpotScore, controller.Name(), _topBoard, true);
        jackpots->Get<JackpotCheckBehaviour>()->Init();
    }
    if (!basic.ReelFrameTopBoard.empty())
        UIUtility::CreateMachineAsset(basic.ReelFrameTopBoard, controller.Name(), _topBoard, true);
    const std::vector<float>& offsets = basic.ReelFrameOffsets;
    if (offsets.size() >= 2)
        GetNode().SetPosition(GetNode().GetPlace().position + Vec3{offsets[0], offsets[1], 0});

    for (int i = 0; const auto& reel : _reelList)
        reel->Init(machine, controller.MachineConfig().ReelConfig.GetSingleReel(i++));
    if (basic.IsMultiLine)
        _multiLineBack->Init(_reelList);
    if (!basic.CollectSlider.empty()) {
        Node* slider = UIUtility::CreateMachineAsset(basic.CollectSlider, controller.Name(), _topBoard, true);
        _collectSlider = slider->Get<CollectSlider>();
        _collectSlider->Init(machine);
    }
}

// Unless the machine says otherwise they stay where the template has them.
void PuzzleReelFrame::InitReelTrans() {
    const std::vector<float>& places = MachineController::Instance().BasicConfig().PuzzleReelPosition;
    if (places.size() < 2 * _reelList.size())
        return;
    for (std::size_t i = 0; i < _reelList.size(); ++i)
        _reelList[i]->GetNode().SetPosition({places[2 * i], places[2 * i + 1], 0});
}

PuzzleMultiLineBack* PuzzleReelFrame::MultiLineBack() const {
    return MachineController::Instance().BasicConfig().IsMultiLine ? _multiLineBack.Get() : nullptr;
}
