#pragma once
#include "framework/SimpleSingleton.h"

#include <cstdint>

class UserLevelSystem : public SimpleSingleton<UserLevelSystem> {
public:
    void AddLevelXP(std::uint64_t /*points*/, bool /*save*/) {}
};
