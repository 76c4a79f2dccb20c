/*
 * Registers member functions as event handlers on the one shared bus, raises events and compares
 * the log that the listeners write. The interest lies in who is called after handlers were added
 * twice, removed in the middle of a raise or replaced by a single one.
 */
#include "framework/TovrelEventManager.h"

#include <gtest/gtest.h>

#include <string>

namespace {

struct LevelupEvent {
    int NewLevel;
};
// It has the same shape as LevelupEvent, so only the class can keep their handlers apart.
struct VipLevelupEvent {
    int CurLevel;
};

TovrelEventManager& bus = TovrelEventManager::instance();

struct Listener : engine::Object {
    Listener(std::string name, std::string& log) : _name(std::move(name)), _log(log) {}

    void OnLevelup(const LevelupEvent& event) {
        _log += _name + std::to_string(event.NewLevel) + " ";
        // The removal happens while the bus is still calling the handlers of this very event.
        if (removes)
            bus.RemoveListener(removes, &Listener::OnLevelup);
    }
    void OnVipLevelup(const VipLevelupEvent&) { _log += "vip "; }

    Listener* removes = nullptr;

private:
    std::string _name;
    std::string& _log;
};

TEST(TovrelEventManager, CallsTheHandlersOfExactlyOneClassInOrder) {
    std::string log;
    Listener first("first", log), second("second", log);
    bus.AddListener(&first, &Listener::OnVipLevelup);
    // The third entry adds the first listener again and must not lead to a second call.
    for (Listener* listener : {&first, &second, &first})
        bus.AddListener(listener, &Listener::OnLevelup);
    first.removes = &second;
    bus.Raise(LevelupEvent{1});
    // Here the first listener removes the second once more, which must do no harm.
    bus.Raise(LevelupEvent{2});
    EXPECT_EQ(log, "first1 second1 first2 ") << "a removed handler is left out from the next raise on";
}

TEST(TovrelEventManager, LetsOneHandlerTakeThePlaceOfAll) {
    std::string log;
    Listener first("first", log), second("second", log), third("third", log);
    bus.AddListener(&first, &Listener::OnLevelup);
    bus.AddListener(&second, &Listener::OnLevelup);
    bus.AddListener(&first, &Listener::OnLevelup, true);
    bus.Raise(LevelupEvent{0});
    EXPECT_EQ(log, "first0 second0 ") << "one that is there already replaces nobody";

    log.clear();
    bus.AddListener(&third, &Listener::OnLevelup, true);
    // The first listener was replaced but still counts as added, so this call changes nothing.
    bus.AddListener(&first, &Listener::OnLevelup);
    bus.Raise(LevelupEvent{1});
    EXPECT_EQ(log, "third1 ") << "those replaced still count as added";

    // Removing it ends that state, so adding it afterwards works and puts it behind the third.
    bus.RemoveListener(&first, &Listener::OnLevelup);
    bus.AddListener(&first, &Listener::OnLevelup);
    bus.Raise(LevelupEvent{2});
    EXPECT_EQ(log, "third1 third2 first2 ");
}

} // namespace
