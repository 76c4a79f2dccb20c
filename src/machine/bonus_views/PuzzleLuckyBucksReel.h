#pragma once
#include "engine/core/Component.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
class Image;
}

class LuckyBucksConfig;

// In units a second, and units a second in each second.
struct LuckyBucksRollConfig {
    float Speed, Acceleration;
    float StopSpeed; // to which it slows down before it halts
};

// A strip of bills and blanks that flies past a window, from left to right.
class PuzzleLuckyBucksReel : public engine::Component {
    COMPONENT(PuzzleLuckyBucksReel, engine::Component)
public:
    void Init(const LuckyBucksConfig& config);
    engine::Step Spin(LuckyBucksRollConfig roll); // until it halts, some time after Stop
    void Stop(int bill) { _bill = bill; }         // 0 is a blank
    const std::string& Bills() const { return _bills; }

private:
    int FirstRow() const; // the leftmost one that has a cell
    int BillAt(int row) const;
    void FindStop(int rowBefore);
    void MoveTo(float place, bool isBlurred = false);

    std::vector<engine::Ref<engine::Image>> _cells; // take turns in showing rows
    std::string _bills; // their pictures, without the number. Alone it is one that flies past

    const LuckyBucksConfig* _config = nullptr;
    float _place = 0;         // of row 0
    std::optional<int> _bill; // to halt at
    std::optional<int> _stop; // the row at which it halts
};
