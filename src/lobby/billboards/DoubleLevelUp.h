#pragma once
#include "ui/billboards/BillBoardBase.h"

class CountDown;

// Announces the weekly day of double experience on its eve, and tells on the day how long it still lasts. On
// all other days it leaves the carousel at once.
class DoubleLevelUp : public BillBoardBase {
    COMPONENT(DoubleLevelUp, BillBoardBase)
public:
    void OnStart() override;

private:
    void SetState();

    engine::Ref<engine::Node> StartImage, EndImage; // what the eve shows, and the day
    engine::Ref<CountDown> TimeText;
};
