#include "ui/sharing/ShareManager.h"

#include "engine/view/Picture.h"
#include "framework/NetworkTimeHelper.h"
#include "net/ServerConfig.h"
#include "sdk/FacebookHelper.h"
#include "sdk/FacebookUtility.h"
#include "ui/widgets/SmallWindows.h"
#include "utility/StringUtility.h"

namespace {

constexpr const char* kTitle = "Zelvora Slots";

std::string TellOfWin(const std::string& win) {
    return "I " + win + " in ZELVORA SLOTS with just one spin. Beat that – click to join me now!";
}

} // namespace

std::string ShareManager::GetShareText(SharePlace place, const std::string& text, int tournamentRank) {
    switch (place) {
    case SharePlace::BigWin:
        return TellOfWin("Big-Won");
    case SharePlace::MegaWin:
        return TellOfWin("Huge-Won");
    case SharePlace::EpicWin:
        return TellOfWin("Epic-Won");
    case SharePlace::IncredibleWin:
        return TellOfWin("Incredible-Won");
    case SharePlace::JACKPOT:
        return "I Won JACKPOT in ZELVORA SLOTS!!!!!!! Beat that – click to join me now!";
    case SharePlace::Tournament:
        return "I won " + StringUtility::ToOrdinal(tournamentRank) +
            " in tournament. Join me now and win the grand prize of $10,000,000!";
    case SharePlace::None:
        break;
    }
    return text;
}

std::string ShareManager::GetSharePhotoURL(SharePlace place, int tournamentRank) {
    const std::string base = ServerConfig::SharePhotoBaseURL();
    switch (place) {
    case SharePlace::BigWin:
    case SharePlace::MegaWin:
    case SharePlace::IncredibleWin:
        return base + "bigwin.jpg";
    case SharePlace::EpicWin:
        return base + "epicwin.jpg";
    case SharePlace::JACKPOT:
        return base + "jackpot.jpg";
    case SharePlace::Tournament:
        return base + "tournament0" + std::to_string(tournamentRank) + ".jpg"; // of the first five
    case SharePlace::None:
        break;
    }
    return ServerConfig::SharePhotoURL();
}

void ShareManager::PublishEasyShare(
    const std::string& description, const std::string& photoURL, const FacebookCallback& callback) {
    FacebookHelper::PublishEasyShare(ServerConfig::APPLINK(), description, kTitle, photoURL, callback);
}

void ShareManager::ShareToFaceBookWithScreeSort() {
    ScreenShotMakeTexture::TakeScreenshot(
        NetworkTimeHelper::Instance(), // which outlives the scene
        [](const engine::Picture& screen) {
            FacebookUtility::UploadScreenShotAndShare(engine::ToPng(screen), [](const auto&) {});
        });
}
