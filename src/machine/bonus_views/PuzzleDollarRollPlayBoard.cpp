/*
 * Acts out offers whose bills have been rolled already. ShowOffer darkens the board, announces the
 * offer, lets lights search the ladders and then lights the given bills one by one, while the sum
 * is reckoned anew for each. Search and bills follow the world clock, so that they keep time with
 * the sound. Everything that lights a bill goes through _bills, which OnCreate builds from the
 * views. One of three panels below is shown at a time: the intro, the running sum or the finished
 * offer.
 */
#include "machine/bonus_views/PuzzleDollarRollPlayBoard.h"

#include "core/features/CoreDollarRoll.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/view/Text.h"
#include "ui/audio/AudioManager.h"
#include "utility/NumberText.h"
#include "utility/RandomUtility.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleDollarRollPlayBoard,
    FIELD(_dollars),
    FIELD(_offerCounter),
    FIELD(_intro),
    FIELD(_counterRoot),
    FIELD(_currentCounterRoot),
    FIELD(_lastOffer),
    FIELD(_offer),
    FIELD(_sum),
    FIELD(_current),
    FIELD(_bet),
    FIELD(_betName),
    FIELD(_left),
    FIELD(_sumPop),
    FIELD(_animator),
    FIELD(_greatBill),
    FIELD(_offerCounterTime),
    CLIP_EVENT(OnBills),
    CLIP_EVENT(OnFlashed),
    CLIP_EVENT(OnRolled))

namespace {

constexpr double kHighlightDelay = 2.8, kBetweenBills = 0.5;
// A beat is a quarter of 60 / 144 seconds, about 0.104. The 24 beats take 2.5 seconds, which
// leaves 0.3 of kHighlightDelay before the first bill.
constexpr double kDrumBeat = 60.0 / 144 / 4; // of M56_PreHighlight
constexpr int kDrumBeats = 24;
constexpr int kGreatBill = 50; // from here on the crowd looks up

struct Offer {
    const char* name;
    const char* left;
    AudioType sound;
};
constexpr Offer kOffers[CoreDollarRoll::kMostRolls] = {
    {"FIRST OFFER", "3 MORE ROLLS", AudioType::M56_FirstOffer},
    {"SECOND OFFER", "2 MORE ROLLS", AudioType::M56_SecondOffer},
    {"THIRD OFFER", "1 MORE ROLL", AudioType::M56_ThirdOffer},
    {"FINAL OFFER", "IT IS YOURS!", AudioType::M56_FinalOffer},
};

constexpr AudioType kPickSounds[] = {
    AudioType::M56_PickDollar1,
    AudioType::M56_PickDollar2,
    AudioType::M56_PickDollar3,
    AudioType::M56_PickDollar4,
    AudioType::M56_PickDollar5,
};

// Waits for a point in time instead of a span, so that frames that come late don't add up over
// many beats.
Wait UntilTime(double time) {
    return Until([time] { return World::Current().clock.Time() >= time; });
}

} // namespace

void PuzzleDollarRollPlayBoard::OnCreate() {
    for (const Ref<Animator>& view : _dollars) {
        const std::string& name = view->GetNode().Name();
        // The bill is read from the end of the node's name: Dollar_5 gives 5. A name that doesn't
        // end in a number after the underscore stands for the doubling bill, so renaming a node
        // changes what it counts as.
        const auto bet = NumberText::Read<int>(name.substr(name.rfind('_') + 1));
        _bills.push_back({bet.value_or(DollarRollResult::kDouble), view});
    }
}

void PuzzleDollarRollPlayBoard::Enter(std::uint64_t bet, const std::string& betName) {
    _betName->text = betName;
    _bet->text = "x " + StringUtility::ConvertDigitalULongToString(bet);
    _lastOffer->SetActive(false);
    ShowPanel(*_intro);
}

Step PuzzleDollarRollPlayBoard::Flash() {
    AudioManager::PlaySound(AudioType::M56_StartEffect);
    _animator->SetTrigger("Flash");
    co_await _animator->NextEvent("OnFlashed");
}

Step PuzzleDollarRollPlayBoard::TryAgain() {
    _animator->SetTrigger("TryAgain");
    co_await _animator->NextEvent("OnRolled");
}

void PuzzleDollarRollPlayBoard::OnBills(int bet) {
    for (const DollarStruct& bill : _bills) {
        if (bet == 0 || bill.bet == bet)
            bill.view->SetTrigger("flash");
    }
}

Step PuzzleDollarRollPlayBoard::ShowOffer(int offer, std::vector<int> bills) {
    const bool isLast = offer == CoreDollarRoll::kMostRolls;
    // Light looks for bills that aren't lit, so the marks of the last offer have to go along with
    // its lights.
    for (DollarStruct& bill : _bills) {
        bill.isLit = false;
        bill.view->SetTrigger("dark");
    }
    for (int lamp = 0; lamp < std::ssize(_offerCounter); ++lamp)
        _offerCounter[lamp]->SetActive(lamp < offer);
    _offer->text = kOffers[offer - 1].name;
    _sum->text = "?";
    _lastOffer->SetActive(isLast);
    ShowPanel(*_counterRoot);
    AudioManager::PlaySound(kOffers[offer - 1].sound);
    co_await Seconds(_offerCounterTime);

    AudioManager::PlaySound(AudioType::M56_PreHighlight);
    _animator->SetTrigger(isLast ? "LastSearch" : "Search");
    // Taken before the search starts, so the search is part of the delay and doesn't push the
    // bills back.
    const double start = World::Current().clock.Time() + kHighlightDelay;
    co_await Search(isLast ? 2 : 1);
    _animator->SetTrigger("Idle");
    DollarRollResult ladder;
    for (const int bet : bills) {
        // The size is the number of bills lit so far: the first comes at start, the second half a
        // second later, the third after a full second.
        co_await UntilTime(start + static_cast<double>(ladder.Bets.size()) * kBetweenBills);
        ladder.Bets.push_back(bet);
        Light(ladder);
    }
    // The last bill gets its half second, too, before the lit ones tip.
    co_await UntilTime(start + static_cast<double>(bills.size()) * kBetweenBills);

    for (const DollarStruct& bill : _bills) {
        if (bill.isLit)
            bill.view->SetTrigger("tip");
    }
    _current->text = _sum->text;
    _left->text = kOffers[offer - 1].left;
    ShowPanel(*_currentCounterRoot);
}

// Lights that look for the ladder, ever faster. Then the board holds its breath.
Step PuzzleDollarRollPlayBoard::Search(int lights) {
    const double start = World::Current().clock.Time();
    // The first half goes in steps of two beats, the second in single ones: 0, 2 and so on to 10,
    // then 12, 13 up to 23. That makes 6 slow glances and 12 quick ones.
    for (int beat = 0; beat < kDrumBeats; beat += beat < kDrumBeats / 2 ? 2 : 1) {
        co_await UntilTime(start + beat * kDrumBeat);
        for (const DollarStruct& bill : RandomUtility::RollListWithoutGenerator(_bills, lights))
            bill.view->SetTrigger("glance");
    }
}

void PuzzleDollarRollPlayBoard::Light(const DollarRollResult& ladder) {
    const int bet = ladder.Bets.back();
    // The ladder so far is valued as a whole, by the same function that gives the final offer, so
    // the last sum shown agrees with what is paid.
    _sum->text = std::to_string(CoreDollarRoll::TakeOffer(ladder));
    _sumPop->SetTrigger("pop");
    // From the fifth bill on the last sound repeats: 7 bills give min(7, 5) - 1 = 4. The ladder
    // must hold at least one bill, which ShowOffer has just added.
    AudioManager::PlaySound(kPickSounds[std::min(ladder.Bets.size(), std::size(kPickSounds)) - 1]);

    // The board can have several bills of one value. One that is still dark is picked at random,
    // so a value that comes twice lights two different bills.
    std::vector<DollarStruct*> dark;
    for (DollarStruct& bill : _bills) {
        if (bill.bet == bet && !bill.isLit)
            dark.push_back(&bill);
    }
    if (dark.empty())
        return; // a sheet with more bills of a kind than the board has
    DollarStruct& bill = *RandomUtility::RandomIndexWithoutRandomGenerator(dark);
    bill.isLit = true;
    bill.view->SetTrigger("light");
    if (bet < kGreatBill)
        return;
    AudioManager::PlaySound(AudioType::M56_Start);
    _greatBill->GetNode().SetWorldPosition(bill.view->GetNode().WorldPosition());
    _greatBill->Play();
}

void PuzzleDollarRollPlayBoard::ShowPanel(const Node& panel) {
    // Panels are compared by address, so the argument has to be one of these three nodes; with
    // another one all three would be hidden.
    for (const Ref<Node>& node : {_intro, _counterRoot, _currentCounterRoot})
        node->SetActive(node.Get() == &panel);
}
