#pragma once
#include "progress/unlocking/SystemEntranceBase.h"

// The way to the missions.
class QuestEntrance : public SystemEntranceBase {
    COMPONENT(QuestEntrance, SystemEntranceBase)
public:
    void OnQuestClick();
};
