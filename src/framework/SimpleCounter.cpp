/*
 * Adds up time against a target; a target of 0 means stopped.
 */
#include "framework/SimpleCounter.h"

void SimpleCounter::StartCounter(float t, int repeat) {
    _target = t;
    _counter = 0;
    _repeat = repeat;
}

bool SimpleCounter::Counter(float c) {
    if (!IsCountering())
        return false;
    _counter += c;
    if (_counter < _target)
        return false;
    ClearCounter();
    return true;
}

void SimpleCounter::ClearCounter() {
    if (_repeat == 0) {
        StopCounter();
        return;
    }
    // With a target of 2 and 5 reached, 3 remain, enough for the next call.
    _counter -= _target;
    if (_repeat > 0)
        --_repeat;
}
