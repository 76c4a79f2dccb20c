#pragma once
#include "core/spin/PaylineConfig.h"
#include "shell/windows/PopUpControler.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
class Mesh;
class ScrollView;
class Text;
} // namespace engine

struct PayoutData;

// The rules of the machine that is open: what its symbols pay for the present bet, what stands for others,
// and its lines. All of it comes from the machine's tables.
class PayTableController : public PopUpControler {
    COMPONENT(PayTableController, PopUpControler)
public:
    void Open() override; // once at a time
    void OpenFirstTime(); // comes out of the button that opens it later
    void Show() override;
    void Hide() override;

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
    void WriteRules(); // of the bonus games
    void AddLine(const PaylineConfig::Line& line);
    void WriteAmounts(const Pays& pays) const;

    engine::Ref<engine::Animator> _animator;
    engine::Ref<engine::Node> _panel, _cells, _lines, _closeButton;
    engine::Ref<engine::Text> _bet, _rules;
    engine::Ref<engine::ScrollView> _scroll;

    std::vector<Pays> _pays;
    bool _isOpen = false; // or waits for its turn
};
