/*
 * Encrypts and decrypts with AES-256 in CBC mode, and makes digests, hexadecimal text and Base64.
 * Both families of functions end in Cipher and differ in where key and start vector come from:
 * EncryptUtility derives both from the password through KeysOf, while Encrypt derives only the key
 * and takes the vector from the build settings. The forms without a password use the build key.
 * Each reading function undoes the steps of its writing partner in reverse order, so a change to
 * salt, iterations or vector makes existing data unreadable.
 */
#include "utility/EncryptUtility.h"

#include "BuildSettings.h"

#include <openssl/evp.h>

#include <array>
#include <cstdio>
#include <map>
#include <memory>
#include <mutex>
#include <stdexcept>

namespace {

constexpr int kKeyLength = 32, kVectorLength = 16, kBlockLength = 16;

const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

std::string
Cipher(std::string_view input, const unsigned char* key, const unsigned char* vector, bool isEncrypting) {
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(
        EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes when encrypting: 5 bytes become 16, and 16 become 32. One spare
    // block is therefore enough.
    std::string output(input.size() + kBlockLength, '\0');
    auto* to = reinterpret_cast<unsigned char*>(output.data());
    int length = 0, rest = 0;
    // The steps must run in this order, and || stops at the first that fails. Final writes the
    // last block behind what Update wrote; when decrypting, it also checks the padding and fails
    // if that is malformed. The context is freed even when this throws.
    if (!EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, key, vector, isEncrypting) ||
        !EVP_CipherUpdate(context.get(), to, &length, Bytes(input), static_cast<int>(input.size())) ||
        !EVP_CipherFinal_ex(context.get(), to + length, &rest))
        throw std::runtime_error(
            isEncrypting ? "encryption failed" : "the data is damaged, or the key is wrong");
    output.resize(length + rest);
    return output;
}

// The key, then the vector. Making them takes longer than most texts do, and the game has few passwords.
using Keys = std::array<unsigned char, kKeyLength + kVectorLength>;
// Derives 48 bytes from the password on its first use and remembers them until the program ends.
// The lock is held during the derivation too, so a second thread that asks meanwhile waits and
// then finds the result. The caller gets a copy and needs no lock to read it.
Keys KeysOf(std::string_view password) {
    static std::mutex access;
    // std::less<> lets find take the string_view without building a string.
    static std::map<std::string, Keys, std::less<>> known;
    const std::lock_guard lock(access);
    if (const auto found = known.find(password); found != known.end())
        return found->second;
    constexpr std::string_view kSalt = BuildSettings::kEncryptionSalt;
    constexpr int kIterations = 1000;
    Keys keys;
    PKCS5_PBKDF2_HMAC_SHA1(
        password.data(),
        static_cast<int>(password.size()),
        Bytes(kSalt),
        kSalt.size(),
        kIterations,
        keys.size(),
        keys.data());
    return known[std::string(password)] = keys;
}

std::string CipherWithPassword(std::string_view input, std::string_view password, bool isEncrypting) {
    const Keys keys = KeysOf(password);
    return Cipher(input, keys.data(), keys.data() + kKeyLength, isEncrypting);
}

std::string CipherWithPhrase(std::string_view input, std::string_view passPhrase, bool isEncrypting) {
    constexpr int kIterations = 100;
    // The text's closing zero accounts for the one byte more.
    static_assert(sizeof BuildSettings::kInitVector == kVectorLength + 1);
    unsigned char key[kKeyLength];
    // The first nullptr means no salt; the last means that no start vector is derived, since the
    // fixed one is used.
    EVP_BytesToKey(
        EVP_aes_256_cbc(),
        EVP_sha1(),
        nullptr,
        Bytes(passPhrase),
        static_cast<int>(passPhrase.size()),
        kIterations,
        key,
        nullptr);
    return Cipher(input, key, Bytes(BuildSettings::kInitVector), isEncrypting);
}

// Returns the raw bytes of the hash, not text. The size is passed along because a hash may contain
// zero bytes.
std::string Digest(std::string_view text, const EVP_MD* method) {
    unsigned char hash[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(text.data(), text.size(), hash, &size, method, nullptr);
    return {reinterpret_cast<char*>(hash), size};
}

std::string Sha256(std::string_view text) {
    return Digest(text, EVP_sha256());
}

std::string ToHex(std::string_view data, const char* digits) {
    std::string text;
    for (const char c : data) {
        const auto byte = static_cast<unsigned char>(c);
        text += digits[byte / 16];
        text += digits[byte % 16];
    }
    return text;
}

} // namespace

std::string EncryptUtility::AES_Encrypt(std::string_view plain, std::string_view password) {
    return CipherWithPassword(plain, password, true);
}

std::string EncryptUtility::AES_Decrypt(std::string_view cipher, std::string_view password) {
    return CipherWithPassword(cipher, password, false);
}

std::string EncryptUtility::EncryptText(std::string_view text, std::string_view password) {
    // The password is hashed first, so this differs from ToBase64 of AES_Encrypt with the same
    // password. DecryptText hashes it likewise.
    return ToBase64(AES_Encrypt(text, Sha256(password)));
}

std::string EncryptUtility::DecryptText(std::string_view cipher, std::string_view password) {
    return AES_Decrypt(FromBase64(cipher), Sha256(password));
}

std::string EncryptUtility::AES_Encrypt(std::string_view plain) {
    return AES_Encrypt(plain, GetRabbitHole());
}

std::string EncryptUtility::AES_Decrypt(std::string_view cipher) {
    return AES_Decrypt(cipher, GetRabbitHole());
}

std::string EncryptUtility::EncryptText(std::string_view text) {
    return EncryptText(text, GetRabbitHole());
}

std::string EncryptUtility::DecryptText(std::string_view cipher) {
    return DecryptText(cipher, GetRabbitHole());
}

// Only the first two numbers of the version count: 2.13.4 gives 002013 and then the fixed end. A
// number that cannot be read stays 0, and the whole is cut after 31 characters.
std::string EncryptUtility::GetRabbitHole() {
    int major = 0, minor = 0;
    std::sscanf(BuildSettings::kVersion, "%d.%d", &major, &minor);
    char key[32];
    std::snprintf(key, sizeof key, "%03d%03d%s", major, minor, BuildSettings::kBuildKeyEnd);
    return key;
}

std::string EncryptUtility::ToBase64(std::string_view data) {
    // Every 3 bytes, or a last part of them, become 4 characters: 5 bytes give (5 + 2) / 3 * 4 =
    // 8, plus the zero, which the resize below drops.
    std::string text((data.size() + 2) / 3 * 4 + 1, '\0'); // the library ends it with a zero
    auto* to = reinterpret_cast<unsigned char*>(text.data());
    text.resize(EVP_EncodeBlock(to, Bytes(data), static_cast<int>(data.size())));
    return text;
}

std::string EncryptUtility::FromBase64(std::string_view text) {
    // For an empty text find_last_not_of gives npos, and adding 1 wraps it to 0, so end and
    // padding are both 0.
    const std::size_t end = text.find_last_not_of('=') + 1, padding = text.size() - end;
    std::string data(text.size() / 4 * 3 + 3, '\0');
    auto* to = reinterpret_cast<unsigned char*>(data.data());
    const int length = EVP_DecodeBlock(to, Bytes(text), static_cast<int>(text.size()));
    // The library skips white space at the ends and takes "=" for a digit.
    if (length < 0 || padding > 2 || text.substr(0, end).find_first_of("= \t\r\n") != text.npos)
        throw std::runtime_error("this is no text in Base64");
    // The library counts 3 bytes for each 4 characters, padding included. "YWI=" gives 3, less 1
    // for the padding, so "ab" remains.
    data.resize(length - padding);
    return data;
}

std::string EncryptUtility::GetMd5Text(std::string_view data) {
    return ToHex(Digest(data, EVP_md5()), "0123456789ABCDEF");
}

std::string EncryptUtility::GetSha256Text(std::string_view data) {
    return ToHex(Sha256(data), "0123456789abcdef");
}

std::string Encrypt::EncryptString(std::string_view plainText, std::string_view passPhrase) {
    return EncryptUtility::ToBase64(CipherWithPhrase(plainText, passPhrase, true));
}

std::string Encrypt::DecryptString(std::string_view cipherText, std::string_view passPhrase) {
    return CipherWithPhrase(EncryptUtility::FromBase64(cipherText), passPhrase, false);
}
