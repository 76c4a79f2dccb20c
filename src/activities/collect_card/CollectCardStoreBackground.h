#pragma once
#include "activities/ActivityStoreBackGround.h"

// The store's ground while cards come with its packages. Its info button leads to the older album.
class CollectCardStoreBackground : public ActivityStoreBackGround {
    COMPONENT(CollectCardStoreBackground, ActivityStoreBackGround)
public:
    void OnInfoClick();
};
