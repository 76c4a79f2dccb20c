#pragma once
#include "ui/windows/SimpleTipView.h"

namespace engine {
class Text;
} // namespace engine

// Puts the seal of a new stamp into the book. The fourth shows what the book has paid.
class StampPopWindow : public SimpleTipView {
    COMPONENT(StampPopWindow, SimpleTipView)
public:
    void Seal(int starCount, std::uint64_t reward); // with the new one

protected:
    void OnClose() override;

private:
    engine::Step Stamp(int starCount);

    std::vector<engine::Ref<engine::Node>> stampStars;
    engine::Ref<engine::Node> Hit;    // what flies about where the seal comes down
    engine::Ref<engine::Node> Reward; // of a full book, with the button
    engine::Ref<engine::Text> rewardText;
    bool _isBookFull = false;
};
