#pragma once
#include <string>

// Several accounts may be played on one device. Each has its own files; those of the guest have plain names.
namespace UserDataFileController {

std::string GetUserDataFileName(const std::string& name); // for the current login
void CreateSocialIDUserDataFile();                        // from the records as they are, if there is none
void LoadAllFile();                                       // after the account has changed, or its data
void SaveAllFile();

} // namespace UserDataFileController
