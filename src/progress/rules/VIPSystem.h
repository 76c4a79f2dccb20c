#pragma once
#include "engine/core/Event.h"
#include "framework/SimpleSingleton.h"

#include <string>

struct VIPData;

// The player's VIP level, which follows from the points that purchases and levels give.
class VIPSystem : public SimpleSingleton<VIPSystem> {
public:
    VIPSystem();

    void AddVIPPoint(int points, bool save);

    int Level() const;
    int Points() const;
    static std::string LevelTitle(int level);        // "GOLD VIP"
    static std::string AdditionText(float addition); // "+50%"
    const VIPData* GetCurrVIPInforData() const;
    const VIPData* GetNextLevelVIPInforData() const; // at the top the same

    engine::Event<> VIPLevelDataChangeEvent; // points were added
};
