#pragma once
#include "core/spin/CoreUtility.h"
#include "engine/core/Geometry.h"

class MachineConfig;

// What a win and a symbol mean to the scene.
namespace PuzzleUtility {

inline bool IsSpecialWin(WinType type) { // one with a banner of its own
    return type != WinType::None && type != WinType::Normal;
}
bool CanSmallGameStateHype(SmallGameState state); // whether reels may keep the player in suspense

// Landing symbols that promise something.
bool IsSpecialSymbol(const MachineConfig& config, const CoreSymbol& symbol);
bool CanPlaySpecialNormalSymbolSound(const MachineConfig& config, const CoreSymbol& symbol);
bool CanPlaySpecialStrongSymbolSound(const MachineConfig& config, const CoreSymbol& symbol);
bool CanPlaySpecialSymbolEffect(const MachineConfig& config, const CoreSymbol& symbol);
bool IsBonusSymbol(const MachineConfig& config, const CoreSymbol& symbol);
// Of machine M9 a bonus symbol counts on the payline only.
bool CheckSpecialSymbol(const MachineConfig& config, const CoreSymbol& symbol, bool isPayline);

// From a setting that lists x and y for each reel; 0 if it is too short.
engine::Vec2 OfReel(const std::vector<float>& values, int reel);

} // namespace PuzzleUtility
