#pragma once
#include <string>
#include <string_view>

// Hides the tables that the game ships from curious eyes. Equal input gives equal output.
namespace EncryptUtility {

// AES-256 in CBC mode; key and start vector come from the password.
std::string AES_Encrypt(std::string_view plain, std::string_view password);
std::string AES_Decrypt(std::string_view cipher, std::string_view password); // throws if either is wrong

// With the build key, which changes with every major or minor version.
std::string AES_Encrypt(std::string_view plain);
std::string AES_Decrypt(std::string_view cipher);

std::string GetRabbitHole(); // the build key

} // namespace EncryptUtility
