/*
 * Runs a carousel of prizes whose timing comes from animation clips. StartRotating stores the
 * result and triggers the clip; its events then bring the drawn prize to the first cell, lift that
 * cell out to be shown and put it back. PlaceCells turns _turn and _blur into position, size,
 * brightness and drawing order. The first cell is thus the winner's place, and _isRewardShown
 * keeps PlaceCells off it while it is away.
 */
#include "cards/season/FranticSpinWheel.h"

#include "cards/season/CardSysSeasonActivityController.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "progress/rules/RewardsManager.h"
#include "ui/audio/AudioManager.h"
#include "utility/StringParsing.h"

#include <algorithm>
#include <cmath>
#include <numbers>

using namespace engine;

COMPONENT_TYPE(FranticSpinCellView, FIELD(image), FIELD(blurImage), FIELD(descText), FIELD(valueText))
COMPONENT_TYPE(
    FranticSpinWheel,
    FIELD(_animator),
    FIELD(_cellViews),
    FIELD(_cellRoot),
    FIELD(_getRewardRoot),
    FIELD(_radius),
    FIELD(_turn),
    FIELD(_blur),
    CLIP_EVENT(AdjustCellPositions),
    CLIP_EVENT(OnShowGetReward),
    CLIP_EVENT(OnShowGetRewardEnd),
    CLIP_EVENT(OnSpinEnd),
    CLIP_EVENT(OnIdleStart))

namespace {

constexpr float kFarScale = 0.62f, kFarBrightness = 0.5f; // of the cell at the back
constexpr float kRise = 16;                               // up and down, as the horses of a carousel
constexpr float kWaves = 3;                               // on the way round
constexpr float kReturn = 0.2f;                           // seconds

} // namespace

void FranticSpinCellView::SetCellView(const FranticSpinData& row) {
    // Only the first id counts: "12;15" gives 12. Text that is not a number becomes 0, and an id
    // without rewards shows an empty RewardNode.
    const auto id = NumberText::Read<int>(StringUtility::Split(row.RewardIds, ';').front());
    const std::vector<RewardNode> rewards = RewardsManager::Instance().GetRewardsById(id.value_or(0));
    const RewardNode reward = rewards.empty() ? RewardNode() : rewards.front();
    const std::string icon = CardSysConfig::GetRewardIconSprites(std::string(NameOf(reward.RewardType)));
    image->sprite = icon;
    // Each icon needs a second sprite with this ending.
    blurImage->sprite = icon + "Blur";
    descText->text = reward.RewardDesc;
    valueText->text = CardSysSeasonActivityController::GetValueText(reward);
}

void FranticSpinCellView::SetBlur(float share) {
    // The two pictures fade into each other: a share of 0.25 leaves the sharp one at 0.75.
    image->GetNode().alpha = 1 - share;
    blurImage->GetNode().alpha = share;
}

void FranticSpinWheel::InitWheel(const std::vector<FranticSpinData>& rows) {
    // A copy of its own, since AdjustCellPositions changes the order.
    _datas = rows;
    RefreshCellViews();
}

void FranticSpinWheel::RefreshCellViews() {
    for (std::size_t i = 0; i < _cellViews.size(); ++i) {
        _cellViews[i]->GetNode().SetActive(i < _datas.size());
        if (i < _datas.size())
            _cellViews[i]->SetCellView(_datas[i]);
    }
}

void FranticSpinWheel::StartRotating(const FranticSpinResult& result) {
    _result = result;
    AudioManager::PlaySound(AudioType::CardSys_FranticSpin);
    _animator->SetTrigger("Rotate");
}

void FranticSpinWheel::AdjustCellPositions() {
    const auto drawn = std::ranges::find(_datas, _result.id, &FranticSpinData::Id);
    if (drawn == _datas.end())
        return;
    // Turns the list until the drawn row is first and keeps the order round the wheel: with ids 1,
    // 2, 3, 4 and 3 drawn, it becomes 3, 4, 1, 2. An unknown id leaves the prizes where they are.
    std::ranges::rotate(_datas, drawn);
    RefreshCellViews();
}

void FranticSpinWheel::OnShowGetReward() {
    Node& cell = _cellViews.front()->GetNode();
    // Must be read before the change of parent, as the position is relative to _cellRoot and
    // BringBack uses it there.
    _getRewardOriginalPos = cell.GetPlace().position;
    _isRewardShown = true;
    cell.SetParent(_getRewardRoot, /*keepWorldPlace=*/true);
}

void FranticSpinWheel::OnShowGetRewardEnd() {
    // Keeping the world place avoids a jump; BringBack then covers the distance.
    _cellViews.front()->GetNode().SetParent(_cellRoot, /*keepWorldPlace=*/true);
    Start(BringBack());
}

Step FranticSpinWheel::BringBack() {
    Node& cell = _cellViews.front()->GetNode();
    // Runs beside the move, which takes equally long, so awaiting the move is enough.
    Start(ScaleTo(&cell, {1, 1, 1}, kReturn));
    co_await MoveTo(&cell, _getRewardOriginalPos, kReturn);
    // Cleared after the move, or PlaceCells would pull at the cell while it is still on its way.
    _isRewardShown = false;
}

// The nearest one is drawn last.
void FranticSpinWheel::PlaceCells() {
    // Only filled cells share the circle, so hidden ones leave no gaps.
    const std::size_t count = std::min(_cellViews.size(), _datas.size());
    std::vector<std::pair<float, Node*>> cells; // with how near they are, from -1 to 1
    for (std::size_t i = 0; i < count; ++i) {
        FranticSpinCellView& view = *_cellViews[i];
        view.SetBlur(_blur);
        Node& cell = view.GetNode();
        // The shown cell still gets its blur, but keeps its own place, size and rank.
        if (i == 0 && _isRewardShown)
            continue;
        // _turn counts whole rounds. At 0 with 8 cells, cell 0 is in front and cell 4 at the back
        // with scale 0.62; cell 2 is a quarter round, with share 0.5, scale 0.81 and brightness
        // 0.75.
        const float angle =
            2 * std::numbers::pi_v<float> * (_turn + static_cast<float>(i) / static_cast<float>(count));
        const float near = std::cos(angle), share = (1 + near) / 2;
        const float scale = std::lerp(kFarScale, 1.0f, share);
        // The front is lowest on the ellipse. The wave is added on top: at a quarter round sin(3 *
        // 90°) is -1, which lowers the cell by 16.
        cell.SetPosition(
            {_radius.x * std::sin(angle), -_radius.y * near + kRise * std::sin(kWaves * angle), 0});
        cell.SetScale({scale, scale, 1});
        cell.brightness = std::lerp(kFarBrightness, 1.0f, share);
        cells.emplace_back(near, &cell);
    }
    // Ascending, so the farthest cell gets index 0 and nearer ones cover it.
    std::ranges::sort(cells, {}, &std::pair<float, Node*>::first);
    for (int i = 0; const auto& [near, cell] : cells)
        cell->SetSiblingIndex(i++);
}
