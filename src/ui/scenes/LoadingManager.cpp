#include "ui/scenes/LoadingManager.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "framework/UIUtility.h"

using namespace engine;

COMPONENT_TYPE(LoadingManager)

namespace {

constexpr float kFadeSeconds = 0.25f;

} // namespace

void LoadingManager::Init() {
    if (_loading)
        return;
    _loading = UIUtility::CreateObj("Map/Loading/Loading");
    if (!_loading)
        return;
    _loading->SetSurvivesSceneChange(true);
    _loading->SetActive(false);
}

void LoadingManager::ShowLoading(bool show) {
    if (!_loading)
        return;
    _fade.Stop();
    _loading->Get<Image>()->touchable = show;
    if (show) {
        _loading->alpha = 1;
        _loading->SetActive(true);
    } else {
        _fade = Start(Fade());
    }
}

Step LoadingManager::Fade() {
    co_await FadeTo(_loading, 0, kFadeSeconds);
    _loading->SetActive(false);
}
