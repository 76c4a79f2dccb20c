#include "lobby/BottomBarActivity.h"

#include "engine/core/Node.h"
#include "framework/FrameTimer.h"
#include "framework/TempParent.h"
#include "framework/UIUtility.h"
#include "ui/audio/AudioManager.h"

COMPONENT_TYPE(
    BottomBarActivity,
    FIELD(_activityContainer),
    FIELD(_defaultObject),
    FIELD(_defaultEntranceTips),
    FIELD(_showTipsTime),
    OPERATION(ShowTips))

bool BottomBarActivity::TryRegisterActivity(engine::Node* entrance) {
    if (!entrance || _registedObj)
        return false;
    _registedObj = entrance;
    entrance->SetParent(_activityContainer);
    UIUtility::ResetUIObject(entrance);
    return true;
}

void BottomBarActivity::UnRegisterActivity(engine::Node* entrance) {
    if (!entrance || entrance != _registedObj.Get())
        return;
    TempParent::Instance().StorageObject(entrance);
    _registedObj = nullptr;
}

// An entrance can also go by itself.
void BottomBarActivity::OnLateFrame() {
    _defaultObject->SetActive(!_registedObj);
}

void BottomBarActivity::ShowTips() {
    AudioManager::PlaySound(AudioType::Click);
    if (_defaultEntranceTips->IsActiveSelf())
        return;
    _defaultEntranceTips->SetActive(true);
    FrameTimer::Start(*this, _showTipsTime, [this] { _defaultEntranceTips->SetActive(false); });
}
