#pragma once
#include "engine/widgets/ListView.h"
#include "ui/windows/PopUpWithExitButton.h"

#include <vector>

namespace engine {
class Text;
} // namespace engine

struct CurrencyChangeEvent;

// The exchange: the player's moments coins, and the rewards that they buy.
class MomentsMainView : public PopUpWithExitButton, public engine::ListSource {
    COMPONENT(MomentsMainView, PopUpWithExitButton)
public:
    void OnCreate() override;
    void OnEnable() override;
    void OnDetailClick();

private:
    int CellCount() override;
    float CellSize(int /*index*/) override { return _rowHeight; }
    engine::Node* ShowCell(engine::ListView& list, int index) override;
    void OnCurrencyChange(const CurrencyChangeEvent& event);
    void ShowRewards();

    engine::Ref<engine::Text> CoinText;
    engine::Ref<engine::ListView> _table;
    engine::Ref<engine::Node> _hint; // while there are no rewards
    std::string _rowTemplate;        // with a few cells
    float _rowHeight = 100;
    std::vector<std::string> _campaignIds;
};
