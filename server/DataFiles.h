#pragma once
#include "server/Routes.h"

// What the server remembers: plain files in its data folder, for testers to read and change. Each has an
// example here of what the routes rely on.
namespace server {

// An empty object if there is no such file. What makes no sense in it, perhaps since a tester or an earlier
// version wrote it, stops nobody: it is left out, and the file as it was is kept beside the new one.
Json ReadDataFile(const State& state, const std::string& name);
void WriteDataFile(const State& state, const std::string& name, const Json& json);

} // namespace server
