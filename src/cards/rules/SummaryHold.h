#pragma once

// While one lives no summary of new cards opens: somebody shows them in his own way, or asks for the summary
// later. Windows may keep one.
class SummaryHold {
public:
    SummaryHold() { ++_count; }
    ~SummaryHold() { --_count; }
    SummaryHold(const SummaryHold&) = delete;
    SummaryHold& operator=(const SummaryHold&) = delete;

    static bool IsHeld() { return _count > 0; }

private:
    inline static int _count = 0;
};
