/*
 * Encrypts texts and reads them back through four entry points, first on raw bytes, then on Base64
 * texts with or without a passphrase. Damaged input must end in a runtime_error, not in a wrong
 * text.
 */
#include "utility/EncryptUtility.h"

#include "utility/RTPEncrypter.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace {

TEST(EncryptUtility, GivesBackWhatWasEncrypted) {
    EXPECT_EQ(EncryptUtility::GetRabbitHole().size(), 16u);
    for (const std::string& plain :
         {std::string(), std::string("sixteen letters."), std::string(5000, '\0')}) {
        const std::string cipher = EncryptUtility::AES_Encrypt(plain);
        // Padding is added even to whole blocks: 0 bytes become 16, 16 become 32 and 5000 become
        // 5008.
        EXPECT_EQ(cipher.size(), (plain.size() / 16 + 1) * 16);
        EXPECT_EQ(cipher, EncryptUtility::AES_Encrypt(plain));
        EXPECT_EQ(EncryptUtility::AES_Decrypt(cipher), plain);
        EXPECT_THROW(EncryptUtility::AES_Decrypt(cipher.substr(1)), std::runtime_error);
    }
}

// Saved data hold such texts.
TEST(EncryptUtility, ReadsTextsThatOthersHaveWritten) {
    const std::string cipher = "ht6WbSBUXhwuZQN0md9Xag==";
    EXPECT_EQ(EncryptUtility::EncryptText("Glück", "MarbleGoquaz"), cipher);
    EXPECT_EQ(DataEncrypter::EncryptUtility::DecryptText(cipher, "MarbleGoquaz"), "Glück");
    // No passphrase is passed here, yet the text from above must open.
    EXPECT_EQ(RTPEncrypter::DecryptDataString(cipher), "Glück");
    EXPECT_EQ(Encrypt::DecryptString(Encrypt::EncryptString("Glück", "phrase"), "phrase"), "Glück");
    EXPECT_EQ(EncryptUtility::EncryptText("").size(), 24u);
    EXPECT_EQ(EncryptUtility::DecryptText(EncryptUtility::EncryptText("")), "");
    // These fail by length, stray characters, misplaced padding or a partial block; the last is
    // well-formed Base64 but does not decrypt.
    for (const char* text :
         {"",
          "=",
          "====",
          "ht6WbSBUXhwuZQN0md9Xag=",
          "ht6WbSBUXhwuZQN0md9Xag==\n",
          "ht6WbSBUXhwuZQN0md9X=g==",
          "ht6WbSBUXhwuZQN0md9X-g==",
          "ht6WbSBUXhwuZQN0",
          "Ht6WbSBUXhwuZQN0md9Xag=="}) {
        EXPECT_THROW(RTPEncrypter::DecryptDataString(text), std::runtime_error) << text;
        EXPECT_THROW(Encrypt::DecryptString(text, "phrase"), std::runtime_error) << text;
    }
}

} // namespace
