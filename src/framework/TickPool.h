#pragma once
#include "framework/Callback.h"
#include "framework/Singleton.h"

#include <vector>

// Calls back when a time stamp is reached. Each ticker has an index, the lowest that is free. It is free
// again once the end action has returned, unless that has given the ticker a new end. Forget the index in the
// end action: the next ticker may get it.
class TickPool : public Singleton<TickPool> {
    COMPONENT(TickPool, Singleton<TickPool>)
public:
    static constexpr int kNoTicker = -1;

    int RegisterTicker(std::uint64_t endTime, Callback<> endAction); // kNoTicker if the end is past
    bool UnRegisterTicker(int index);                                // false if none has this index
    bool UpdateTicker(int index, std::uint64_t endTime, Callback<> endAction);
    bool IsTickerWorking(int index) const;

    void OnFrame() override;

private:
    enum class State { Free, Counting, Ending };
    struct Ticker {
        State state = State::Free;
        std::uint64_t endTime = 0; // seconds since 1970, UTC
        Callback<> endAction;
    };

    std::vector<Ticker> _tickers; // by index
};
