/*
 * Builds a wheel from one column of its table and turns it until the drawn row's cell lies under
 * the mark. Init has to come first, as it picks the column that the later calls read. Cells and
 * stops get their angles from the same conversion, so they agree.
 */
#include "machine/bonus_views/WheelController.h"

#include "core/spin/WheelConfig.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "framework/UIUtility.h"
#include "utility/NumberText.h"

#include <cmath>
#include <set>

using namespace engine;

COMPONENT_TYPE(
    WheelController, FIELD(_cells), FIELD(_mark), FIELD(_animator), FIELD(_cellTemplate), FIELD(_cellImgs))

namespace {

// Tables give the angle of the cell that lies under the mark before the first turn as 45 degrees.
constexpr float kFirstAngle = 45, kTurn = 360;

// 45 gives 0, 90 gives 45 and 0 gives 315. The added turn keeps the last from being negative,
// since fmod keeps the sign of its first argument.
float FromMark(float angle) {
    return std::fmod(angle - kFirstAngle + kTurn, kTurn);
}

} // namespace

void WheelController::Init(const WheelConfig& wheelConfig, int wheelIndex) {
    _wheelIndex = wheelIndex;
    GetNode().SetRotation({});
    UIUtility::DestroyAllChildren(*_cells);
    std::map<float, float> ratios; // by angle: rows of rings share places
    for (const WheelData& row : wheelConfig.DataArray())
        ratios[FromMark(row.angle[_wheelIndex])] = GetRatio(row);
    // The set sorts the prizes and drops duplicates, so a prize's position in it is its rank:
    // ratios 2, 5, 2 and 10 get ranks 0, 1, 0 and 2, and equal prizes look alike.
    std::set<float> prizes;
    for (const auto& [angle, ratio] : ratios)
        prizes.insert(ratio);
    for (const auto& [angle, ratio] : ratios)
        AddCell(angle, ratio, static_cast<std::size_t>(std::distance(prizes.begin(), prizes.find(ratio))));
}

void WheelController::AddCell(float angle, float ratio, std::size_t rank) {
    Node* cell = UIUtility::CreateObj(_cellTemplate, _cells, true, true, true);
    cell->SetRotation({0, 0, angle});
    // Prizes that rank beyond the pictures share the last: with three pictures, ranks 2 and 3 both
    // take the third.
    cell->GetBelow<Image>()->sprite = _cellImgs[std::min(rank, _cellImgs.size() - 1)];
    cell->GetBelow<Text>()->text = NumberText::Write(ratio);
}

Step WheelController::StartRotate(const WheelData* row) {
    _rotating = true;
    _animator->SetTrigger("Spin");
    co_await ControllerAnimation(FromMark(row->angle[_wheelIndex]));
    _animator->SetTrigger("Post");
    _rotating = false;
}

float WheelController::CellAngle() const {
    // Counts the cells that Init has made: 8 of them give 45 degrees each.
    return kTurn / static_cast<float>(_cells->Children().size());
}

float WheelController::GetRatio(const WheelData& row) const {
    return row.ratio[_wheelIndex];
}
