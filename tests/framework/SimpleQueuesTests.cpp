/*
 * Runs callbacks through a message queue and a task queue and compares the words they say, in
 * order, with what is expected. The callbacks themselves add, clear and throw, since changes
 * during a run are the delicate part.
 */
#include "framework/SimpleMessageQueue.h"
#include "framework/SimpleTaskQueue.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>

namespace {

struct SimpleQueues : testing::Test {
    void Say(const std::string& word) { said += word + ' '; }
    std::string said;
};

TEST_F(SimpleQueues, RunMessagesInOrder) {
    SimpleMessageQueue queue;
    const SimpleMessage twice(&SimpleQueues::Say, this, "twice");
    queue.Add(twice);
    // Of the two equal messages Remove takes the earlier one, which leaves this one in front. What
    // it adds while running goes to the end and is still called by the same Run.
    queue.Add([&] {
        Say("first");
        queue.Add([&] { Say("last"); });
    });
    queue.Add(twice);
    queue.Remove(twice);
    queue.Run();
    EXPECT_EQ(said, "first twice last ");
    queue.Run();
    EXPECT_EQ(said, "first twice last ") << "each runs once";
}

TEST_F(SimpleQueues, KeepWhatAMessageAddsAfterClearing) {
    SimpleMessageQueue queue;
    // The queue is cleared while this message runs, yet its captured word is read afterwards, so
    // the queue must keep the running callback alive. The long text makes a released string more
    // likely to show.
    queue.Add([&, word = std::string("a word too long to be kept without memory of its own")] {
        queue.Clear();
        queue.Add([&] { Say("spin"); });
        Say(word.substr(0, 6));
    });
    queue.Add([&] { Say("cleared"); });
    queue.Run();
    EXPECT_EQ(said, "a word spin ");
}

TEST_F(SimpleQueues, RepeatATaskUntilItIsDone) {
    for (const bool removeAlways : {false, true}) {
        said.clear();
        SimpleTaskQueue queue(removeAlways);
        // The count lives in the callback, so the task has to be kept, not copied afresh, between
        // updates. The first try throws: without removeAlways it is tried again, with it the task
        // is dropped and the next one follows.
        queue.AddTask([&, tries = 0]() mutable {
            Say("try");
            if (++tries == 1)
                throw std::runtime_error("not yet");
            return true;
        });
        queue.AddTask([&] {
            Say("next");
            return true;
        });
        for (int i = 0; i < 4; ++i)
            queue.Update();
        EXPECT_EQ(said, removeAlways ? "try next " : "try try next ");
    }
}

} // namespace
