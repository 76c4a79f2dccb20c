/*
 * Answers with one search by name which version a machine has.
 */
#pragma once
#include "config/ConfigTable.h"
#include "tables/RemoteMachineVersionData.h"

// The versions of machines' downloads that this application wants.
class RemoteMachineVersionConfig : public ConfigTable<RemoteMachineVersionConfig, RemoteMachineVersionData> {
public:
    static constexpr const char* Name = "RemoteMachineVersion";

    int GetVersion(std::string_view machineName) const {
        const RemoteMachineVersionData* row = Find(&RemoteMachineVersionData::Machine, machineName);
        // A machine without a row has version 1, so a row is needed only for another version.
        return row ? row->Version : 1;
    }
};
