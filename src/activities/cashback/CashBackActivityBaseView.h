#pragma once
#include "ui/windows/PopUpWithExitButton.h"

#include <string>
#include <vector>

namespace engine {
class Text;
} // namespace engine

class SimpleCountDown;
enum class ActivityType;
struct ActivityStateChangeEvent;

// A window about wins that come back: how much waits for the player, and a button for what to do next. It
// closes with its event, even while it waits for its turn.
class CashBackActivityBaseView : public PopUpWithExitButton {
    COMPONENT(CashBackActivityBaseView, PopUpWithExitButton)
public:
    void Open() override;
    void Hide() override { Leave(/*isForGood=*/true); }
    void OnActionClick(); // closes the window first

    static std::string FormatShare(float share); // 0.055 is 5.5%

protected:
    // With a count-down the window closes at the end of it.
    void InitView(std::uint64_t endDate, std::uint64_t prize, bool couldCollect);
    void UpdatePrize(std::uint64_t prize, bool couldCollect);

    Callback<> _actionClick;

private:
    void OnActivityStateChange(const ActivityStateChangeEvent& event);

    ::ActivityType ActivityType{};
    engine::Ref<engine::Text> prizeText;
    engine::Ref<SimpleCountDown> countDown;                               // optional
    std::vector<engine::Ref<engine::Node>> collectObjects, actionObjects; // the others while nothing waits
};
