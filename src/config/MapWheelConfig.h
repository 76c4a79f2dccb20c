#pragma once
#include "config/ConfigTable.h"
#include "tables/MapWheelData.h"

#include <optional>

// A wheel of prizes. Its pointer begins in the middle of cell 0.
struct MapWheel {
    std::vector<MapWheelData> MapWhellCells;

    int TotalWeight() const;
    int GetWheelIndexByWeight(int weight) const; // of the cell for a draw below the total weight
};

// The wheels of the lobby; 1 is that of the hourly bonus.
class MapWheelConfig : public ConfigTable<MapWheelConfig, MapWheelData> {
public:
    static constexpr const char* Name = "MapWheel";
    static void Check(const std::vector<MapWheelData>& rows, const TellMistake& tell);

    // With the prizes for this level of the player; none if there is no such wheel.
    std::optional<MapWheel> GetMapWheelById(int id, int level) const;
};
