#pragma once
#include <string>
#include <string_view>

// Hides the tables that the game ships, and parts of saved data, from curious eyes. Equal input gives equal
// output. All that reads throws std::runtime_error if the data is damaged or the password is wrong.
namespace EncryptUtility {

// AES-256 in CBC mode; key and start vector come from the password.
std::string AES_Encrypt(std::string_view plain, std::string_view password);
std::string AES_Decrypt(std::string_view cipher, std::string_view password);

// The same as text in Base64.
std::string EncryptText(std::string_view text, std::string_view password);
std::string DecryptText(std::string_view cipher, std::string_view password);

// With the build key, which changes with every major or minor version.
std::string AES_Encrypt(std::string_view plain);
std::string AES_Decrypt(std::string_view cipher);
std::string EncryptText(std::string_view text);
std::string DecryptText(std::string_view cipher);
std::string GetRabbitHole(); // the build key

std::string ToBase64(std::string_view data);
std::string FromBase64(std::string_view text);

std::string
GetMd5Text(std::string_view data); // 32 capital hexadecimal digits; tells whether data has changed
std::string GetSha256Text(std::string_view data); // 64 small hexadecimal digits; tells damaged downloads

} // namespace EncryptUtility

namespace DataEncrypter {
namespace EncryptUtility = ::EncryptUtility;
}

// The older form of texts, with one start vector for all.
namespace Encrypt {

std::string EncryptString(std::string_view plainText, std::string_view passPhrase);
std::string DecryptString(std::string_view cipherText, std::string_view passPhrase);

} // namespace Encrypt
