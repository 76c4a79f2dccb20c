#include "machine/deluxe_vagas/M81MachineDirector.h"

#include "core/features/M81Utility.h"
#include "core/spin/CoreSpinResult.h"
#include "core/spin/MachineConfig.h"
#include "engine/core/Node.h"
#include "framework/UIUtility.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/deluxe_vagas/NewPuzzleRandomSymbolReel.h"
#include "machine/deluxe_vagas/PuzzleDeluxeVagasDecorator.h"
#include "machine/reels/PuzzleReel.h"
#include "ui/audio/AudioManager.h"

#include <algorithm>
#include <ranges>

using namespace engine;

COMPONENT_TYPE(
    M81MachineDirector,
    FIELD(_cells),
    FIELD(_decorationTransform),
    FIELD(_rollTime),
    FIELD(_stopDelay),
    FIELD(_postDelay))

void M81MachineDirector::Init(const PuzzleMachine& machine) {
    for (int cell = 0; cell < M81Utility::Cells; ++cell) {
        const PuzzleReel& reel = *machine.ReelList()[M81Utility::GetReelIndexByIndex(cell)];
        const Vec2 place = reel.GetRowPosition(M81Utility::GetSymbolIndexByIndex(cell) - 1, *_cells);
        const auto create = [place](const std::string& asset, Node* parent) {
            Node* node = UIUtility::CreateObj(asset, parent);
            node->SetPosition({place.x, place.y, 0});
            return node;
        };
        _reelList.push_back(create("Game/M81/RespinReel", _cells)->Get<NewPuzzleRandomSymbolReel>());
        _reelList.back()->Init(cell);
        Node* decorator = create("Game/M81/Decorator", _decorationTransform);
        decorator->SetActive(false);
        _decorators.push_back(decorator->Get<PuzzleDeluxeVagasDecorator>());
    }
}

void M81MachineDirector::ResetReelSymbol(const CoreSpinResult& result) {
    for (const PuzzleDeluxeVagasDecorator* decorator : _decorators)
        decorator->GetNode().SetActive(false);
    for (NewPuzzleRandomSymbolReel* reel : _reelList)
        reel->ResetReel(result);
}

Step M81MachineDirector::StartRoll(std::shared_ptr<const CoreSpinResult> result) {
    std::vector<bool> isFixed(M81Utility::Cells);
    for (const CoreSymbol& held : result->SpinInput().ReelFixedSymbols)
        isFixed[M81Utility::GetIndexByReelIndexAndSymbolIndex(held.ReelIndex(), held.SymbolOffset)] = true;
    std::vector<NewPuzzleRandomSymbolReel*> rolling;
    for (int column = 0; column < M81Utility::Columns; ++column) {
        for (int cell = column; cell < M81Utility::Cells; cell += M81Utility::Columns) {
            if (!isFixed[cell])
                rolling.push_back(_reelList[cell]);
        }
    }
    for (NewPuzzleRandomSymbolReel* reel : rolling)
        reel->StartRoll(result);
    float delay = _rollTime;
    for (NewPuzzleRandomSymbolReel* reel : rolling) {
        co_await Seconds(delay);
        reel->StopRoll();
        delay = _stopDelay;
    }
    co_await Until([this] { return std::ranges::all_of(_reelList, &NewPuzzleRandomSymbolReel::IsStop); });
}

Step M81MachineDirector::GenerateDecorators(std::shared_ptr<const CoreSpinResult> result, AudioType sound) {
    StepHandle lock;
    for (const CoreSymbol& symbol : std::views::join(result->ReelSymbolList)) {
        PuzzleDeluxeVagasDecorator& decorator = *_decorators[M81Utility::GetIndexByReelIndexAndSymbolIndex(
            symbol.ReelIndex(), symbol.SymbolOffset)];
        if (decorator.GetNode().IsActiveSelf() || !M81Utility::IsMatchBonusOrWild(symbol))
            continue;
        decorator.Init(result->BetAmount, symbol);
        lock = decorator.Start(decorator.PlayLock());
    }
    if (!lock.IsRunning())
        co_return;
    AudioManager::PlaySound(sound);
    co_await Until([lock] { return !lock.IsRunning(); });
}

Step M81MachineDirector::PlayPost() {
    const AudioType sound = MachineController::Instance().BasicConfig().FreeSpinCountDownSound;
    for (int reel = 0; reel < M81Utility::Columns; ++reel) {
        for (int symbol = 0; symbol < M81Utility::Rows; ++symbol) {
            PuzzleDeluxeVagasDecorator& decorator =
                *_decorators[M81Utility::GetIndexByReelIndexAndSymbolIndex(reel, symbol)];
            if (!decorator.GetNode().IsActiveSelf())
                continue;
            co_await Seconds(_postDelay);
            decorator.PlayPost();
            AudioManager::PlaySound(sound);
            posted.Raise(decorator.GetNode());
        }
    }
    co_await Seconds(_postDelay);
}
