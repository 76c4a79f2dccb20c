#pragma once
#include "ui/windows/PopUpControler.h"

namespace engine {
class Text;
} // namespace engine

struct UserDataLoadEvent;

// Celebrates the rank that the player has reached in a tournament, and pays its prize. A change of scene only
// interrupts it: it comes again until the prize is paid.
class TournamentRewardUI : public PopUpControler {
    COMPONENT(TournamentRewardUI, PopUpControler)
public:
    // If there is a prize, and it is time for it: in the lobby or after a round, once the banner of a great
    // win and all other windows are gone.
    static void TryShowTournamentReward();

    void SetValue(int rank, std::uint64_t coins);
    void OnCollectButtonDown();

    void OnStart() override;
    void Show() override; // and ends auto spin
    void Hide() override { Leave(/*isForGood=*/true); }

private:
    void OnUserDataLoad(const UserDataLoadEvent&);

    engine::Ref<engine::Text> Num, Coins; // the rank, and its credits
    float TextAnimationTime = 2;          // seconds
};
