/*
 * Lets testers edit the numbers of the record and read the planned rolls. RefreshGamePath has the
 * opened activity plan a new path and then shows it; RefreshGameInfo only shows the present one,
 * as a range of steps, the cells with their snakes, ladders and rewards, and the dice.
 */
#include "activities/snakes/NewSnakeLadderTestController.h"

#include "activities/rules/ActivityManager.h"
#include "engine/view/Text.h"

COMPONENT_TYPE(NewSnakeLadderTestController, OPERATION(RefreshGamePath), OPERATION(RefreshGameInfo))

std::vector<PropsTestConsole::Value> NewSnakeLadderTestController::OwnValues() {
    // The console gets the addresses of the fields, so _data has to live as long as these values
    // are in use.
    return {
        {"ChessPlace", &_data.ChessPlace},
        {"StepCount", &_data.StepCount},
        {"RollDiceCount", &_data.RollDiceCount},
        {"CurrentDifficulty", &_data.CurrentDifficulty},
        {"NextLevelDifficulty", &_data.NextLevelDifficulty}};
}

void NewSnakeLadderTestController::WriteRecord() {
    // Cuts the number to a byte: 300 becomes 44.
    _data.Level = static_cast<std::uint8_t>(_data.Level); // no run has more of them
    PropsTestConsoleOf::WriteRecord();
}

void NewSnakeLadderTestController::RefreshGamePath() {
    if (auto* event = ActivityManager::Opened<NewSnakeLadderActivity>())
        event->RefreshGameManager();
    RefreshGameInfo();
}

void NewSnakeLadderTestController::RefreshGameInfo() {
    const auto* event = ActivityManager::Opened<NewSnakeLadderActivity>();
    // Without an opened activity the text stays as it is.
    if (!event)
        return;
    const NewSnakeLadderGame& game = event->Game();
    const NewSnakeLadderLevelConfig& board = event->Config().GetLevelData(event->UserData().Level);
    std::string cells, dice;
    // Cells and dice are collected in the same pass, so both lists have the same order.
    for (const NewSnakeLadderGame::Roll& roll : game.Path()) {
        const auto& cell = board.Cell(roll.cell);
        const std::string target = std::to_string(cell.skip_to);
        cells += std::to_string(roll.cell) + " ";
        // Asks the plan and not the prop, as the path was made with the flag it had then.
        if (cell.IsSnake() && !game.Data().removeSnakes)
            cells += "<color=#FF0000>[snake to " + target + "]</color>  ";
        if (cell.IsLadder())
            cells += "<color=#00FF00>[ladder to " + target + "]</color>  ";
        if (cell.cell_level >= 1)
            cells += "<color=#FFE900>[Get Reward]</color>  ";
        dice += std::to_string(roll.dice) + "  ";
    }
    _gameText->text = "Range: (" + std::to_string(game.Data().minStep) + " - " +
        std::to_string(game.Data().maxStep) + ")\nStep Count: " + std::to_string(game.Path().size()) + "\n" +
        cells + "\n \n----------------------\nDiceResults:  \n" + dice;
}
