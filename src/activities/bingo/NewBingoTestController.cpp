#include "activities/bingo/NewBingoTestController.h"

#include "activities/rules/ActivityManager.h"
#include "engine/view/Text.h"

#include <algorithm>

COMPONENT_TYPE(NewBingoTestController, OPERATION(ShowBingoes), OPERATION(RefreshGame), OPERATION(RefreshMap))

// Those on the card have a colour.
void NewBingoTestController::ShowBingoes() {
    const auto* event = ActivityManager::Opened<NewBingoActivity>();
    if (!event)
        return;
    const NewBingoUserData& record = event->UserData();
    std::string text = std::to_string(record.CollectedBingoes.size()) + " collected\nto be collected next:\n";
    for (const int bingo : event->GetForwardBingoes()) {
        const std::string number = std::to_string(bingo);
        const bool isOnCard = std::ranges::count(record.MapBingoes, bingo) > 0;
        text += (isOnCard ? "<color=#D3A94F>" + number + "</color>" : number) + ",";
    }
    _gameText->text = text;
}

void NewBingoTestController::RefreshGame() {
    if (auto* event = ActivityManager::Opened<NewBingoActivity>())
        event->RefreshGame(/*changeWinType=*/true);
    ShowBingoes();
}

void NewBingoTestController::RefreshMap() {
    _data.RefreshNewMapBingoes();
    SaveData();
    RefreshGame();
}
