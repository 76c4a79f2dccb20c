/*
 * Swaps the place of a bonus game in and out while the curtain is closed. The view's own node is
 * switched on before the curtain first moves and off only after it has opened for the last time.
 */
#include "machine/bonus_views/BonusPlaceView.h"

#include "engine/core/Node.h"
#include "engine/view/PictureLoad.h"
#include "machine/MachineController.h"
#include "ui/effects/ChangeCasinosCurtain.h"

using namespace engine;

COMPONENT_TYPE(BonusPlaceView, FIELD(_curtain), FIELD(_place))

Step BonusPlaceView::Enter() {
    _place->SetActive(false);
    GetNode().SetActive(true);
    ViewLoad place(*_place); // with room for the numbers of the game
    co_await _curtain->CloseCurtain();
    // The curtain stays closed until loading is done, however long that takes.
    while (!place.IsDone())
        co_await NextFrame();
    _place->SetActive(true);
    co_await _curtain->OpenCurtain();
}

Step BonusPlaceView::Leave(std::uint64_t prize, SmallGameMomentType moment) {
    // The prize is added only once the view is hidden.
    co_await Leave();
    MachineController::Instance().AddWinAmountForIndieGame(prize, moment, /*numberChange=*/true);
}

Step BonusPlaceView::Leave() {
    co_await _curtain->CloseCurtain();
    _place->SetActive(false);
    co_await _curtain->OpenCurtain();
    GetNode().SetActive(false);
}
