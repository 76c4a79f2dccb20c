#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
} // namespace engine

enum class TournamentMatchSection;

// What the players of a section play for.
class CoinsPoolItem : public engine::Component {
    COMPONENT(CoinsPoolItem, engine::Component)
public:
    void SetValue(std::uint64_t credits, TournamentMatchSection section);

private:
    engine::Ref<engine::Text> SectionText, AllCoins;
};
