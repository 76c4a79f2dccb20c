#include "utility/EncryptUtility.h"

#include "BuildSettings.h"

#include <openssl/evp.h>

#include <cstdio>
#include <memory>
#include <stdexcept>

namespace {

constexpr int kKeyLength = 32, kVectorLength = 16, kBlockLength = 16;
constexpr int kIterations = 1000;

const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

std::string Cipher(std::string_view input, std::string_view password, bool isEncrypting) {
    constexpr std::string_view kSalt = BuildSettings::kEncryptionSalt;
    unsigned char keys[kKeyLength + kVectorLength];
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(
        EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    std::string output(input.size() + kBlockLength, '\0');
    auto* to = reinterpret_cast<unsigned char*>(output.data());
    int length = 0, rest = 0;
    const bool isGood = PKCS5_PBKDF2_HMAC_SHA1(
                            password.data(),
                            static_cast<int>(password.size()),
                            Bytes(kSalt),
                            kSalt.size(),
                            kIterations,
                            sizeof keys,
                            keys) &&
        EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, keys, keys + kKeyLength, isEncrypting) &&
        EVP_CipherUpdate(context.get(), to, &length, Bytes(input), static_cast<int>(input.size())) &&
        EVP_CipherFinal_ex(context.get(), to + length, &rest);
    if (!isGood)
        throw std::runtime_error(
            isEncrypting ? "encryption failed" : "the data is damaged, or the key is wrong");
    output.resize(length + rest);
    return output;
}

} // namespace

std::string EncryptUtility::AES_Encrypt(std::string_view plain, std::string_view password) {
    return Cipher(plain, password, true);
}

std::string EncryptUtility::AES_Decrypt(std::string_view cipher, std::string_view password) {
    return Cipher(cipher, password, false);
}

std::string EncryptUtility::AES_Encrypt(std::string_view plain) {
    return AES_Encrypt(plain, GetRabbitHole());
}

std::string EncryptUtility::AES_Decrypt(std::string_view cipher) {
    return AES_Decrypt(cipher, GetRabbitHole());
}

std::string EncryptUtility::GetRabbitHole() {
    int major = 0, minor = 0;
    std::sscanf(BuildSettings::kVersion, "%d.%d", &major, &minor);
    char key[32];
    std::snprintf(key, sizeof key, "%03d%03d%s", major, minor, BuildSettings::kBuildKeyEnd);
    return key;
}
