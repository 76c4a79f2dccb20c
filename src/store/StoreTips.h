#pragma once
#include "engine/core/Enum.h"
#include "ui/windows/PopUpControler.h"

namespace engine {
class Text;
} // namespace engine

ENUM(StoreTipType, None, Waiting, Cancle, Success, Failed, Discount)

// Tells where a purchase stands, over everything that is open. There is one for the whole run, and it shows
// one thing at a time: first what was bought, then that it has used a discount, or that another purchase has
// failed meanwhile.
class StoreTips : public PopUpControler {
    COMPONENT(StoreTips, PopUpControler)
public:
    void Open() override { Show(); }
    void Close() override;

    void ShowTips(StoreTipType type, std::uint64_t credits = 0, std::uint64_t vipPoints = 0);
    void HideAllTips();
    StoreTipType Shown() const { return _shown; }

private:
    engine::Step Effect(std::uint64_t coins);

    std::vector<engine::Ref<engine::Node>> _tips; // by type, from Waiting on
    engine::Ref<engine::Text> Coins;              // that were bought
    engine::StepHandle _rollUp;
    StoreTipType _shown = StoreTipType::None, _afterSuccessType = StoreTipType::None;
};
