#include "machine/bonus_views/PuzzleLuckyDuckyView.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(PuzzleLuckyDuckyView, FIELD(_pond), FIELD(_duckMoveSpeed))

namespace {

constexpr int kQuickDives = 3; // before the ducks dive deeper, and players wait longer

} // namespace

Step PuzzleLuckyDuckyView::BeginPlay() {
    _dives = 0;
    _diver = nullptr;
    AudioManager::PlaySound(AudioType::M72_TipSmallGame);
    LineUp();
    co_await Enter();
    AudioManager::PlaySoundBGM(AudioType::M72_LuckyDuckyBGM);
    _isSwimming = true;
}

void PuzzleLuckyDuckyView::LineUp() {
    const auto& ducks = CharList();
    _row = DuckRow(_pond->Size().x, ducks.size());
    for (std::size_t i = 0; i < ducks.size(); ++i) {
        Node& duck = ducks[i]->GetNode();
        duck.SetLocalPosition({_row.Start(i), duck.LocalPosition().y});
        duck.Get<PuzzleLuckyDucky>()->ShowFindsWithin(_row.Start(0));
    }
}

void PuzzleLuckyDuckyView::OnFrame() {
    if (!_isSwimming || (_diver && _diver->HasFoundFrog()))
        return;
    const float way = _duckMoveSpeed * static_cast<float>(World::Current().clock.Delta());
    for (const auto& box : CharList()) {
        Vec2 place = box->GetNode().LocalPosition();
        const bool hasComeBack = _row.Swim(place.x, way);
        box->GetNode().SetLocalPosition(place);
        if (hasComeBack)
            box->GetNode().Get<PuzzleLuckyDucky>()->ComeBack();
    }
}

Step PuzzleLuckyDuckyView::Answer(Ref<PuzzleTapBoxChar> chosen) {
    _diver = chosen->GetNode().Get<PuzzleLuckyDucky>();
    if (++_dives > kQuickDives) {
        _diver->DiveDeep();
        for (const auto& other : CharList())
            other->Beckon(); // all look round for it
    }
    co_await PuzzleTapBoxController::Answer(chosen);
}

Step PuzzleLuckyDuckyView::EndPlay() {
    _isSwimming = false;
    AudioManager::PlaySound(AudioType::M72_Settle);
    co_return;
}
