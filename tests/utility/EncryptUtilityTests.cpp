#include "utility/EncryptUtility.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace {

TEST(EncryptUtility, GivesBackWhatWasEncrypted) {
    EXPECT_EQ(EncryptUtility::GetRabbitHole().size(), 16u);
    for (const std::string& plain :
         {std::string(), std::string("sixteen letters."), std::string(5000, '\0')}) {
        const std::string cipher = EncryptUtility::AES_Encrypt(plain);
        EXPECT_EQ(cipher.size(), (plain.size() / 16 + 1) * 16);
        EXPECT_EQ(cipher, EncryptUtility::AES_Encrypt(plain));
        EXPECT_EQ(EncryptUtility::AES_Decrypt(cipher), plain);
        EXPECT_THROW(EncryptUtility::AES_Decrypt(cipher.substr(1)), std::runtime_error);
    }
}

} // namespace
