/*
 * Fills the lock's texts from the unlock table and drives its Animator by triggers. Unlock only
 * starts the breaking; the clip's event OnUnlocked then raises onUnlocked, which tells the
 * entrance to drop the lock.
 */
#include "progress/unlocking/SystemEntranceLockView.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "progress/rules/UnLockSystemConfig.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(
    SystemEntranceLockView,
    FIELD(LockTips),
    FIELD(LockSimpleTips),
    FIELD(TipsInformation),
    FIELD(_animator),
    CLIP_EVENT(OnUnlocked))

void SystemEntranceLockView::Init(SystemType type) {
    const SystemUnlockHandleData* data = UnLockSystemConfig::Instance().GetData(type);
    // A type without a row in the table leaves the texts as they are.
    if (!data)
        return;
    LockTips->text = data->UnLockDescription;
    LockSimpleTips->text = data->UnLockSimpleTips;
}

void SystemEntranceLockView::Unlock() {
    _animator->SetTrigger("Unlock");
}

void SystemEntranceLockView::OnClick() {
    AudioManager::PlaySound(AudioType::Click);
    _animator->SetTrigger("Tip");
}

void SystemEntranceLockView::OnFrame() {
    // Asks the world's input rather than this target, so a touch need not hit the lock to hide the
    // tip.
    if (TipsInformation->IsActive() && World::Current().input.HasTouchBegun())
        _animator->SetTrigger("Hide");
}
