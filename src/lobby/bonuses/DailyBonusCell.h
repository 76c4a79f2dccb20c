#pragma once
#include "engine/core/Component.h"

#include <string>

namespace engine {
class Animator;
class Image;
class Text;
} // namespace engine

// One day's board in the window of the daily bonus.
class DailyBonusCell : public engine::Component {
    COMPONENT(DailyBonusCell, engine::Component)
public:
    void UpdateView(int day, bool isToday);
    void ShowLowerBonus(int day);                              // what it would pay without a long absence
    engine::Step PlayBonusTextNumTick(int day, float seconds); // counts up from there
    void PlayShowAnima();                                      // it can be collected
    engine::Step PlayGotAnima();                               // and is

private:
    void ShowExtras(int day);

    engine::Ref<engine::Animator> _animator;
    engine::Ref<engine::Image> _board, _pile;
    engine::Ref<engine::Node> _contents, _extras, _gotTag;
    engine::Ref<engine::Text> _dayText, _bonusText;
    std::string _extraTemplate; // what comes on top of the credits
};
