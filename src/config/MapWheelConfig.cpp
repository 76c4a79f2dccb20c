/*
 * Draws the winning cell of a wheel by weight, checks the table of wheels and builds one wheel
 * with prizes for a level. A draw starts with TotalWeight: a number from 0 to below it goes to
 * GetWheelIndexByWeight, which walks the same cells.
 */
#include "config/MapWheelConfig.h"

#include "config/NumericalInflationController.h"

int MapWheel::TotalWeight() const {
    int total = 0;
    for (const MapWheelData& cell : MapWhellCells)
        total += cell.Weight;
    return total;
}

// With weights 10, 30 and 60, a draw of 35 passes cell 0, leaves 25 and wins cell 1. A cell of
// weight 0 is passed over.
int MapWheel::GetWheelIndexByWeight(int weight) const {
    for (std::size_t i = 0; i < MapWhellCells.size(); ++i) {
        if (weight < MapWhellCells[i].Weight)
            return static_cast<int>(i);
        weight -= MapWhellCells[i].Weight;
    }
    engine::LogWarning("a wheel has no cell for the draw; the first one wins");
    return 0;
}

void MapWheelConfig::Check(const std::vector<MapWheelData>& rows, const TellMistake& tell) {
    std::map<int, int> angles, weights; // of each wheel
    for (const MapWheelData& row : rows) {
        angles[row.Id] += row.Angle;
        weights[row.Id] += row.Weight;
    }
    // Needs a second pass, as the sums are known only after the last row.
    for (std::size_t row = 0; row < rows.size(); ++row) {
        const int id = rows[row].Id;
        if (angles[id] != 360)
            tell(row, "Angle", "all of wheel " + std::to_string(id) + " must be 360 together");
        if (weights[id] == 0)
            tell(row, "Weight", "no cell of wheel " + std::to_string(id) + " can win");
    }
}

std::optional<MapWheel> MapWheelConfig::GetMapWheelById(int id, int level) const {
    MapWheel wheel;
    // Each cell is a copy, so the table keeps its own prizes and no call inflates them twice.
    for (MapWheelData cell : Rows()) {
        if (cell.Id != id)
            continue;
        cell.Reward = NumericalInflationController::Instance()
                          .InflateCredits(InflatioType::HourBonus, cell.Reward, level)
                          .Truncate<std::int64_t>();
        wheel.MapWhellCells.push_back(cell);
    }
    return wheel.MapWhellCells.empty() ? std::nullopt : std::optional(wheel);
}
