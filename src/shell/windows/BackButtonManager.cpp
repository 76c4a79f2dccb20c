/*
 * Decides what one press of the back key does. OnBack tries the possible receivers from the
 * topmost down and stops at the first that applies: an ad, a login or payment question, a tip,
 * whatever covers the middle of the screen, a window, the menu and finally the scene. This order
 * has to be kept, or a press would act on something that lies beneath what the player sees.
 */
#include "shell/windows/BackButtonManager.h"

#include "engine/core/World.h"
#include "engine/view/DrawOrder.h"
#include "lobby/settings/DeleteAccountPanel.h"
#include "lobby/settings/SettingMenu.h"
#include "machine/MachineController.h"
#include "sdk/IdentityProvider.h"
#include "sdk/PaymentProvider.h"
#include "sdk/ads/AdMediation.h"
#include "store/StoreTips.h"
#include "ui/audio/AudioManager.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/CommonTipsController.h"
#include "ui/windows/SimpleTipView.h"
#include "ui/windows/UIManager.h"
#include "ui/windows/WindowManager.h"

using namespace engine;

namespace {

// The root of what covers the middle of the screen, and how to close the tip or question in which that lies.
struct Cover {
    const Node* root = nullptr;
    Callback<> close;
};

Cover FindCover() {
    Cover cover;
    // Climbs from the node that was hit to its topmost parent, so root ends as the last node
    // visited. If nothing is hit, the cover stays empty.
    for (const Node* node = HitTest(World::Current(), {}); node; node = node->Parent()) {
        cover.root = node;
        // The closer nearest to the hit node wins; the climb goes on only to find the root.
        if (cover.close)
            continue;
        if (auto* tip = node->Get<SimpleTipView>())
            cover.close = [tip] { tip->Close(); };
        else if (auto* question = node->Get<DeleteAccountPanel>())
            cover.close = [question] { question->ClosePanel(); };
        else if (auto* purchase = node->Get<StoreTips>())
            cover.close = [purchase] {
                // A waiting purchase stays open. Its closer is set all the same, so OnBack calls
                // it and ends there, and the press doesn't reach the windows behind.
                if (purchase->Shown() != StoreTipType::Waiting)
                    purchase->Close();
            };
    }
    return cover;
}

} // namespace

void BackButtonManager::Init() {
    World::Current().input.onBack.Add(this, &BackButtonManager::OnBack);
}

void BackButtonManager::OnBack() {
    if (AdMediation::Instance().CurrentAd())
        return; // only its own button closes it
    if (IdentityProvider::Instance().Question()) {
        IdentityProvider::Instance().Cancel();
        return;
    }
    if (PaymentProvider::Instance().CurrentQuestion()) {
        PaymentProvider::Instance().Answer(/*isAccepted=*/false);
        return;
    }
    ScenesController& scenes = ScenesController::Instance();
    // While a scene loads the press is dropped, and TryConfirm isn't even called.
    if (scenes.IsAsyncLoading() || CommonTipsController::Instance().TryConfirm())
        return;
    // Looked up once for two uses: its closer is tried before the windows, its root only after the
    // windows and the menu.
    const Cover cover = FindCover();
    if (cover.close) {
        cover.close();
        return;
    }
    if (WindowManager::Instance().IsThereOpeningWindow()) {
        WindowManager::Instance().BackWindow();
    } else if (SettingMenu::IsOpen()) {
        SettingMenu::Close();
    } else if (cover.root && cover.root->Name() != scenes.SceneName()) {
        return; // the player has to answer what lies above the scene
    } else if (scenes.IsInGameScene() && MachineController::Instance().State == MachineState::Idle) {
        // Only an idle machine is left. During a round no branch applies, and the press does
        // nothing.
        AudioManager::StopAllSound();
        scenes.EnterMainMapScene();
    } else if (scenes.IsInMainMapScene()) {
        UIManager::Instance().OpenQuitGameUI();
    }
}
