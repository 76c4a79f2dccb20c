#pragma once
#include "framework/Callback.h"

#include <algorithm>
#include <deque>
#include <memory>
#include <utility>

// A call with its arguments, to be made later. Copies are one message.
class SimpleMessage {
public:
    template <class Function, class... Arguments>
    SimpleMessage(Function callback, Arguments... arguments)
        : _call(std::make_shared<Callback<>>(std::bind_front(std::move(callback), std::move(arguments)...))) {
    }

    void Run() const { (*_call)(); }

    friend bool operator==(const SimpleMessage&, const SimpleMessage&) = default;

private:
    std::shared_ptr<const Callback<>> _call;
};

// Calls that an object puts off to a moment of its own choosing, such as the end of its frame:
//
//   _messageQueue.Add([this] { ShowNextSymbol(); });
//   ...
//   _messageQueue.Run();
class SimpleMessageQueue {
public:
    void Add(SimpleMessage message) { _messages.push_back(std::move(message)); }
    void Remove(const SimpleMessage& message) { // the first of them, if it was added more than once
        const auto found = std::ranges::find(_messages, message);
        if (found != _messages.end())
            _messages.erase(found);
    }
    void Clear() { _messages.clear(); }

    // In the order of their adding. Messages may add others, which run too, or clear the queue.
    void Run() {
        while (!_messages.empty()) {
            const SimpleMessage message = std::move(_messages.front());
            _messages.pop_front();
            message.Run();
        }
    }

private:
    std::deque<SimpleMessage> _messages;
};
