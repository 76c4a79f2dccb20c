#pragma once
#include "framework/SimpleSingleton.h"
#include "utility/RandomUtility.h"

#include <cstdint>
#include <vector>

struct BookedRound;
struct CollectCardData;

struct RevealedCard {
    const CollectCardData* card;
    bool hasCollected; // it was in the album before, and has paid its reward
};

// The older album, which never ends. Rounds bring cards that lie face down until the player reveals them. One
// that comes again pays credits, and so does each group that is complete, once.
//
// What a round brings is in the save that ends it, and what is revealed or collected in one save with what it
// pays: a card counts once, whenever the game is killed.
class CollectCardManager : public SimpleSingleton<CollectCardManager> {
public:
    void Init();

    // Draws what a round with this bet brings. Better bets bring more cards, and more stars.
    std::vector<const CollectCardData*>
    TryCollectCard(std::uint64_t bet, IRandomGenerator& generator = RandomUtility::SharedGenerator());
    int GetMaxStarByBet(std::uint64_t bet) const; // that such a card can have; 0 if there are none

    int GetNeedRevealCardNumber() const;
    std::vector<RevealedCard> RevelCard(); // all of them

    bool CollectGroupReward(int group); // false if it can't be collected
    bool CanCollectGroupReward(int group) const;
    bool CollectedGroupReward(int group) const;

    // Different cards in the album.
    bool IsCardCollect(const CollectCardData& card) const;
    int GetCollectNumByGroup(int group) const;
    int GetTotalCollectCount() const;

private:
    void OnBookRound(const BookedRound& round);
    bool IsNewPlayer() const;
    bool AddCard(const CollectCardData& card); // true if it was there already
};
