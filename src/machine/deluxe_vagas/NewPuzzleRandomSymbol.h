#pragma once
#include "engine/core/Component.h"

#include <cstdint>

namespace engine {
class Image;
} // namespace engine

class BonusBetLabel;
struct CoreSymbol;

// One of the symbols that pass through a cell of M81's grid. It can be any symbol of the machine.
class NewPuzzleRandomSymbol : public engine::Component {
    COMPONENT(NewPuzzleRandomSymbol, engine::Component)
public:
    void SwitchSymbol(const CoreSymbol& symbol, std::uint64_t bet);
    void ChangeBlurEffect(bool isBlurred);

private:
    engine::Ref<engine::Image> _symbolImage, _blurImage;
    engine::Ref<BonusBetLabel> _label;
};
