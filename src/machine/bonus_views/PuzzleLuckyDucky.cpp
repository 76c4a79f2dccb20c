#include "machine/bonus_views/PuzzleLuckyDucky.h"

#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "ui/audio/AudioManager.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    PuzzleLuckyDucky,
    FIELD(_body),
    FIELD(_head),
    FIELD(_bodyImg),
    FIELD(_headImg),
    FIELD(_find),
    CLIP_EVENT(OnFound))

namespace {

constexpr float kDuckWidth = 280;
constexpr int kGapsInSight = 3;

} // namespace

DuckRow::DuckRow(float pondWidth, std::size_t ducks)
    : _first((pondWidth - kDuckWidth) / 2),
      _gap(std::nearbyint((pondWidth - kDuckWidth) / kGapsInSight)),
      _lap(_gap * static_cast<float>(ducks)) {}

// Whole laps are taken off, so that ducks keep their distances however long a frame was.
bool DuckRow::Swim(float& place, float way) const {
    place += way;
    const float end = _first + _gap;
    if (place < end)
        return false;
    place -= _lap * (1 + std::floor((place - end) / _lap));
    return true;
}

void PuzzleLuckyDucky::OnCreate() {
    PuzzleTapBoxChar::OnCreate();
    _body->sprite = _bodyImg;
    _head->sprite = _headImg;
}

void PuzzleLuckyDucky::Reset() {
    PuzzleTapBoxChar::Reset();
    _divesDeep = _isFound = _isFrog = false;
}

void PuzzleLuckyDucky::Open(float ratio) {
    Spend();
    _isFrog = ratio == 0;
    Start(Dive(ratio));
}

Step PuzzleLuckyDucky::Dive(float ratio) {
    Play(_divesDeep ? "DiveDeep" : "Dive");
    co_await Until([this] { return _isFound; });
    const float place = GetNode().LocalPosition().x;
    _find->SetLocalPosition({std::clamp(place, -_edge, _edge) - place, 0});
    AudioManager::PlaySound(ratio > 0 ? AudioType::MailBoxCollectCredits : AudioType::M72_FreeSpinTip);
    PuzzleTapBoxChar::Open(ratio);
}

void PuzzleLuckyDucky::ComeBack() {
    if (IsSpent())
        Start(Return());
}

// The player sees first what it has found.
Step PuzzleLuckyDucky::Return() {
    co_await Until([this] { return IsAnswered(); });
    Reset();
    Enter();
}
