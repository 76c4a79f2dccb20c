/*
 * Shows one machine of the lobby with its lock, label, jackpot, download and favourite button, and
 * decides what a click on it does. Init fills all this by the machine's name and adds the
 * listeners. A request to unlock goes through HandleMachineUnlock, which records the unlocking and
 * lets the lock fall. _unlock keeps the last answer about the lock, and both the display and the
 * clicks depend on it.
 */
#include "lobby/MapMachineController.h"

#include "assets/MachineAssetManager.h"
#include "config/LocalizationConfig.h"
#include "config/MachineUnlockSettingConfig.h"
#include "core/features/JackpotManagerNew.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/AccountEvents.h"
#include "events/LobbyEvents.h"
#include "events/SceneEvents.h"
#include "framework/TovrelEventManager.h"
#include "lobby/CommonTipsController.h"
#include "lobby/MachineFavouriteButton.h"
#include "lobby/MapMachineDownloader.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "shell/audio/AudioManager.h"
#include "shell/widgets/JackpotScore.h"
#include "shell/windows/WindowManager.h"
#include "userdata/UserMachineData.h"

#include <algorithm>
#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    MapMachineController,
    FIELD(_picture),
    FIELD(_lock),
    FIELD(_padlock),
    FIELD(_lockText),
    FIELD(_label),
    FIELD(_labelText),
    FIELD(_jackpot),
    FIELD(_machineDownloader),
    FIELD(_favourite),
    OPERATION(OnClick))

namespace {

constexpr const char* kNoInternet = "no_internet_warning";

void ShowText(const char* key) {
    CommonTipsController::Instance().ShowTips(LocalizationConfig::Instance().GetValue(key));
}

} // namespace

void MapMachineController::Init(
    const std::string& machine, MapMachineType type, Callback<const std::string&> clickAction) {
    _machineName = machine;
    _clickAction = std::move(clickAction);
    GetNode().SetName(machine);
    // Tiny entries use the picture NAME_small, all other types NAME_big.
    _picture->sprite = "Images/Lobby/" + machine + (type == MapMachineType::Tiny ? "_small" : "_big");

    const MachineUnlockManager& unlocks = MachineUnlockManager::Instance();
    // Has to be set before the lock, the label and the favourite button, which all read it.
    _unlock = unlocks.CheckMachineUnlock(machine);
    _lock->SetActive(!_unlock);
    _lockText->text = unlocks.GetLockText(machine);
    const std::vector<std::string> labels = MachineUnlockSettingConfig::Instance().GetLabels(machine);
    const auto hasLabel = [&](const char* label) { return std::ranges::count(labels, label) > 0; };
    // New goes before hot: a machine with both labels reads NEW in emerald. A locked one shows no
    // label at all.
    const bool isNew = hasLabel("new");
    _label->GetNode().SetActive(_unlock && (isNew || hasLabel("hot")));
    _label->sprite = isNew ? "Images/UI/tag_emerald" : "Images/UI/tag_ruby";
    _labelText->text = isNew ? "NEW" : "HOT";
    const bool hasJackpot = JackpotManagerNew::Instance().GetJackpotTypeByAll(machine) != JackpotType::None;
    // A tiny entry shows no jackpot even if its machine has one.
    _jackpot->GetNode().Parent()->SetActive(hasJackpot && type != MapMachineType::Tiny);
    _jackpot->Show(machine);
    _machineDownloader->Init(machine);
    RefreshFavourite();

    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &MapMachineController::OnUserDataLoad);
    events.AddListener(this, &MapMachineController::OnAllPopWindowsClose);
    events.AddListener(this, &MapMachineController::OnAskUnlockMachine);
}

void MapMachineController::RefreshFavourite() {
    const bool isNormal = MachineUnlockSettingConfig::Instance().IsNormalMachine(_machineName);
    // Depends on _unlock, so it has to run again once the machine opens.
    _favourite->GetNode().SetActive(_unlock && isNormal);
    _favourite->Init(_machineName);
}

// The player sees each machine fall open once.
void MapMachineController::HandleMachineUnlock() {
    const MachineUnlockManager& unlocks = MachineUnlockManager::Instance();
    _unlock = unlocks.CheckMachineUnlock(_machineName);
    // An open window puts off the show, not the unlocking: _unlock is already up to date, so
    // clicks work, while the lock stays in view until a later call finds no window.
    if (!_unlock || WindowManager::Instance().IsThereOpeningWindow())
        return;
    UserMachineData& records = UserMachineData::Instance();
    if (!records.IsMachineUnlock(_machineName)) {
        // The record is saved before the animation starts, so a later call doesn't play it again.
        // Machines that are open from the start are recorded too, but without the fall.
        records.SetMachineUnlock(_machineName, true, /*save=*/true);
        _machineDownloader->RefreshDownloadIcon();
        RefreshFavourite();
        if (!unlocks.IsOpenFromTheStart(_machineName))
            _fall = Start(FallOpen());
    }
    // A call during the fall finds the record set and comes straight here. The lock then stays
    // visible, and FallOpen hides it at its end; otherwise it goes at once.
    _lock->SetActive(_fall.IsRunning());
}

Step MapMachineController::FallOpen() {
    _lock->SetActive(true);
    co_await Seconds(0.6);
    // The fade isn't awaited, so it runs beside the growth of the padlock. Both take 0.4 seconds,
    // and with the pause before them the whole lasts one second.
    Start(FadeTo(_lock, 0, 0.4f, Ease::InQuad));
    co_await ScaleTo(_padlock, {1.8f, 1.8f, 1}, 0.4f, Ease::OutBack);
    _lock->SetActive(false);
}

Step MapMachineController::Shake() {
    return Tween(0.4f, Ease::Linear, [padlock = _padlock](float share) {
        // About four swings that die away: up to 18 degrees at first, at most 9 halfway and 0 at
        // the end, so the padlock comes to rest upright.
        padlock->SetRotation({0, 0, 18 * (1 - share) * std::sin(25 * share)}); // degrees
    });
}

void MapMachineController::OnAskUnlockMachine(const AskUnlockMachineEvent& event) {
    // The event can name several machines, and each entry looks for its own.
    if (std::ranges::count(event.UnlockNameList, _machineName) > 0)
        HandleMachineUnlock();
}

// True says only that the click was passed on; the machine may still be locked or loading.
bool MapMachineController::TryClickMapMachine() {
    OnClick();
    return true;
}

void MapMachineController::OnClick() {
    AudioManager::PlaySound(AudioType::Click);
    if (!_unlock) {
        // Finishes a shake that is still running, so that two don't turn the same padlock.
        _shake.Complete();
        _shake = Start(Shake());
        std::string tip;
        MachineUnlockManager::Instance().GetMachinePrepareUnlockReason(_machineName, tip);
        CommonTipsController::Instance().ShowTips(tip);
    } else if (!MachineAssetManager::Instance().ShouldDownload(_machineName)) {
        // The order of the cases matters: a machine that needs no download opens even offline, and
        // a download under way gets a tip instead of a second start.
        _clickAction(_machineName);
    } else if (_machineDownloader->IsDownloading()) {
        ShowText("machineLoading_tip");
    } else if (World::Current().application.isOnline) {
        // Success runs the click action, so one click both loads the machine and enters it. The
        // downloader calls back only while it still exists itself.
        _machineDownloader->StartDownload(
            [this] { _clickAction(_machineName); }, [] { ShowText(kNoInternet); });
    } else {
        ShowText(kNoInternet);
    }
}
