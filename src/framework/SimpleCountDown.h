#pragma once
#include "engine/core/Component.h"
#include "framework/Callback.h"

namespace engine {
class Text;
}

// Shows how much time is left until a time stamp, and calls back once when it is reached. It stands still
// while its text is hidden.
class SimpleCountDown : public engine::Component {
    COMPONENT(SimpleCountDown, engine::Component)
public:
    // Without a text for afterwards it goes on showing 00:00:00. An end that is past before a first frame has
    // counted is shown, but not called back.
    void Init(std::uint64_t endTime, std::string textWhenOverDue = {}, Callback<> onFinishCallback = {});
    void OnFrame() override;
    bool IsCounting() const { return _isCounting; }

    engine::Ref<engine::Text> countDown;

private:
    std::uint64_t _endTime = 0; // seconds since 1970, UTC
    std::string _textWhenOverDue;
    Callback<> _onFinishCallback;
    bool _isCounting = false;
};
