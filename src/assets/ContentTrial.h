#pragma once
#include "assets/AssetSources.h"

#include <string>

// Tries downloads before they count. Nothing of them reaches the game that is running.
namespace ContentTrial {

// The first mistake in the files of a live update, which will lie over what the application has built in.
// Empty if the game can use them all.
std::string FindFault(const AssetSources::LiveUpdate& update);

// The same for the bundle of an event. What it refers to may still be on its way, so nobody looks for that.
// In one that has passed before, the disk may have damaged a file, and the application's own tables may be
// others by now; pictures, which take longest, need no second look.
std::string FindFault(const engine::Bundle& event, bool hasPassed = false);

// For an update that has counted before: the application may be another one by now. What it cannot read comes
// from the next older source. Core settings and machines do so as a whole, since their tables belong
// together.
void LeaveOutFaults(AssetSources::LiveUpdate& update);

} // namespace ContentTrial
