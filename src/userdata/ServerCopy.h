#pragma once
#include <nlohmann/json_fwd.hpp>

struct LevelData;

// The server's copy of the player's data beside what this device has. Where both have gone on from the last
// copy that they had in common, one of them has to go: without a question only if nothing was won on that
// side since. Mail never goes, for the server deletes it once a device has received it.
namespace ServerCopy {

using Json = nlohmann::ordered_json;

Json MiscOf(const Json& copy, const char* member); // null if the copy doesn't tell it
LevelData LevelOf(const Json& copy);               // in whole points

// Whoever has come further. At a tie it is this device, unless only the server's copy has won something or,
// if nobody has, has changed.
bool IsLocalDataNewer(const Json& copy);
bool HasOlderDataWon(const Json& copy); // or paid for something that the newer data lacks

// All of these save the player's data.
void NoteUpload(const Json& copy); // before it leaves, since the reply may be lost
void NoteShared(const Json& copy); // it is here and on the server
void TakeOver(const Json& copy);   // throws std::exception, and changes nothing, if it is damaged
void Overrule(const Json& copy);   // the next upload takes its place

} // namespace ServerCopy
