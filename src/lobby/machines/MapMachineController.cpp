/*
 * Draws a machine's entry and keeps its lock in step with the unlock rules. Init fills in what
 * stays the same and subscribes to events; after that ShowMachine, or an event that names the
 * machine, leads to HandleMachineUnlock. That compares the rules with the record of what the
 * player has already seen, and HandleUnlock writes the record and lets the lock fall. OnClick
 * relies on the _unlock value found at the last such check.
 */
#include "lobby/machines/MapMachineController.h"

#include "assets/MachineAssetManager.h"
#include "config/LocalizationConfig.h"
#include "config/MachineUnlockSettingConfig.h"
#include "core/features/JackpotManagerNew.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/AccountEvents.h"
#include "events/LobbyEvents.h"
#include "events/SceneEvents.h"
#include "framework/TovrelEventManager.h"
#include "lobby/machines/JackpotMachineNewPanel.h"
#include "lobby/machines/MachineFavouriteButton.h"
#include "lobby/machines/MapMachineDownloader.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/windows/CommonTipsController.h"
#include "ui/windows/WindowManager.h"
#include "userdata/UserMachineData.h"

#include <algorithm>
#include <cmath>

using namespace engine;

COMPONENT_TYPE(UnlockReasonTag, FIELD(_text), FIELD(_image))
COMPONENT_TYPE(
    MapMachineController,
    FIELD(_picture),
    FIELD(_lock),
    FIELD(_padlock),
    FIELD(_lockText),
    FIELD(_vip),
    FIELD(_openedByActivitiesTag),
    FIELD(_label),
    FIELD(_labelText),
    FIELD(_jackpot),
    FIELD(_machineDownloader),
    FIELD(_favourite),
    FIELD(_lastPlayed),
    OPERATION(OnClick))

void UnlockReasonTag::Show(MachineUnlockReason reason) {
    // This relies on the order of the enum: reasons up to and including Level hide the tag. For
    // the others the number forms one name, used both as the localisation key and as the sprite's
    // file name.
    GetNode().SetActive(reason > MachineUnlockReason::Level);
    if (!GetNode().IsActiveSelf())
        return;
    const std::string name = "unlock_reason_" + std::to_string(static_cast<int>(reason));
    _text->text = LocalizationConfig::Instance().GetValue(name);
    _image->sprite = "Images/UnlockReasonTags/" + name;
}

void MapMachineController::Init(
    const std::string& machine, MapMachineType type, Callback<const std::string&> clickAction) {
    _machineName = machine;
    _clickAction = std::move(clickAction);
    GetNode().SetName(machine);
    _picture->sprite = "Images/Lobby/" + machine + (type == MapMachineType::Tiny ? "_small" : "_big");

    const MachineUnlockManager& unlocks = MachineUnlockManager::Instance();
    _unlock = unlocks.CheckMachineUnlock(machine);
    _lockText->text = unlocks.GetLockText(machine);
    const std::vector<std::string> labels = MachineUnlockSettingConfig::Instance().GetLabels(machine);
    const auto hasLabel = [&](const char* label) { return std::ranges::count(labels, label) > 0; };
    const bool isNew = hasLabel("new");
    // A machine with both labels counts as new. One with neither still gets the HOT text and
    // sprite, but RefreshUnlocked keeps the label hidden.
    _hasLabel = isNew || hasLabel("hot");
    _label->sprite = isNew ? "Images/UI/tag_emerald" : "Images/UI/tag_ruby";
    _labelText->text = isNew ? "NEW" : "HOT";
    const bool hasJackpot = JackpotManagerNew::Instance().GetJackpotTypeByAll(machine) != JackpotType::None;
    // Switches the parent, so that whatever surrounds the amount goes with it. Tiny entries show
    // no jackpot even if the machine has one.
    _jackpot->GetNode().Parent()->SetActive(hasJackpot && type != MapMachineType::Tiny);
    _jackpot->Init(machine);
    _machineDownloader->Init(machine);
    // Needs the name, _unlock and _hasLabel, so it has to come after they are set.
    RefreshUnlocked();

    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &MapMachineController::OnUserDataLoad);
    events.AddListener(this, &MapMachineController::OnAllPopWindowsClose);
    events.AddListener(this, &MapMachineController::OnAskUnlockMachine);
}

void MapMachineController::RefreshUnlocked() {
    _label->GetNode().SetActive(_unlock && _hasLabel);
    const bool isNormal = MachineUnlockSettingConfig::Instance().IsNormalMachine(_machineName);
    _favourite->GetNode().SetActive(_unlock && isNormal);
    // Init also refreshes the button, so a machine that has just opened gets the right face.
    _favourite->Init(_machineName);
    _lastPlayed->SetActive(_unlock && MachineUnlockSettingConfig::IsLastPlayMachine(_machineName));
}

void MapMachineController::HandleMachineUnlock() {
    const MachineUnlockManager& unlocks = MachineUnlockManager::Instance();
    _unlock = unlocks.CheckMachineUnlock(_machineName);
    std::string tip;
    const MachineUnlockReason reason = unlocks.GetMachinePrepareUnlockReason(_machineName, tip);
    // A machine that is open by the rules but not yet recorded is not seen: its lock stays until
    // HandleUnlock deals with it.
    const bool isSeen = _unlock && UserMachineData::Instance().IsMachineUnlock(_machineName);
    _openedByActivitiesTag->Show(reason);
    _vip->SetActive(!_unlock && MachineUnlockSettingConfig::Instance().IsVipMachine(_machineName));
    // During the fall the machine is already recorded as seen, so a second call, say when a window
    // closes, would hide the lock halfway. FallOpen hides it itself.
    if (!_fall.IsRunning())
        _lock->SetActive(!isSeen && reason == MachineUnlockReason::Level);
    // Under a window or on an inactive entry the player would miss the fall. Nothing is recorded
    // then, so a later call, such as the one when all windows have closed, tries again.
    if (_unlock && !isSeen && GetNode().IsActive() && !WindowManager::Instance().IsThereOpeningWindow())
        HandleUnlock();
}

// The player sees each machine fall open once.
void MapMachineController::HandleUnlock() {
    // Recorded before the animation starts, so that further calls find the machine seen and don't
    // begin a second fall.
    UserMachineData::Instance().SetMachineUnlock(_machineName, true, /*save=*/true);
    _machineDownloader->RefreshDownloadIcon();
    RefreshUnlocked();
    // Without a visible lock, or on a machine that was open from the start, there is nothing to
    // let fall.
    if (_lock->IsActiveSelf() && !MachineUnlockManager::Instance().IsOpenFromTheStart(_machineName))
        _fall = Start(FallOpen());
    else
        _lock->SetActive(false);
}

Step MapMachineController::FallOpen() {
    co_await Seconds(0.6);
    // Not awaited: the lock fades while the padlock grows, both for 0.4 seconds, and only then is
    // the lock switched off.
    Start(FadeTo(_lock, 0, 0.4f, Ease::InQuad));
    co_await ScaleTo(_padlock, {1.8f, 1.8f, 1}, 0.4f, Ease::OutBack);
    _lock->SetActive(false);
}

Step MapMachineController::Shake() {
    return Tween(0.4f, Ease::Linear, [padlock = _padlock](float share) {
        // The swing dies away as share goes from 0 to 1. At 0.06 the angle is 18 * 0.94 *
        // sin(1.5), about 17 degrees; at 1 the first factor is 0, so the padlock ends upright.
        padlock->SetRotation({0, 0, 18 * (1 - share) * std::sin(25 * share)}); // degrees
    });
}

void MapMachineController::OnAskUnlockMachine(const AskUnlockMachineEvent& event) {
    if (std::ranges::count(event.UnlockNameList, _machineName) > 0)
        HandleMachineUnlock();
}

bool MapMachineController::TryClickMapMachine() {
    // OnClick is virtual, so a derived entry answers in its own way. The result says only that the
    // tap was delivered, not that the machine was entered.
    OnClick();
    return true;
}

void MapMachineController::OnClick() {
    AudioManager::PlaySound(AudioType::Click);
    AnalysisManager& analysis = AnalysisManager::Instance();
    if (!_unlock) {
        analysis.MachineButtonClick(_machineName, "Lock");
        analysis.MachineButtonClick(_machineName, "Other");
        // Brings a shake that is still going to its end, so that quick taps don't have two tweens
        // turning the same padlock.
        _shake.Complete();
        _shake = Start(Shake());
        std::string tip;
        // Here only the tip matters and the reason is dropped; HandleMachineUnlock does the
        // reverse.
        MachineUnlockManager::Instance().GetMachinePrepareUnlockReason(_machineName, tip);
        CommonTipsController::Instance().ShowTips(tip);
        return;
    }
    MachineAssetManager& content = MachineAssetManager::Instance();
    if (content.IsMachineDownloadedAndMatched(_machineName))
        content.LoadMachineAssetBundle(_machineName); // if it is damaged, it must be downloaded again
    if (!content.ShouldDownload(_machineName)) {
        analysis.MachineButtonClick(_machineName, "Enter");
        _clickAction(_machineName);
    } else if (_machineDownloader->IsDownloading()) {
        CommonTipsController::Instance().ShowTips(
            LocalizationConfig::Instance().GetValue("machineLoading_tip"));
    } else {
        // The callback holds a plain pointer to this entry. The downloader runs it from End, which
        // its download callbacks call only while the downloader itself still exists.
        _machineDownloader->StartDownload([this] { _clickAction(_machineName); });
        // Without a network StartDownload gives up at once and leaves IsDownloading false, so no
        // download is counted.
        if (_machineDownloader->IsDownloading())
            analysis.MachineButtonClick(_machineName, "DownLoad");
    }
}
