#pragma once
#include <string>

// Several accounts may be played on one device. Each has its own files; those of the guest have plain names.
namespace UserDataFileController {

std::string GetUserDataFileName(const std::string& name); // for the current login
// From the records as they are, if there is none. False if the disk refuses.
bool CreateSocialIDUserDataFile();
void LoadAllFile(); // after the account has changed, or its data
void SaveAllFile();

// All that this device keeps of the account, whichever login it was played with, and the device's own record.
// Nothing is saved any more in this run. If the game is killed meanwhile, the next start deletes the rest.
void DeleteAllFile();
void FinishDeletion(); // before any record is loaded

} // namespace UserDataFileController
