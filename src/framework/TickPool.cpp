/*
 * Keeps tickers in the slots of a vector and calls their end actions from OnFrame once network
 * time reaches their end. A slot goes from Free to Counting, is Ending while its action runs, and
 * is then freed for reuse. Slots are never removed, so an index stays valid.
 */
#include "framework/TickPool.h"

#include "framework/NetworkTimeHelper.h"
#include "utility/TimeUtility.h"

COMPONENT_TYPE(TickPool)

int TickPool::RegisterTicker(std::uint64_t endTime, Callback<> endAction) {
    if (TimeUtility::IsDatePast(endTime))
        return kNoTicker;
    auto ticker = std::ranges::find(_tickers, State::Free, &Ticker::state);
    if (ticker == _tickers.end())
        ticker = _tickers.emplace(ticker);
    *ticker = {State::Counting, endTime, std::move(endAction)};
    return static_cast<int>(ticker - _tickers.begin());
}

bool TickPool::UnRegisterTicker(int index) {
    if (!IsTickerWorking(index))
        return false;
    _tickers[index] = {};
    return true;
}

bool TickPool::UpdateTicker(int index, std::uint64_t endTime, Callback<> endAction) {
    if (!IsTickerWorking(index))
        return false;
    _tickers[index] = {State::Counting, endTime, std::move(endAction)};
    return true;
}

bool TickPool::IsTickerWorking(int index) const {
    // Ending counts as working, which lets an end action update its own ticker.
    return index >= 0 && index < std::ssize(_tickers) && _tickers[index].state != State::Free;
}

void TickPool::OnFrame() {
    const std::uint64_t now = NetworkTimeHelper::Instance().GetNowTimeStamp();
    // By index, since an end action may register a ticker and so move the vector's contents.
    for (std::size_t i = 0; i < _tickers.size(); ++i) {
        if (_tickers[i].state != State::Counting || now < _tickers[i].endTime)
            continue;
        _tickers[i].state = State::Ending;
        // Moved out first, so that the action survives a change to its own slot while it runs.
        if (const Callback<> end = std::move(_tickers[i].endAction))
            end();
        if (_tickers[i].state == State::Ending)
            _tickers[i] = {};
    }
}
