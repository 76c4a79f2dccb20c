#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Step.h"
#include "tables/AudioType.h"

#include <memory>
#include <vector>

class CoreSpinResult;
class NewPuzzleRandomSymbolReel;
class PuzzleDeluxeVagasDecorator;
class PuzzleMachine;

// The grid of 15 cells on which M81 plays its respins, where its reels stand otherwise. Whoever leads through
// the game shows it, hides the reels and plays the results in their order:
//
//   grid->ResetReelSymbol(*before);
//   co_await grid->GenerateDecorators(before);
//   co_await grid->StartRoll(respin);
//   co_await grid->GenerateDecorators(respin, sound);    // and so on; in the end
//   co_await grid->PlayPost();
class M81MachineDirector : public engine::Component {
    COMPONENT(M81MachineDirector, engine::Component)
public:
    void Init(const PuzzleMachine& machine); // takes the places of its reels

    void ResetReelSymbol(const CoreSpinResult& result); // shows it, with nothing locked

    // Until all cells are at rest. Those that the result holds stay as they are, the others stop one after
    // the other, from the left.
    engine::Step StartRoll(std::shared_ptr<const CoreSpinResult> result);

    // Locks wilds and bonus bets. The sound is only heard if there are new ones.
    engine::Step
    GenerateDecorators(std::shared_ptr<const CoreSpinResult> result, AudioType sound = AudioType::None);

    engine::Step PlayPost();             // all that are locked have their turn, from the left
    engine::Event<engine::Node&> posted; // each decorator at its turn

private:
    engine::Ref<engine::Node> _cells, _decorationTransform; // where they are made
    float _rollTime = 2;                                    // seconds before the first cell stops
    float _stopDelay = 0.5f;                                // from one to the next
    float _postDelay = 0.5f;                                // the same in the end

    std::vector<NewPuzzleRandomSymbolReel*> _reelList;    // by cell
    std::vector<PuzzleDeluxeVagasDecorator*> _decorators; // by cell; hidden where nothing is locked
};
