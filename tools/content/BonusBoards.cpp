/*
 * Compares the board of a machine's bonus game with the machine's settings. CheckBonusBoard reads
 * the Basic sheet, loads the view that it names and looks for the component that shows the prizes.
 * The helpers turn the settings into the names of faces that can turn up, and each of them must
 * have a picture among the assets. Problems are reported at the row SmallGamePrefab of the sheet.
 */
#include "tools/content/BonusBoards.h"

#include "config/check/CheckTables.h"
#include "core/features/CoreTapScroll.h"
#include "core/spin/MachineConfig.h"
#include "core/spin/SmallGameConfigs.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "machine/bonus_views/PuzzleLuckyBucksReel.h"
#include "machine/bonus_views/PuzzleTapChipChip.h"
#include "machine/bonus_views/PuzzleTapScrollController.h"
#include "utility/NumberText.h"

#include <fnmatch.h>

namespace content {
namespace {

std::vector<std::string> FacesOfChips(const TapBoxConfig& settings) {
    // The ratios hold what can be won; a chip that wins nothing shows 0 and needs its picture too.
    std::vector<std::string> faces{NumberText::Write(0)};
    for (const float ratio : settings.TapBoxWinRatios)
        faces.push_back(NumberText::Write(ratio));
    return faces;
}

std::vector<std::string> FacesOfScrolls(const TapBoxConfig& settings) {
    const auto face = &PuzzleTapScrollController::GetFace;
    // Doubling has one face, whatever the settings say; the other two kinds have one for each
    // entry.
    std::vector<std::string> faces{face({.bonus = TapScrollBonus::Double})};
    for (const float ratio : settings.TapScrollBetRate)
        faces.push_back(face({.bonus = TapScrollBonus::Bet, .bet = ratio}));
    for (const auto& [step, ratio] : settings.TapScrollStepKind)
        faces.push_back(
            face({.bonus = TapScrollBonus::StepAndRate, .bet = static_cast<float>(ratio), .step = step}));
    return faces;
}

std::vector<std::string> FacesOfBills(const LuckyBucksConfig& settings) {
    std::vector<std::string> faces;
    for (const int bill : settings.BuckSymbols) {
        // Symbols of 0 or less get no picture; a bill of 5 gives _5.
        if (bill > 0)
            faces.push_back("_" + std::to_string(bill));
    }
    return faces;
}

} // namespace

void CheckBonusBoard(const Assets& assets, const std::string& name, Tables& tables) {
    // fnmatch gives 0 for a match. Other sheets, and names that the tables do not have, are left
    // alone.
    const Sheet* sheet = fnmatch("Machine/*_Basic", name.c_str(), 0) == 0 ? tables.Find(name) : nullptr;
    if (!sheet)
        return;
    // Shared, because the configs below are built from the same rows.
    const auto rows = std::make_shared<const BasicSheet>(*sheet);
    const BasicConfig basic(rows);
    const bool hasChips = basic.TapBoxPuzzleType == TapBoxPuzzleType::PuzzleTapChip;
    const bool hasScrolls = basic.TapBoxPuzzleType == TapBoxPuzzleType::PuzzleTapScroll;
    const bool hasDoors = basic.TapBoxPuzzleType == TapBoxPuzzleType::PuzzleMoneyBags;
    const bool hasBills = basic.HasSmallGame(SmallGameState::LuckyBucks);
    if (basic.SmallGamePrefab.empty() || (!hasChips && !hasScrolls && !hasDoors && !hasBills))
        return;
    const auto row = std::ranges::find(rows->DataArray, "SmallGamePrefab", &BasicData::key);
    const auto report = [&](const std::string& problem) {
        Table{name, *sheet, tables}.Report(
            static_cast<std::size_t>(row - rows->DataArray.begin()), "SmallGamePrefab", problem);
    };
    const auto view = engine::World::Current().content.Load<engine::Template>(
        basic.SmallGamePrefab + engine::Template::kExtension);
    const auto needPictures = [&](const std::string& pictures, const std::vector<std::string>& faces) {
        for (const std::string& face : faces) {
            if (!assets.contains(pictures + face + ".png"))
                report("there is no " + pictures + face + ".png");
        }
    };
    // Bills lie on reels and are not opened one by one, so the count of things below does not
    // apply to them.
    if (hasBills) {
        const auto* reel = view ? view->Root().GetBelow<PuzzleLuckyBucksReel>() : nullptr;
        return reel ? needPictures(reel->Bills(), FacesOfBills(LuckyBucksConfig(rows)))
                    : report("has no reels of bills");
    }
    std::vector<PuzzleTapBoxChar*> things;
    if (view)
        view->Root().GetAllBelow(things);
    const TapBoxConfig settings(rows);
    // The number of scrolls is fixed in the code of the game, that of chips and doors comes from
    // the sheet.
    const int count = hasScrolls ? CoreTapScroll::TotalButton : settings.TapBoxTotalBoxNum;
    // A view that did not load leaves the list empty. That is a problem even where the settings
    // ask for 0 things.
    if (things.empty() || std::ssize(things) != count)
        return report("has not as many things to open as the game: " + std::to_string(count));
    // The first thing stands for all: only its folder of pictures is looked at.
    const auto* first = dynamic_cast<const PuzzleTapChipChip*>(things.front());
    if (!first) // doors write what lies behind them
        return;
    needPictures(first->Faces(), hasChips ? FacesOfChips(settings) : FacesOfScrolls(settings));
}

} // namespace content
