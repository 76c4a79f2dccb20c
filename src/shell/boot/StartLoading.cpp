#include "shell/boot/StartLoading.h"

#include "engine/view/Text.h"
#include "framework/NetworkTimeHelper.h"
#include "shell/boot/GameManager.h"
#include "shell/scenes/ScenesController.h"
#include "userdata/UserBasicData.h"

using namespace engine;

COMPONENT_TYPE(StartLoading, FIELD(_loadingStateText))

namespace {

constexpr const char* kStateTexts[] = {
    "linking to server", "fetching user data", "downloading game event data", "load scene"};
constexpr const char* kDots[] = {".", "..", "...", "....", ".....", "......."};

} // namespace

void StartLoading::OnStart() {
    Start(BeatDots());
    Start(Load());
}

Step StartLoading::Load() {
    UpdateProgressText();
    NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    time.UpdateServerTime();
    co_await Until([&time] { return !time.IsGettingServerTime(); });

    ChangeLoadingState(LoadingAppState::FetchData);
    co_await GameManager::Instance().InitCoroutine();

    ChangeLoadingState(LoadingAppState::LoadScene);
    if (UserBasicData::Instance().IsFirstSpin)
        ScenesController::Instance().StartLoadingEnterGameScene();
    else
        ScenesController::Instance().StartLoadingEnterMainMapScene();
}

Step StartLoading::BeatDots() {
    for (;;) {
        co_await Seconds(1);
        UpdateProgressText();
    }
}

void StartLoading::ChangeLoadingState(LoadingAppState state) {
    _state = state;
    UpdateProgressText();
}

void StartLoading::UpdateProgressText() {
    _suffixIndex = (_suffixIndex + 1) % static_cast<int>(std::size(kDots));
    _loadingStateText->text = std::string(kStateTexts[static_cast<int>(_state)]) + kDots[_suffixIndex];
}
