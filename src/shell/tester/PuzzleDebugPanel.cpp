/*
 * Fills three texts over the machine's view: the last spin, the motion of the reels, and what the
 * pool has returned for one bet. OnCreate fills all three at once and subscribes to two events.
 * From then on the end of a spin renews the first and the last text, and a change of the
 * configuration renews the one about the reels.
 */
#include "shell/tester/PuzzleDebugPanel.h"

#include "core/features/AdrenergicRTPCtrlMgr.h"
#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreSpinResult.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "machine/GameData.h"
#include "machine/PuzzleConfig.h"
#include "machine/PuzzleMachine.h"
#include "machine/reels/PuzzleReelSpinConfig.h"
#include "progress/rules/UserLevelSystem.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"
#include "utility/NumberText.h"

#include <sstream>

using namespace engine;

COMPONENT_TYPE(PuzzleDebugPanel, FIELD(_spinText), FIELD(_spinParamText), FIELD(_rtpText), OPERATION(Close))

namespace {

const MachineController& Machine() {
    return MachineController::Instance();
}

std::string Write(float value) {
    return NumberText::Write(value);
}

// Joins the values with commas. The text is still empty at the first value, which therefore gets
// no comma before it; an empty list gives an empty text.
std::string Write(const std::vector<float>& values) {
    std::string text;
    for (const float value : values)
        text += (text.empty() ? "" : ",") + NumberText::Write(value);
    return text;
}

} // namespace

void PuzzleDebugPanel::Toggle() {
    if (!Machine().IsPlaying())
        return;
    Node& view = Machine().View()->GetNode();
    // The panel hangs below the view of the machine, so the search there finds the one an earlier
    // call made. Closing only deactivates it, which is why it can be switched on again here.
    if (const PuzzleDebugPanel* panel = view.GetBelow<PuzzleDebugPanel>())
        panel->GetNode().SetActive(!panel->GetNode().IsActiveSelf());
    else
        UIUtility::CreateObj("Game/PuzzleDebugPanel", &view);
}

void PuzzleDebugPanel::OnCreate() {
    MachineController::Instance().EndSpinEventHandler.Add(this, &PuzzleDebugPanel::OnSpin);
    TovrelEventManager::instance().AddListener(this, &PuzzleDebugPanel::OnConfigUpdate);
    // No spin has been reported to the panel yet, so the spin text starts from defaults and the
    // bet comes from the game data.
    Refresh(nullptr);
    RefreshSpinParam();
    RefreshRTPByBet(Machine().GameData().BetAmount());
}

void PuzzleDebugPanel::Close() {
    GetNode().SetActive(false);
}

void PuzzleDebugPanel::OnSpin() {
    // The result must exist when this event comes, since the next line reads its bet. That bet is
    // used, and not the one chosen now, so that the pool's figures belong to the spin shown.
    Refresh(Machine().GetCurSpinResult().get());
    RefreshRTPByBet(Machine().GetCurSpinResult()->BetAmount);
}

void PuzzleDebugPanel::Refresh(const CoreSpinResult* result) {
    const UserBasicData& user = UserBasicData::Instance();
    const AdrenergicRTPCtrlMgr& trends = AdrenergicRTPCtrlMgr::Instance();
    // Every value taken from the result has a default for null: mode Normal, win ratio 0, payout
    // id 0 and type None.
    const CoreLuckyMode mode = result ? result->LuckyMode : CoreLuckyMode::Normal;
    std::ostringstream text;
    text << "Total Spin: "
         << UserMachineData::Instance().GetSpinCountOfMachine(Machine().Name(), SmallGameState::None)
         << "\nWin Ratio: " << Write(result ? result->WinRatio : 0)
         << "\nLucky Count: " << user.LuckyCount.Get();
    // While the trend system operates, its strategy, wave and target take the place of the Z value
    // and the payout id. In both pairs the target comes first and the present state second:
    // "Sp:20/5" means 5 spins done in a trend of 20.
    if (trends.IfSystemOperating()) {
        const AdrenergicData& data = trends.GetCurData();
        const AdrenergicTrendTargetData& target = data.CurTarget();
        text << "\n AdrSId:" << trends.CurStrategyId() << " Wave:" << trends.GetCurWave() << '\n'
             << NameOf(mode) << "\nTar:" << Write(target.creditsRatio) << "%/"
             << Write(data.GetCurCreditRatio()) << "% Sp:" << target.spinTimes << "/"
             << data.spinTimesInCurTrend;
    } else {
        text << "\nZ Value: " << RTPCtrlManager::Instance().CalculateZ(0) << "\nLucky Mode: " << NameOf(mode)
             << "\nResult Id: " << (result ? result->GetPayoutId() : 0);
    }
    text << "\nResult Type: " << NameOf(result ? result->Type : SpinResultType::None)
         << "\nNeed Exp: " << UserLevelSystem::Instance().NextUserLevelConfigData().RequiredXP
         << "\nOne Time Offer Type : " << user.OTOUserData->ConfigIndex;
    _spinText->text = text.str();
}

// Copies the values into the text as they are at this moment, so it has to run again after each
// change of the configuration.
void PuzzleDebugPanel::RefreshSpinParam() {
    const PuzzleConfig& times = *Machine().PuzzleConfig;
    const PuzzleReelSpinConfig& motion = *Machine().PuzzleReelSpinConfig;
    _spinParamText->text = "Free Spin Times: " + Write(times.ReelFreeSpinTime()) +
        "\nSpin Times: " + Write(times.ReelSpinTime()) + "\nSpin Speed: " + Write(motion.SpinConstantSpeed) +
        "\nStart Offset: " + Write(motion.startSpinOffsetFactor) +
        "\nStart Time: " + Write(motion.startSpinTime) + "\nNeighbor Time: " + Write(motion.spinNeighorTime) +
        "\nSlide Interval: " + Write(motion.slideReelInterval) +
        "\nEnd Offsets: " + Write(motion.EndSpinOffsetFactors) +
        "\nEnd Times: " + Write(motion.EndSpinTimes) + "\nFaster: " + Write(motion.FasterSpeedFactors) +
        "\nSlower: " + Write(motion.SlowerSpeedFactors);
}

void PuzzleDebugPanel::RefreshRTPByBet(std::uint64_t bet) {
    std::ostringstream text;
    const auto& pool = *UserBasicData::Instance().RTPPool;
    // The pool is keyed by the exact bet. A bet without an entry leaves the text empty, which also
    // clears the figures of the bet shown before.
    if (const auto cells = pool.find(bet); cells != pool.end()) {
        for (const auto& [id, data] : cells->second) {
            // The last of the three joined figures is a ratio, not a percentage: a win of 150 on
            // bets of 200 gives 0.75. The casts come before the division to keep the fraction, and
            // a bet of 0 gives 0 instead of a division by zero.
            text << "Id-SpinTime-RTP " << id << '-' << data.SpinTimes << '-'
                 << Write(data.Bet == 0 ? 0 : static_cast<float>(data.Win) / static_cast<float>(data.Bet))
                 << "  Bet: " << data.Bet << "  Win: " << data.Win << '\n';
        }
    }
    _rtpText->text = text.str();
}
