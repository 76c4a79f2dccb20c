#pragma once
#include "ui/windows/PopUpControler.h"

namespace engine {
class Animator;
class Text;
} // namespace engine

class DailyBonusCell;
struct UserDataLoadEvent;

// The window of the daily bonus: a board for each day, and the button that collects today's. Players who come
// back after a long time are greeted first, and see the boards grow.
class DailyBonusPopView : public PopUpControler {
    COMPONENT(DailyBonusPopView, PopUpControler)
public:
    void OnStart() override;
    void Show() override;
    void Hide() override;
    void OnCollectClick();

private:
    void OnUserDataLoad(const UserDataLoadEvent& event);
    void UpdateView();
    engine::Step Present();
    engine::Step Collect();
    void ShowGain();

    engine::Ref<engine::Animator> _animator;
    std::vector<engine::Ref<DailyBonusCell>> _cells;
    engine::Ref<engine::Node> _collect;
    engine::Ref<engine::Text> _note, _total; // a line for the player, and what today pays

    int _today = 0; // the board that can be collected
    bool _isPaid = false, _mustShowGain = false;
};
