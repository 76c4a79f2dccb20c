#pragma once
#include "engine/core/Enum.h"
#include "tables/CoreLuckyMode.h"
#include "tables/JackpotPoolType.h"
#include "tables/PayoutType.h"
#include "tables/SlideType.h"
#include "tables/SymbolType.h"
#include "utility/InlineVector.h"

#include <bitset>
#include <cstdint>
#include <string_view>

// The words that every generator, checker and machine uses.

ENUM(SpinResultType, None = -1, Win, NearHit, Loss)
ENUM(SpinDirection, None = 0, Up = 1, Down = -1) // up is towards higher stops
ENUM(BonusBetType, Ratio, Jackpot)
ENUM(NormalWinType, None, Low, High)
ENUM(WinType, None, Normal, Big, Epic, Jackpot, Huge, Incredible) // not in the order of their size

// The bonus games that a machine can be in.
ENUM(
    SmallGameState,
    None,
    FreeSpin,
    Rewind,
    FixWild,
    Wheel,
    Jackpot,
    TapBox,
    SwitchSymbol,
    DollarRoll,
    DoubleDices,
    LuckyBucks,
    ReSpinRatio,
    RandomSpin,
    NinelineReSpin,
    Slide,
    Collect,
    TapScroll,
    BonusFewTimesRespin,
    BonusRespin,
    NinelineLuckyRatio,
    DeluxeVegas,
    DemonHunter,
    MultiFixWild,
    MineCar,
    Cornucopia,
    Count)

namespace CoreDefine {

constexpr int MaxReelCount = 5;        // on machines whose reels are not single cells
constexpr int MaxStripCount = 9;       // columns of a Reel sheet, and so reels of any machine
constexpr int InvalidIndex = -1;       // no stop
constexpr int PaylineHorizonCount = 3; // rows to be seen on a reel: above, on and below the payline
constexpr int UnorderSymbolCount = 3;
constexpr int MaxPaylineCountOfMultiLine3Reels = 9;
constexpr std::uint32_t DefaultMachineRandSeed = 1; // of batch tests
constexpr std::string_view WildCardSymbol = "@";    // in a row of a table: any symbol

// Every machine of the game.
inline constexpr std::string_view AllMachineNames[] = {
    "M1",  "M2",  "M3",  "M4",  "M5",  "M6",  "M7",  "M8",  "M9",   "M10",  "M11",  "M12",  "M13",  "M14",
    "M16", "M21", "M23", "M22", "M28", "M29", "M18", "M32", "M27",  "M30",  "M15",  "M24",  "M34",  "M36",
    "M37", "M40", "M26", "M20", "M41", "M17", "M42", "M25", "M31",  "M19",  "M44",  "V5",   "V1",   "V2",
    "V3",  "V4",  "M47", "M46", "M38", "M49", "M45", "M51", "M53",  "M54",  "M52",  "M55",  "M57",  "M58",
    "M56", "M61", "M59", "M62", "M63", "M64", "M67", "M65", "M66",  "V6",   "M71",  "M72",  "M73",  "M74",
    "M68", "M70", "M75", "M76", "M77", "M79", "M80", "M78", "M81",  "M82",  "M83",  "M84",  "M85",  "M86",
    "M87", "M88", "M89", "M91", "M92", "M90", "M95", "M96", "M100", "M101", "M102", "M103", "M104",
};
// Machines whose content is built into the application. All others are downloaded.
inline constexpr std::string_view LocalMachineNames[] = {"M56"};
// Machines with one jackpot pool, and with four.
inline constexpr std::string_view singleJackpotMachines[] = {"M16", "M41", "V5"};
inline constexpr std::string_view fourJackpotMachines[] = {"M9", "M18", "V3"};

} // namespace CoreDefine

// A bonus wild counts as a wild and as a bonus, a seven with a bar as either; not the other way round.
constexpr bool IsMatchSymbolType(SymbolType type, SymbolType wanted) {
    using enum SymbolType;
    return type == wanted || (type == BonusWild && (wanted == Bonus || wanted == Wild)) ||
        (type == SevenBar && (wanted == Seven || wanted == Bar));
}

// A set of the symbols of one machine. Inside the engine a symbol is the number of its row in the
// Symbol sheet, so that matching costs one look into a word; names are for tables and for people.
using SymbolSet = std::bitset<64>;
constexpr int kNoSymbol = 63; // what an open stop shows; only "@" matches it

// One value for each reel, in their order.
template <class T>
using PerReel = InlineVector<T, CoreDefine::MaxStripCount>;
using StopIndexes = PerReel<int>; // InvalidIndex where a reel has none yet
