/*
 * Plays the ads of the mediation service on a screen that lives through scene changes. Init
 * creates it once and lets it listen; OnShow then builds the film by the ad's name, mutes the game
 * and starts film and countdown side by side. Close undoes the muting and reports whether the
 * countdown had run out, on which the reward depends.
 */
#include "ads/AdScreen.h"

#include "BuildSettings.h"
#include "ads/rules/ADSShowManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/PictureLoad.h"
#include "engine/view/Text.h"
#include "framework/UIUtility.h"
#include "ui/audio/AudioManager.h"
#include "ui/windows/CommonTipsController.h"

using namespace engine;

COMPONENT_TYPE(AdScreen, FIELD(_stage), FIELD(_timeLeft), OPERATION(Close))

namespace {

constexpr int kSeconds = 10;

} // namespace

void AdScreen::Init() {
    Node* node = UIUtility::CreateObj("Ads/AdScreen");
    node->SetSurvivesSceneChange(true);
    auto* screen = node->Get<AdScreen>();
    AdMediation::Instance().onShow.Add(screen, &AdScreen::OnShow);
    ADSShowManager::Instance().onFailure.Add(screen, &AdScreen::OnFailure);
    World::Current().status.Add(screen, "ad", [] {
        const AdMediation::Ad* ad = AdMediation::Instance().CurrentAd();
        return ad ? ad->Name : "None";
    });
}

void AdScreen::OnShow(const AdMediation::Ad& ad) {
    // Closing leaves the last film on the stage, so it is cleared here.
    UIUtility::DestroyAllChildren(*_stage);
    Node* film = UIUtility::CreateObj("Ads/" + ad.Name, _stage);
    if (!film) {
        // Without a film the service is told, and the game keeps its sound and focus.
        AdMediation::Instance().TellUnknown();
        return;
    }
    World& world = World::Current();
    world.audio.SetMuted(true);
    world.input.SetFocus(nullptr); // what is typed would go on below
    Show();
    _isWatched = false;
    // Neither waits for the other: time spent loading pictures already counts toward the ten
    // seconds.
    Start(Play(film));
    Start(CountDown(ad.Unit == BuildSettings::kAdsRewardUnit));
    AdMediation::Instance().TellDisplayed();
}

Step AdScreen::Play(Ref<Node> film) {
    // Hidden until its pictures are loaded, so that it doesn't appear half empty.
    film->SetActive(false);
    for (ViewLoad view(*film); !view.IsDone();)
        co_await NextFrame();
    film->SetActive(true);
    auto* music = film->Get<AudioSource>();
    if (music && AudioManager::IsMusicOn())
        music->Play();
}

Step AdScreen::CountDown(bool hasReward) {
    for (int left = kSeconds; left > 0; --left) {
        _timeLeft->text = (hasReward ? "REWARD IN " : "AD ENDS IN ") + std::to_string(left);
        co_await Seconds(1);
    }
    // Set after the last second, for ads without a reward too. Closing earlier reports false.
    _isWatched = true;
    _timeLeft->text = hasReward ? "YOUR REWARD IS READY!" : "THANKS FOR WATCHING!";
}

void AdScreen::Close() {
    Hide();
    World::Current().audio.SetMuted(false);
    AdMediation::Instance().TellClosed(_isWatched);
}

void AdScreen::OnFailure() {
    CommonTipsController::Instance().ShowTips("The ad can't be shown. Please try again later.");
}
