#pragma once
#include "tables/WheelData.h"

#include <memory>
#include <vector>

// One wheel of a machine.
class WheelConfig {
public:
    explicit WheelConfig(std::shared_ptr<const WheelSheet> sheet);

    const std::vector<WheelData>& DataArray() const { return _sheet->DataArray; }
    float ProbSum() const { return _probSum; }
    const WheelData* GetFetchData(float value) const; // null past the sum
    int GetLayerCount() const;

private:
    std::shared_ptr<const WheelSheet> _sheet;
    float _probSum = 0;
};
