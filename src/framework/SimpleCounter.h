#pragma once

// Tells its owner, who feeds it with the seconds that pass, when a period has elapsed.
class SimpleCounter {
public:
    // The counter stops after so many further periods; -1 is for ever.
    void StartCounter(float t, int repeat);
    void StopCounter() { *this = {}; }
    // True if a period is complete. One call completes one at most; what is over counts for the next.
    bool Counter(float c);
    void ClearCounter(); // completes the period now
    bool IsCountering() const { return _target != 0; }

private:
    float _target = 0, _counter = 0; // seconds
    int _repeat = 0;
};
