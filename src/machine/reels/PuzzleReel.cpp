/*
 * Moves a window of symbols past the player by shifting it, and for each row crossed swaps one
 * symbol out at one edge and another in at the opposite one. SetResult comes before Spin, which
 * hands the stored result to the decorations. Spin creates _spin, whose existence marks the reel
 * as turning, and starts PlaySpin: NormalMove runs frame by frame until the halt stop is in the
 * middle row, then Land settles the window and DoHalt reports it. Turn and SlideToNeighbor use the
 * same window and shift without starting a spin.
 */
#include "machine/reels/PuzzleReel.h"

#include "assets/MachineViews.h"
#include "core/spin/MachineConfig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "events/MachineEvents.h"
#include "framework/FrameTimer.h"
#include "framework/TovrelEventManager.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/PuzzleUtility.h"
#include "machine/reels/PuzzleReelEffects.h"
#include "machine/reels/PuzzleReelSpinConfig.h"
#include "machine/reels/ReelSymbolControllBase.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "machine/symbols/PuzzleSymbolBase.h"
#include "ui/audio/AudioManager.h"
#include "utility/ListUtility.h"

using namespace engine;

COMPONENT_TYPE(PuzzleReel, FIELD(_symbolParent), FIELD(_effects), FIELD(_rowDistance))

namespace {

constexpr int kAreaSymbolCountOfBasicReel = 7;
constexpr int kAreaSymbolCountOfSubordinateReel4 = 3;
constexpr int kAreaSymbolCountOfSlideReel = 9;

constexpr float kSlowDown = 0.6f;    // of the normal speed, in each second
constexpr float kSlowestSpeed = 900; // in the end: the player can read four symbols a second
constexpr float kSharpBelow = 0.4f;  // of the normal speed; slower symbols are no longer blurred
constexpr int kStackRows = 3, kSweeps = 3;
constexpr float kFirstSweepSeconds = 0.3f, kSweepSeconds = 1; // the first goes on from the spin

const BasicConfig& Settings() {
    return MachineController::Instance().BasicConfig();
}

const PuzzleReelSpinConfig& Motion() {
    return *MachineController::Instance().PuzzleReelSpinConfig;
}

bool IsForcedHalt() {
    return MachineController::Instance().SpinData.IsUserForcedHalt;
}

} // namespace

void PuzzleReel::Init(PuzzleMachine& machine, const SingleReel& reel) {
    const MachineController& controller = MachineController::Instance();
    const BasicConfig& basic = Settings();
    _machine = &machine;
    _coreReel = &reel;
    _reelIndex = reel.Id() - 1;
    _preReelIndexes = controller.GetPreReel(_reelIndex, MultiRowArrangeType::Type_Vertical);
    const int middle = (basic.ReelCount - 1) / 2;
    // 1 for reels before the middle, -1 for those after it, 0 for the middle itself: of five
    // reels, 0 and 1 move by the offset, 3 and 4 by its negative.
    const int side = (_reelIndex < middle) - (_reelIndex > middle);
    const float offset = static_cast<float>(side) * basic.ReelPositionOffsets; // towards the middle
    GetNode().SetPosition(GetNode().GetPlace().position + Vec3{offset, 0, 0});
    const Vec2 size = GetNode().Size();
    GetNode().SetSize({size.x, size.y * machine.ReelFrame().ReelBackHeightFactor()});
    InitCutArea();
    // 0 means that nothing is set; as a factor it would put all rows on one spot.
    if (basic.SymbolUnitDistanceFactor != 0)
        _rowDistance *= basic.SymbolUnitDistanceFactor;
    if (IsSubordinateReel4())
        _rowDistance *= 2;

    // The symbols have to exist before the window can take some of them, and the window has to be
    // filled before it can be placed.
    InitAllSymbolList();
    _effects->Init(*this);
    InitActiveSymbolList();
    PlaceSymbols();
    InitReelSymbolParent();
}

void PuzzleReel::InitAllSymbolList() {
    for (int stop = 0; stop < _coreReel->SymbolCount(); ++stop)
        InitSingleSymbol(stop, Settings().PuzzleSymbolPrefabName);
}

void PuzzleReel::InitSingleSymbol(int stop, const std::string& asset) {
    const MachineController& controller = MachineController::Instance();
    Node* view = UIUtility::CreateMachineAsset(asset, controller.Name(), _symbolParent, true);
    const float scale = IsSubordinateReel4() ? 1 : Settings().SymbolScaleFactor;
    view->SetScale({scale, scale, 1});
    view->SetActive(false);
    // Appending in the order of the stops makes the index in this list equal to the stop, and the
    // rest of the reel looks symbols up that way.
    _allSymbolList.push_back(view->Get<PuzzleSymbolBase>());
    _allSymbolList.back()->Init(
        stop, controller.MachineConfig().ReelConfig.CreateCoreSymbol(*_coreReel, stop), *this);
}

void PuzzleReel::InitActiveSymbolList() {
    const int rows = AreaSymbolCount();
    const std::vector<int>& starts = Settings().ReelStartPos; // from 1
    const int start = _reelIndex < std::ssize(starts) ? starts[_reelIndex] - 1 : 0;
    // A setting of 5 means stop 4, so a window of seven takes stops 1 to 7. Down adds each one at
    // the top, which makes the stops rise from the lowest row upwards.
    for (int offset = -(rows / 2); offset <= rows / 2; ++offset)
        AddAreaSymbol(RoundStopIndex(start + offset), SpinDirection::Down);
}

// What can be seen of the symbols, on reels that cut them by themselves.
void PuzzleReel::InitCutArea() {
    Node* area = GetNode().Find("CutArea");
    if (!area)
        return;
    const BasicConfig& basic = Settings();
    Node::Place place = area->GetPlace();
    if (const auto& heights = basic.ReelCutAreaOffsets; heights.size() >= 2) {
        place.anchorMin.y = heights[0];
        place.anchorMax.y = heights[1];
    }
    const std::vector<float>& growth = basic.ReelCutAreaSizeDelta;
    const bool isForEach = std::ssize(growth) >= 2 * basic.ReelCount; // else the same for all
    place.size = place.size + PuzzleUtility::OfReel(growth, isForEach ? _reelIndex : 0);
    const Vec2 offset = PuzzleUtility::OfReel(basic.ReelCutAreaAnchoredPosOffsets, _reelIndex);
    place.position = place.position + Vec3{offset.x, offset.y, 0};
    area->SetPlace(place);
}

// Above the symbols and their lights.
void PuzzleReel::InitReelSymbolParent() {
    const std::string& name = Settings().ReelSymbolEffect;
    Node* effect = name.empty()
        ? nullptr
        : UIUtility::CreateMachineAsset(
              "Effect/Prefab/" + name, MachineController::Instance().Name(), &GetNode(), true);
    if (!effect)
        return;
    _reelSymbolControll = effect->Get<ReelSymbolControllBase>();
    AddDecoration(*_reelSymbolControll);
}

void PuzzleReel::AddDecoration(ReelBgControllerBase& decoration) {
    decoration.Init(*this);
    _decorations.push_back(&decoration);
}

void PuzzleReel::ShowReelSymbolEffect(int row, SymbolType type, bool hasBorder, const std::string& clip) {
    if (_reelSymbolControll)
        _reelSymbolControll->ShowReelSymbolEffect(row, type, hasBorder, clip);
}

void PuzzleReel::ResetReelSymbolEffect() {
    if (_reelSymbolControll)
        _reelSymbolControll->ResetReelSymbolEffect();
}

PuzzleReelEffects& PuzzleReel::Effects() const {
    return *_effects;
}

bool PuzzleReel::IsSubordinateReel4() const {
    return _reelIndex == 3 && Settings().ReelCount == 4;
}

bool PuzzleReel::IsSlideReel() const {
    return _reelIndex == 1 && Settings().FreeSpinType == FreeSpinType::RedHotReSpin;
}

int PuzzleReel::AreaSymbolCount() const {
    return IsSubordinateReel4() ? kAreaSymbolCountOfSubordinateReel4
        : IsSlideReel()         ? kAreaSymbolCountOfSlideReel
                                : kAreaSymbolCountOfBasicReel;
}

int PuzzleReel::RoundStopIndex(int stop) const {
    const int count = _coreReel->SymbolCount();
    // In C++ the remainder of a negative number isn't positive, hence the added count: with 22
    // stops, -1 becomes 21 and 23 becomes 1.
    return (stop % count + count) % count;
}

PuzzleSymbolBase& PuzzleReel::GetOffsetMidAreaSymbol(int offset) const {
    return *_areaSymbolList[std::ssize(_areaSymbolList) / 2 + offset];
}

Vec2 PuzzleReel::GetRowPosition(int offset, const Node& space) const {
    const Vec2 row{0, static_cast<float>(offset) * _rowDistance};
    return space.ToWorld().ApplyInverse(_symbolParent->ToWorld().Apply(row));
}

int PuzzleReel::GetCurrentStopIndex() const {
    return GetOffsetMidAreaSymbol(0).Symbol().SymbolIndex();
}

void PuzzleReel::SetResult(
    const std::shared_ptr<const CoreSpinResult>& result,
    const std::shared_ptr<const PuzzleSpinResultBase>& viewResult) {
    _result = result;
    for (PuzzleSymbolBase* symbol : _allSymbolList)
        symbol->SetResult(_reelIndex, result, viewResult);
}

void PuzzleReel::Spin(int haltIndex, SpinDirection direction, float stopTime, ReelHaltCallback onHalt) {
    const int d = static_cast<int>(direction);
    // For a halt at 10 while moving down (d is -1), replaceIndex is 8; then 9 and 10 come in, and
    // with seven rows the stops to avoid are 8 to 14. A slide reel begins four rows ahead, so that
    // all nine of its rows are in strip order when it halts.
    _spin = std::make_unique<ReelSpinParam>(ReelSpinParam{
        .haltIndex = haltIndex,
        .replaceIndex = RoundStopIndex(haltIndex + (IsSlideReel() ? 4 : 2) * d),
        .direction = direction,
        .onHalt = std::move(onHalt),
        .motion = PuzzleMoveUtility(Motion())});
    for (int i = 0; i < std::ssize(_areaSymbolList); ++i)
        _spin->avoidStopIndexes.push_back(RoundStopIndex(_spin->replaceIndex - i * d));
    _stopTimer = FrameTimer::Start(*this, stopTime, [this] { SetShouldHalt(); });
    _effects->StartSpin();
    for (PuzzleSymbolBase* symbol : _allSymbolList)
        symbol->StartRoll();
    for (ReelBgControllerBase* decoration : _decorations)
        decoration->StartRoll(_result);
    Start(PlaySpin());
}

void PuzzleReel::SetShouldHalt() {
    // After an early halt, a timer left running could go off during the next spin and end that one
    // too soon.
    _stopTimer.Stop();
    if (_spin)
        _spin->shouldHalt = true;
}

// It is blurred before it moves, like a spring being pulled.
Step PuzzleReel::PlaySpin() {
    ChangeBlurEffect(true);
    co_await Seconds(Motion().BlurStayTime);
    TovrelEventManager::instance().Raise(ReelStartSpinEvent());
    while (!ShouldHalt()) {
        co_await NextFrame();
        NormalMove();
    }
    ChangeBlurEffect(false);
    co_await Land();
    DoHalt();
}

void PuzzleReel::NormalMove() {
    const auto seconds = static_cast<float>(World::Current().clock.Delta());
    const float scale = std::min(1.0f, Settings().ReelSpeedScale);
    float distance = _spin->motion.GetCurMoveDelta(seconds, _spin->isHyping) * scale;
    // The ratio falls from 1 to 0.4 in one second and to 0 in about 1.7, but the floor of 900
    // units a second keeps the reel moving. A forced halt skips this branch, so the reel is back
    // at its normal speed.
    if (_spin->isSlowing && !IsForcedHalt()) {
        _spin->slowRatio = std::max(0.0f, _spin->slowRatio - kSlowDown * seconds);
        distance = std::max(distance * _spin->slowRatio, kSlowestSpeed * seconds);
    }
    const float move = distance * static_cast<float>(Direction());
    _shift += move;
    // A long frame can cross several rows. They are stepped one by one, as the stage and the halt
    // depend on which stop is at the edge and in the middle.
    while (!ShouldHalt() && std::abs(_shift) > _rowDistance) {
        StepSingleAreaSymbol();
        ++_spin->totalSpinnedStops;
        CheckSetSpinStage();
    }
    // With rows 208 apart, a shift of 200 and a move of 30 make 230; one step leaves 22, and
    // taking the move back gives -8, so the symbols stand where they did before this frame. A move
    // of 700 from 0 that halts after three steps would give 76 - 700 = -624, which is cut to -208.
    if (ShouldHalt()) // the landing takes over before this frame's move; after a long frame from a row away
        _shift = std::clamp(_shift - move, -_rowDistance, _rowDistance);
    PlaceSymbols();
}

// One row leaves the window on one side, another comes in on the other.
void PuzzleReel::StepSingleAreaSymbol() {
    const int stop = GetNextStopIndexForArea(_spin->direction);
    ReplaceAreaSymbol(stop, _spin->direction);
    PuzzleSymbolBase& entered = *_allSymbolList[stop];
    entered.Fresh(entered.Symbol(), _reelIndex, IsReadyToHalt());
    if (_spin->slowRatio < kSharpBelow)
        entered.ChangeBlurEffect(false);
    // The list has moved on by one row, so taking a row off the shift leaves the remaining symbols
    // where they are on screen.
    _shift -= _rowDistance * static_cast<float>(Direction());
}

void PuzzleReel::ReplaceAreaSymbol(int stop, SpinDirection direction) {
    // The leaving symbol is hidden before the new one is shown: on a strip with just as many stops
    // as the window has rows, both can be the same node.
    PuzzleSymbolBase* left =
        direction == SpinDirection::Up ? _areaSymbolList.PopLast() : _areaSymbolList.PopFirst();
    left->GetNode().SetActive(false);
    left->ChangeBlurEffect(false);
    // Cleared before the call, so a handler runs once and may set another for the next time.
    if (const Callback<> handler = std::exchange(left->PopHandler, nullptr))
        handler();
    AddAreaSymbol(stop, direction);
}

// At the lower edge for symbols that move up.
void PuzzleReel::AddAreaSymbol(int stop, SpinDirection direction) {
    PuzzleSymbolBase* symbol = _allSymbolList[stop];
    if (direction == SpinDirection::Up)
        _areaSymbolList.AddFirst(symbol);
    else
        _areaSymbolList.AddLast(symbol);
    symbol->GetNode().SetActive(true);
    if (const Callback<> handler = std::exchange(symbol->AddHandler, nullptr))
        handler();
}

void PuzzleReel::PlaceSymbols() {
    const int middle = static_cast<int>(_areaSymbolList.size()) / 2;
    for (int row = 0; PuzzleSymbolBase * symbol : _areaSymbolList) {
        symbol->Offset = row++ - middle;
        symbol->GetNode().SetPosition({0, static_cast<float>(symbol->Offset) * _rowDistance + _shift, 0});
    }
}

void PuzzleReel::ChangeBlurEffect(bool isBlurred) {
    for (PuzzleSymbolBase* symbol : _areaSymbolList)
        symbol->ChangeBlurEffect(isBlurred);
}

int PuzzleReel::EnteringStop(SpinDirection direction) const {
    const PuzzleSymbolBase* edge =
        direction == SpinDirection::Up ? _areaSymbolList.front() : _areaSymbolList.back();
    return edge->Symbol().SymbolIndex();
}

void PuzzleReel::CheckSetSpinStage() {
    PuzzleMoveUtility& motion = _spin->motion;
    // Only the number of factors matters here: with five of them, the constant stage begins at the
    // fifth row. Braking begins when haltIndex has just come in at the edge, which in a window of
    // seven leaves three rows to the middle.
    if (motion.Stage() == ReelSpinStage::Faster &&
        _spin->totalSpinnedStops >= std::ssize(Motion().FasterSpeedFactors))
        motion.Enter(ReelSpinStage::Constant);
    else if (
        motion.Stage() == ReelSpinStage::Constant && IsReadyToHalt() &&
        EnteringStop(_spin->direction) == _spin->haltIndex)
        motion.Enter(ReelSpinStage::Slower);
}

int PuzzleReel::GetNextStopIndexForArea(SpinDirection direction) {
    // The neighbour on the strip: moving up, 10 in the lowest row is followed by 9; moving down,
    // 10 in the top row is followed by 11.
    const int natural = RoundStopIndex(EnteringStop(direction) - static_cast<int>(direction));
    return _spin ? GetNextStopIndex(natural) : natural;
}

// Until the reel may halt, anything that isn't part of the landing. Then the landing begins, two rows ahead
// of the stop, and goes on as the strip does.
int PuzzleReel::GetNextStopIndex(int natural) {
    if (!IsReadyToHalt())
        return GetNeighborStopIndexOutsideAvoidList(natural);
    // If one of the two is a blank and the other isn't, or replaceIndex is still in the window,
    // the natural stop comes in and the next row tries again. Once replaced, the order of the
    // strip brings the rest of the landing.
    if (_spin->isReplaced || !CanReplaceSymbolIndex(natural, _spin->replaceIndex))
        return natural;
    _spin->isReplaced = true;
    return _spin->replaceIndex;
}

// Blanks only give way to blanks: else two symbols would touch.
bool PuzzleReel::CanReplaceSymbolIndex(int natural, int candidate) const {
    const auto isBlank = [this](int stop) {
        return _allSymbolList[stop]->Symbol().Data->symbolType == SymbolType::Blank;
    };
    // A stop has a single node, so one that is in the window can't come in a second time.
    return !ListUtility::Contains(_areaSymbolList, _allSymbolList[candidate]) &&
        isBlank(natural) == isBlank(candidate);
}

int PuzzleReel::GetNeighborStopIndexOutsideAvoidList(int natural) const {
    // The natural stop itself is tried first, then those that would follow it. Take a strip where
    // blanks and symbols alternate, moving down, with 8 to 14 to avoid: for natural stop 8, those
    // seven are out, 15 is of the other kind, and 16 is taken unless the window holds it.
    for (int i = 0; i < _coreReel->SymbolCount() - 1; ++i) {
        const int candidate = RoundStopIndex(natural - i * Direction());
        if (CanReplaceSymbolIndex(natural, candidate) &&
            !ListUtility::Contains(_spin->avoidStopIndexes, candidate))
            return candidate;
    }
    return natural; // the strip is too short to choose from
}

// Not while it still gathers speed: it would run past the stop, and once more around the whole strip.
bool PuzzleReel::IsReadyToHalt() const {
    return _spin->shouldHalt && _spin->motion.Stage() != ReelSpinStage::Faster &&
        (IsDynamicEffectEnd || !Settings().IsHaveDynamicEffect) && IsPreviousReelHaltOrReadyToHalt();
}

bool PuzzleReel::IsPreviousReelHaltOrReadyToHalt() const {
    // True for an empty list, so a reel with none before it doesn't wait. Others count as soon as
    // they brake, which lets landings overlap.
    return std::ranges::all_of(
        _preReelIndexes, [this](int reel) { return _machine->ReelList()[reel]->IsHaltOrReadyToHalt(); });
}

bool PuzzleReel::IsHaltOrReadyToHalt() const {
    return !_spin || _spin->motion.Stage() == ReelSpinStage::Slower;
}

bool PuzzleReel::ShouldHalt() const {
    // The stage is part of the test because haltIndex may already be in the middle when the spin
    // starts, which would otherwise end it at once.
    return _spin->motion.Stage() == ReelSpinStage::Slower && GetCurrentStopIndex() == _spin->haltIndex;
}

// Past the stop, back too far, and home.
Step PuzzleReel::Land() {
    const PuzzleReelSpinConfig& config = Motion();
    SpinToLastSymbolCallback();
    if (const int wilds = CountSlidingWilds())
        co_await SweepWilds(wilds);
    // Signed, so that a positive factor lies past the stop. Moving up by rows of 208, factors 0.3
    // and -0.1 mean a slide to 62.4 at MinSpeed, one to -20.8 in the first of the times and one to
    // 0 in the last. This takes at least one factor, and as many times as factors.
    const float row = _rowDistance * static_cast<float>(Direction());
    const float first = config.EndSpinOffsetFactors.front() * row;
    co_await Slide(first, std::abs(first - _shift) / config.MinSpeed);
    for (std::size_t i = 1; i < config.EndSpinOffsetFactors.size(); ++i)
        co_await Slide(config.EndSpinOffsetFactors[i] * row, config.EndSpinTimes[i - 1]);
    co_await Slide(0, config.EndSpinTimes.back());
}

void PuzzleReel::SpinToLastSymbolCallback() {
    _effects->PlayStop();
}

Step PuzzleReel::Slide(float to, float seconds, Ease ease) {
    return Tween(seconds, ease, [this, from = _shift, to](float share) {
        _shift = from + (to - from) * share;
        PlaceSymbols();
    });
}

// From the middle row upwards. None if the player is in a hurry.
int PuzzleReel::CountSlidingWilds() const {
    if (!IsSlideReel() || IsForcedHalt())
        return 0;
    const SymbolConfig& symbols = MachineController::Instance().MachineConfig().SymbolConfig;
    int count = 0;
    while (count < kStackRows &&
           symbols.GetWilds()[symbols.GetSymbol(*GetOffsetMidAreaSymbol(count).Symbol().Data)])
        ++count;
    return count;
}

// Down until the stack has just left the middle row, up until it has done so on the other side, and so on.
Step PuzzleReel::SweepWilds(int count) {
    const float down = -_rowDistance * static_cast<float>(count);
    // A count of 2 means that the third wild lies below the middle row. Two rows down puts the
    // stack at offsets -3 to -1, and 3 + 1 - 2 = 2 rows up puts it at 1 to 3.
    const float up = _rowDistance * static_cast<float>(kStackRows + 1 - count);
    for (int row = 0; row < count; ++row)
        GetOffsetMidAreaSymbol(row).ShowSpecialRollEffect(true);
    _effects->Show(ReelLight::RedHotSlide, true);
    AudioManager::PlaySound(AudioType::M90_WildSlide);
    // Makes four slides: down in 0.3 seconds, then up, down and up in one second each. A forced
    // halt is noticed between slides, and Land goes on from the shift reached by then.
    for (int sweep = 0; sweep <= kSweeps && !IsForcedHalt(); ++sweep) {
        const float seconds = sweep == 0 ? kFirstSweepSeconds : kSweepSeconds;
        co_await Slide(sweep % 2 == 0 ? down : up, seconds, Ease::InOutQuad);
    }
    _effects->Show(ReelLight::RedHotSlide, false);
    for (int row = 0; row < count; ++row)
        GetOffsetMidAreaSymbol(row).ShowSpecialRollEffect(false);
}

void PuzzleReel::DoHalt() {
    // Moved out first, so that the callback finds the reel standing while the local variable keeps
    // the callback itself alive until it returns.
    const std::unique_ptr<ReelSpinParam> spin = std::move(_spin);
    _effects->Show(ReelLight::SlowDown, false);
    if (spin->isSlowing)
        ShowSideReels(false);
    _effects->PlayHalt();
    spin->onHalt(*this);
    TovrelEventManager::instance().Raise(MachineAllReelsHaltSpinEvent{_reelIndex});
    StopAllSymbol();
    for (ReelBgControllerBase* decoration : _decorations)
        decoration->StopRoll();
}

void PuzzleReel::StopAllSymbol() {
    for (PuzzleSymbolBase* symbol : _allSymbolList)
        symbol->StopRoll(_reelIndex);
}

void PuzzleReel::Turn(float distance) {
    const SpinDirection direction = distance > 0 ? SpinDirection::Up : SpinDirection::Down;
    _shift += distance;
    // A distance of 500 from rest crosses two rows of 208 and leaves a shift of 84.
    for (; std::abs(_shift) > _rowDistance; _shift -= std::copysign(_rowDistance, distance))
        ReplaceAreaSymbol(GetNextStopIndexForArea(direction), direction);
    PlaceSymbols();
}

Step PuzzleReel::SlideToNeighbor(int offset) {
    const SpinDirection direction = offset > 0 ? SpinDirection::Down : SpinDirection::Up;
    _effects->ShowSymbolSlideEffect(direction);
    const float way = -_rowDistance * static_cast<float>(offset);
    co_await Slide(way, Motion().spinNeighorTime, Ease::InOutBack);
    int stop = RoundStopIndex(EnteringStop(direction) + offset);
    while (ListUtility::Contains(_areaSymbolList, _allSymbolList[stop]))
        stop = RoundStopIndex(stop + 2 * offset); // blanks only give way to blanks
    // The swap moves the window on by one row and the shift goes back by one row together, so
    // nothing jumps on screen.
    ReplaceAreaSymbol(stop, direction);
    _shift = 0;
    PlaceSymbols();
}

void PuzzleReel::AllReelStop() {
    for (PuzzleSymbolBase* symbol : _allSymbolList)
        symbol->AllReelStop();
}

void PuzzleReel::Settle(SmallGameState state) {
    for (PuzzleSymbolBase* symbol : _areaSymbolList)
        symbol->Settle(state);
}

bool PuzzleReel::IsReelStop() const {
    return !_spin && std::ranges::none_of(_areaSymbolList, &PuzzleSymbolBase::IsPlayingAnimation);
}

bool PuzzleReel::IsHyping() const {
    return _spin && _spin->isHyping;
}

void PuzzleReel::StartHypeHighlightEffect() {
    if (!_spin)
        return;
    _spin->isHyping = true;
    _effects->ShowHype(true);
    for (PuzzleSymbolBase* symbol : _allSymbolList)
        symbol->StartHype();
}

void PuzzleReel::StartSmoothSlowDownffect() {
    if (!_spin)
        return; // stopped early, it can have landed before the reel that slows it down
    SlowDown();
    _effects->Show(ReelLight::SlowDown, true);
    ShowSideReels(true);
    AudioManager::PlaySound(AudioType::M90_SideReelReSpin, /*loop=*/false, /*volume=*/1);
}

// Changes the speed only, not the stage or the stop, and needs a spin under way.
void PuzzleReel::SlowDown() {
    _spin->isSlowing = true;
}

// While the last reel slows down, the two before it wait in a light of their own.
void PuzzleReel::ShowSideReels(bool isShown) {
    if (_reelIndex != 2)
        return;
    for (const int side : {0, 1})
        _machine->ReelList()[side]->Effects().Show(ReelLight::IdleFreeSpin, isShown);
}

// Light and symbols are reset even without a spin, because the reel may have landed in the
// meantime, and its flag is gone with _spin.
void PuzzleReel::EndHypeHighlightEffect() {
    if (_spin)
        _spin->isHyping = false;
    _effects->ShowHype(false);
    for (PuzzleSymbolBase* symbol : _allSymbolList)
        symbol->EndHype();
}
