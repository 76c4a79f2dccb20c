#pragma once
#include "core/spin/PaylineConfig.h"
#include "ui/windows/PopUpControler.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
class ScrollView;
class Text;
} // namespace engine

class NewMachinePaytable;
struct PayoutData;

// The rules of the machine that is open, on a page each: what its symbols pay for the present bet and what
// stands for others, its bonus games, and its lines. All of it comes from the machine's tables.
class PayTableController : public PopUpControler {
    COMPONENT(PayTableController, PopUpControler)
public:
    void Open() override; // once at a time
    void OpenFirstTime(); // comes out of the button that opens it later
    void Show() override;

private:
    // One picture with all that it pays.
    struct Pays {
        engine::Ref<engine::Text> text;
        std::vector<const PayoutData*> rows;
    };

    void Build();
    engine::Text& AddCell(const std::vector<std::string>& symbols);
    void AddWilds();
    void AddPayouts();
    void AddGames();
    void AddLines();
    void FitLines();
    void AddLine(const PaylineConfig::Line& line);
    void WriteAmounts(const Pays& pays) const;

    engine::Ref<engine::Animator> _animator;
    engine::Ref<NewMachinePaytable> _paytable;
    engine::Ref<engine::Node> _cells, _closeButton;
    engine::Ref<engine::Node> _games, _gameSymbols; // a page, and a place on it
    engine::Ref<engine::Node> _lines, _lineCells;
    engine::Ref<engine::Text> _bet, _rules;
    engine::Ref<engine::ScrollView> _scroll;

    std::vector<Pays> _pays;
};
