#pragma once
#include "core/spin/CoreConfig.h"
#include "events/CreditsEvents.h"
#include "framework/SimpleSingleton.h"
#include "framework/TovrelEventManager.h"

enum class CreditsChangeSource { Pay = 0, Win = 1, Spin = 20001, None = 20007 };

// The one way in which credits change.
class CreditsManager : public SimpleSingleton<CreditsManager> {
public:
    std::uint64_t Credits() const { return _credits; }
    void AddCredits(std::uint64_t amount, CreditsChangeSource source, bool /*save*/ = true) {
        _credits += amount;
        TovrelEventManager::instance().Raise(CreditsChangeEvent{static_cast<std::int64_t>(amount), source});
    }
    void SubtractCredits(std::uint64_t amount, CreditsChangeSource source, bool /*save*/ = true) {
        if (_credits < amount)
            return;
        _credits -= amount;
        TovrelEventManager::instance().Raise(CreditsChangeEvent{-static_cast<std::int64_t>(amount), source});
    }
    void OutOfCredits() { TovrelEventManager::instance().Raise(OutOfCreditsEvent{_credits}); }

private:
    std::uint64_t _credits = CoreConfig::Instance().MiscConfig().InitCredits;
};
