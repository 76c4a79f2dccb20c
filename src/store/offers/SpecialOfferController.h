#pragma once
#include "framework/SimpleSingleton.h"

struct LoadSceneFinishedEvent;

// Opens the one-time offer and the super offer where players may see them.
class SpecialOfferController : public SimpleSingleton<SpecialOfferController> {
public:
    void Init();

    void OnCloseStore(); // without a try to buy anything
    static void OnOutOfCredits();

private:
    void OnLoadSceneFinished(const LoadSceneFinishedEvent& event);
    void TakeTurn();

    bool _isSuperOffersTurn = false; // at every second visit to the lobby or the store, counted together
};
