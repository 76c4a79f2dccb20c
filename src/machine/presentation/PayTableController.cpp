#include "machine/presentation/PayTableController.h"

#include "config/LocalizationConfig.h"
#include "core/spin/CoreUtility.h"
#include "core/spin/MachineConfig.h"
#include "engine/animation/Animator.h"
#include "engine/core/Template.h"
#include "engine/view/Image.h"
#include "engine/view/Mesh.h"
#include "engine/view/Text.h"
#include "engine/widgets/GridLayout.h"
#include "engine/widgets/ScrollView.h"
#include "framework/UIUtility.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/presentation/NewMachinePaytable.h"
#include "utility/ListUtility.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    PayTableController,
    FIELD(_animator),
    FIELD(_paytable),
    FIELD(_bet),
    FIELD(_cells),
    FIELD(_games),
    FIELD(_gameSymbols),
    FIELD(_rules),
    FIELD(_lines),
    FIELD(_lineCells),
    FIELD(_scroll),
    FIELD(_closeButton))

namespace {

constexpr float kIconRoom = 170, kLargestIcon = 136; // for the pictures of a cell, side by side
constexpr float kGameIcon = 240;
constexpr SymbolType kGameSymbols[] = {
    SymbolType::Bonus,
    SymbolType::BonusWild,
    SymbolType::BonusBet,
    SymbolType::BonusRespin,
    SymbolType::Jackpot,
};
constexpr Vec2 kLineCell{34, 26};
constexpr Vec2 kLinesRoom{1400, 680}; // below their heading, without scrolling
constexpr float kLargestLine = 3;
constexpr Color kOnLine{255, 210, 58}, kOffLine{74, 44, 150};

const MachineConfig& Config() {
    return MachineController::Instance().MachineConfig();
}

Node* AddIcon(Node* parent, const SymbolData& symbol, float size) {
    Node* icon = Instantiate("Game/PayTableIcon.json", parent);
    icon->SetSize({size, size});
    icon->Get<Image>()->sprite = "Images/Symbols/" + symbol.artAsset;
    return icon;
}

std::string CountOf(const PayoutData& row) {
    std::string text = std::to_string(row.count);
    if (row.payoutType == PayoutType::Any || row.payoutType == PayoutType::AnyUnOrdered)
        text = "ANY " + text;
    if (row.payoutType == PayoutType::UnOrdered || row.payoutType == PayoutType::AnyUnOrdered)
        text += " ANYWHERE";
    for (const int line : row.paylines)
        text += " ON LINE " + std::to_string(line);
    return text;
}

// Below the bet that a jackpot needs, its symbols can still meet on reels with several lines, for an amount.
std::string PrizeOf(const PayoutData& row, std::uint64_t bet, const std::string& amount) {
    const BasicConfig& basic = Config().BasicConfig;
    if (row.jackpotType.empty())
        return amount;
    const bool hasAmount = basic.IsMultiLine && bet < basic.JackpotMinBet;
    return (hasAmount ? amount + "\n" : "") + "<color=#FFD23A>JACKPOT\nBET " +
        StringUtility::ConvertDigitalULongToString(basic.JackpotMinBet) + "+</color>";
}

} // namespace

void PayTableController::Open() {
    if (!WindowManager::Instance().IsOpeningOrWaiting(_info))
        PopUpControler::Open();
}

void PayTableController::OpenFirstTime() {
    _animator->SetTrigger("first");
    Open();
}

void PayTableController::Show() {
    if (_pays.empty())
        Build();
    const std::uint64_t bet = MachineController::Instance().GameData().BetAmount();
    _bet->text = "Wins for a bet of " + StringUtility::ConvertDigitalULongToString(bet);
    for (const Pays& pays : _pays)
        WriteAmounts(pays);
    PopUpControler::Show();
    _paytable->ShowRule();
}

void PayTableController::Build() {
    _info.Close = [this](const Callback<bool>& callback) {
        const bool canClose = UIUtility::CanObjectBeClickedNow(*_closeButton);
        if (canClose)
            Hide();
        callback(canClose);
    };
    _paytable->PageChanged.Add(this, [this] { _scroll->SetNormalizedPosition({0, 1}); });
    AddPayouts();
    AddWilds();
    AddGames();
    AddLines();
}

Text& PayTableController::AddCell(const std::vector<std::string>& symbols) {
    Node* cell = Instantiate("Game/PayTableCell.json", _cells);
    Node* icons = cell->Find("Icons");
    const auto count = static_cast<float>(symbols.size());
    const float size = std::min(kLargestIcon, kIconRoom / count);
    for (float place = 0.5f; const std::string& name : symbols) {
        Node* icon = AddIcon(icons, *Config().SymbolConfig.GetSymbolData(name), size);
        icon->SetPosition({(place++ - count / 2) * size, 0, 0});
    }
    return *cell->Find("Text")->Get<Text>();
}

// Rows of the same symbols share a cell.
void PayTableController::AddPayouts() {
    std::vector<std::vector<std::string>> groups;
    for (const PimRow& row : Config().GetPayoutConfig(CoreLuckyMode::Normal)->Rows()) {
        std::vector<std::string> symbols;
        for (const std::string& name : row.Payout->symbols) {
            if (Config().SymbolConfig.GetSymbolData(name) && !ListUtility::Contains(symbols, name))
                symbols.push_back(name);
        }
        const auto group = std::ranges::find(groups, symbols) - groups.begin();
        if (group == std::ssize(groups)) {
            groups.push_back(symbols);
            _pays.push_back({&AddCell(symbols), {}});
        }
        _pays[group].rows.push_back(row.Payout);
    }
}

// Those of a reel that follows the others only multiply what the line wins, as do signs that lie on symbols.
void PayTableController::AddWilds() {
    const SymbolConfig& symbols = Config().SymbolConfig;
    const ReelConfig& reels = Config().ReelConfig;
    const int lineReels = Config().BasicConfig.BasicReelCount();
    for (int i = 0; i < symbols.Count(); ++i) {
        const int factor = symbols.GetMultiplier(i);
        const bool standsForOthers = symbols.GetWilds()[i] &&
            (reels.ReelCount() == lineReels || reels.GetSingleReel(lineReels).GetStopIndexes(i).empty());
        if (!standsForOthers && factor == 1)
            continue; // it changes no win
        const std::string wins =
            factor > 1 ? "<color=#FFD23A>WINS x" + std::to_string(factor) + "</color>" : "";
        AddCell({symbols.GetSymbolData(i).name}).text =
            standsForOthers ? "STANDS FOR OTHERS" + (factor > 1 ? "\n" + wins : "") : wins;
    }
}

void PayTableController::AddGames() {
    const BasicConfig& basic = Config().BasicConfig;
    if (basic.SmallGameTypes.empty()) {
        _paytable->RemovePage(*_games);
        return;
    }
    for (const std::string& game : basic.SmallGameTypes) {
        const bool isScrollHunt = basic.TapBoxPuzzleType == TapBoxPuzzleType::PuzzleTapScroll;
        _rules->text += (_rules->text.empty() ? "" : "\n\n") +
            LocalizationConfig::Instance().GetValue("rules_" + (isScrollHunt ? "TapScroll" : game));
    }
    _rules->text += "\n\n<color=#FFD23A>" +
        LocalizationConfig::Instance().GetValue("start_" + MachineController::Instance().Name()) + "</color>";
    for (const SymbolType type : kGameSymbols) {
        if (const SymbolData* symbol = Config().SymbolConfig.GetSymbolDataByType(type))
            AddIcon(_gameSymbols, *symbol, kGameIcon);
    }
    _gameSymbols->SetActive(!_gameSymbols->Children().empty());
}

void PayTableController::AddLines() {
    const PaylineConfig* lines = Config().PaylineConfig();
    if (!lines) {
        _paytable->RemovePage(*_lines);
        return;
    }
    for (const PaylineConfig::Line& line : lines->PaylineList())
        AddLine(line);
    FitLines();
}

// In as many columns as let them be largest.
void PayTableController::FitLines() {
    const auto& lines = _lineCells->Children();
    GridLayout& grid = *_lineCells->Get<GridLayout>();
    const Vec2 size = lines.front()->Size();
    float largest = 0;
    for (int columns = 1; columns <= std::ssize(lines); ++columns) {
        const auto rows = static_cast<float>((std::ssize(lines) + columns - 1) / columns);
        const float scale = std::min(
            {kLargestLine,
             kLinesRoom.x / (static_cast<float>(columns) * (size.x + grid.spacing.x)),
             kLinesRoom.y / (rows * (size.y + grid.spacing.y))});
        if (scale > largest) {
            largest = scale;
            grid.count = columns;
        }
    }
    grid.cellSize = {size.x * largest, size.y * largest};
    for (Node* line : lines)
        line->SetScale({largest, largest, 1});
}

void PayTableController::WriteAmounts(const Pays& pays) const {
    const std::uint64_t bet = MachineController::Instance().GameData().BetAmount();
    const std::uint64_t lineBet = CoreUtility::GetNormalizedBetAmount(Config(), bet);
    std::string text;
    for (const PayoutData* row : pays.rows) {
        const float ratio = PayoutHelper::GetRatio(bet, Config().BasicConfig, *row);
        const std::uint64_t amount = PayoutHelper::GetWinAmount(lineBet, ratio);
        text += (text.empty() ? "" : "\n") + ("<color=#C9B4FF>" + CountOf(*row)) + "</color>  " +
            PrizeOf(*row, bet, StringUtility::ConvertDigitalULongToString(amount));
    }
    pays.text->text = text;
}

// The window of the reels, with the cells of the line lit.
void PayTableController::AddLine(const PaylineConfig::Line& line) {
    const BasicConfig& basic = Config().BasicConfig;
    Node* view = Instantiate("Game/PayTableLine.json", _lineCells);
    Node* number = view->Find("Number");
    number->Get<Text>()->text = std::to_string(line.Id);
    Mesh& mesh = *view->Find("Cells")->Get<Mesh>();
    const int columns = basic.IsMultiRowMachine ? basic.MultiRowMachineColumn : basic.ReelCount;
    const float width = static_cast<float>(columns) * kLineCell.x;
    view->SetSize({width + 2 * number->Size().x, view->Size().y});
    number->SetPosition({-width / 2, 0, 0});
    for (int row = -1; row <= 1; ++row) {
        for (int column = 0; column < columns; ++column) {
            const bool isLit = basic.IsMultiRowMachine ? line.Offsets[(1 - row) * columns + column] != 0
                                                       : line.Offsets[column] == row;
            const float x = (static_cast<float>(column) - static_cast<float>(columns) / 2) * kLineCell.x;
            const float y = (static_cast<float>(row) - 0.5f) * kLineCell.y;
            const Vec2 size = kLineCell - Vec2{4, 4};
            for (const Vec2 corner :
                 {Vec2{x, y}, {x, y + size.y}, {x + size.x, y + size.y}, {x + size.x, y}}) {
                mesh.points.push_back(corner);
                mesh.colors.push_back(isLit ? kOnLine : kOffLine);
            }
        }
    }
}
