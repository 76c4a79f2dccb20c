#pragma once
#include "ui/windows/PopUpControler.h"

namespace engine {
class Text;
} // namespace engine

class JackpotScore;

// Offers a player whose bet is too low for the jackpot to raise it.
class JackpotSelectBehaviour : public PopUpControler {
    COMPONENT(JackpotSelectBehaviour, PopUpControler)
public:
    void Show() override;

    void ApplyDefaultBet();
    void ApplyJackpotMinBet();

private:
    void Apply(std::uint64_t bet);

    engine::Ref<JackpotScore> _jackpotScore;
    engine::Ref<engine::Text> _defaultBetText, _jackpotMinBetText;
};
