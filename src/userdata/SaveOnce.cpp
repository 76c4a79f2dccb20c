/*
 * Pairs HoldSaves() with ReleaseSaves() by scope, and saves when the release returns true.
 */
#include "userdata/SaveOnce.h"

#include "userdata/UserBasicData.h"

SaveOnce::SaveOnce() {
    UserBasicData::Instance().HoldSaves();
}

SaveOnce::~SaveOnce() {
    UserBasicData& records = UserBasicData::Instance();
    if (records.ReleaseSaves())
        records.Save();
}
