#include "social/tournaments/TournamentViewNew.h"

#include "core/spin/BasicConfig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/view/Text.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "social/rules/TournamentManagerNew.h"
#include "social/tournaments/TournamentItemNew.h"
#include "userdata/UserBasicData.h"
#include "utility/StringUtility.h"

#include <cstdio>

using namespace engine;

COMPONENT_TYPE(
    TournamentViewNew,
    FIELD(RankObject),
    FIELD(RankAnimaTransform),
    FIELD(TournamentMainObject),
    FIELD(MainAnimaTransform),
    FIELD(CountDownObject),
    FIELD(CountDownEffect),
    FIELD(TimeupObject),
    FIELD(Top5Object),
    FIELD(PrizeObject),
    FIELD(NormalItemList),
    FIELD(TimeupItemList),
    FIELD(Top5ItemList),
    FIELD(PriceItemList),
    FIELD(RankSelfItem),
    FIELD(LastTime),
    FIELD(PrizePool),
    FIELD(MatchSection),
    FIELD(_cheers),
    FIELD(MoveDuration),
    OPERATION(OnCloseClick),
    OPERATION(OnRankProgressClick),
    OPERATION(OnTopClick),
    OPERATION(OnPrizeClick))

namespace {

constexpr int kSoon = 75, kLastSeconds = 10;
constexpr float kClimb = 0.6f; // seconds
constexpr Color kCalm{255, 255, 255, 255}, kHurry{255, 235, 4, 255}, kLast{255, 0, 0, 255};

std::string Amount(std::uint64_t credits) {
    return StringUtility::FormatNumberString(credits, /*addComma=*/true, /*useMillion=*/true);
}

void SetX(Node& node, float x) {
    node.SetPosition({x, node.GetPlace().position.y, 0});
}

Step Slide(Ref<Node> node, float x, float seconds) {
    return MoveTo(node, {x, node->GetPlace().position.y, 0}, seconds);
}

Rect PlaceOf(const Node& node) {
    return node.ToWorld().Bounds(node.LocalRect());
}

} // namespace

void TournamentViewNew::OnStart() {
    const auto place = NameOf(MachineController::Instance().BasicConfig().TournamentPlace);
    RankObject->SetParent(GetNode().Find(place)->Find("Rank"));
    TournamentMainObject->SetParent(GetNode().Find(place)->Find("Main"));
    CountDownEffect->SetActive(false);
    UpdateView();

    _manager = &TournamentManagerNew::Instance();
    _manager->TournamentInfoUpdateHandler.Add(this, &TournamentViewNew::OnTournamentInfoUpdate);
    _manager->TournamentNetworkErrHandler.Add(this, &TournamentViewNew::OnTournamentNetworkErr);
    _manager->StartTournament();
    _counter.StartCounter(/*t=*/1, /*repeat=*/-1);
}

void TournamentViewNew::OnFrame() {
    if (!_counter.Counter(static_cast<float>(World::Current().clock.Delta())))
        return;
    if (_shouldUpdate)
        UpdateTime();
    if (_mainState == TournamentMainState::State_Main && !_isOpenedByPlayer && CoversReels())
        ChangeMainState(TournamentMainState::State_ShowingRank); // the window has become narrower
}

void TournamentViewNew::OnDestroy() {
    if (_manager)
        _manager->StopTournament();
}

void TournamentViewNew::OnTournamentInfoUpdate(const TournamentInformation&) {
    _shouldUpdate = _manager->GetTournamentState() == TournamentState::State_Playing;
    if (_mainState == TournamentMainState::State_None)
        ChangeMainState(CoversReels() ? TournamentMainState::State_Rank : TournamentMainState::State_Main);
    else
        UpdateView();
    if (_shouldUpdate)
        UpdateTime();
    CheerIfBetter();
}

void TournamentViewNew::OnTournamentNetworkErr(HandleType type, const std::string&) {
    if (type != HandleType::Type_Fetch)
        return;
    _shouldUpdate = false;
    ChangeMainState(TournamentMainState::State_None);
}

void TournamentViewNew::OnCloseClick() {
    if (_mainState != TournamentMainState::State_Main)
        return;
    _isOpenedByPlayer = false;
    ChangeMainState(TournamentMainState::State_ShowingRank);
}

void TournamentViewNew::OnRankProgressClick() {
    if (_mainState != TournamentMainState::State_Rank)
        return;
    _isOpenedByPlayer = true;
    ChangeMainState(TournamentMainState::State_ShowingMain);
}

void TournamentViewNew::OnTopClick() {
    ChangeExtraState(TournamentExtraState::State_Top5);
}

void TournamentViewNew::OnPrizeClick() {
    ChangeExtraState(TournamentExtraState::State_Prize);
}

bool TournamentViewNew::CoversReels() const {
    const Node& reels = MachineController::Instance().View()->ReelFrame().GetNode();
    Rect taken = PlaceOf(reels);
    if (const Node* lever = const_cast<Node&>(reels).Find("Rocker"))
        taken = Union(taken, PlaceOf(*lever));
    return !Overlap(taken, PlaceOf(*TournamentMainObject)).IsEmpty();
}

void TournamentViewNew::ChangeMainState(TournamentMainState state) {
    if (_mainState == state)
        return;
    _mainState = state;
    if (state != TournamentMainState::State_Main)
        _extraState = TournamentExtraState::State_None;
    UpdateView();
    _slide.Stop();
    if (state == TournamentMainState::State_ShowingMain)
        _slide = Start(ShowMain());
    else if (state == TournamentMainState::State_ShowingRank)
        _slide = Start(ShowRank());
}

// Each face leaves by its own width, and comes with the latest news.
Step TournamentViewNew::ShowMain() {
    UpdateMain();
    SetX(*MainAnimaTransform, TournamentMainObject->Size().x);
    co_await Slide(RankAnimaTransform, RankObject->Size().x, MoveDuration);
    TournamentMainObject->SetActive(true);
    co_await Slide(MainAnimaTransform, 0, MoveDuration);
    ChangeMainState(TournamentMainState::State_Main);
}

Step TournamentViewNew::ShowRank() {
    UpdateExtra(); // which is none now
    UpdateRank();
    SetX(*RankAnimaTransform, RankObject->Size().x);
    co_await Slide(MainAnimaTransform, TournamentMainObject->Size().x, MoveDuration);
    RankObject->SetActive(true);
    co_await Slide(RankAnimaTransform, 0, MoveDuration);
    ChangeMainState(TournamentMainState::State_Rank);
}

void TournamentViewNew::ChangeExtraState(TournamentExtraState state) {
    _extraState = _extraState == state ? TournamentExtraState::State_None : state;
    UpdateView();
}

// While one face makes way for the other, both stay as they are.
void TournamentViewNew::UpdateView() {
    if (_mainState == TournamentMainState::State_ShowingRank ||
        _mainState == TournamentMainState::State_ShowingMain)
        return;
    RankObject->SetActive(_mainState == TournamentMainState::State_Rank);
    TournamentMainObject->SetActive(_mainState == TournamentMainState::State_Main);
    if (_mainState == TournamentMainState::State_Rank)
        UpdateRank();
    else if (_mainState == TournamentMainState::State_Main)
        UpdateMain();
}

// The better the rank, the higher the player stands on the bar.
void TournamentViewNew::UpdateRank() {
    SetX(*RankAnimaTransform, 0);
    const TournamentUserInfor* self = _manager->GetSelfInfomation();
    if (!self)
        return;
    RankSelfItem->Update(self->Icon, /*isSelf=*/true, {StringUtility::ToOrdinal(self->Rank)});
    Node& item = RankSelfItem->GetNode();
    const float top = item.Parent()->Size().y / 2;
    const float share = static_cast<float>(self->Rank) / TournamentHelperNew::TournamentMaxRank;
    _climb.Stop();
    _climb =
        Start(MoveTo(&item, {item.GetPlace().position.x, top - share * 2 * top, 0}, kClimb, Ease::OutBack));
}

void TournamentViewNew::UpdateMain() {
    SetX(*MainAnimaTransform, 0);
    const TournamentInformation& info = _manager->Information();
    const bool isPlaying = _manager->GetTournamentState() == TournamentState::State_Playing;
    CountDownObject->SetActive(isPlaying);
    TimeupObject->SetActive(!isPlaying);
    if (isPlaying) {
        Fill(NormalItemList, info.RankInfor, [](const TournamentUserInfor& player) {
            return std::vector{std::to_string(player.Rank), StringUtility::FormatNumberToKM(player.Score)};
        });
    } else {
        Fill(TimeupItemList, info.RankInfor, [&info](const TournamentUserInfor& player) {
            return std::vector{
                "#" + std::to_string(player.Rank),
                Amount(TournamentHelperNew::CalculateRewardByRank(info, player.Rank)),
                Amount(player.Score)};
        });
        _extraState = TournamentExtraState::State_None;
    }
    UpdateExtra();
    MatchSection->text = TournamentHelperNew::BetToSectionString(info.Bet);
}

void TournamentViewNew::UpdateExtra() {
    const TournamentInformation& info = _manager->Information();
    Top5Object->SetActive(_extraState == TournamentExtraState::State_Top5);
    PrizeObject->SetActive(_extraState == TournamentExtraState::State_Prize);
    if (_extraState == TournamentExtraState::State_Top5) {
        Fill(Top5ItemList, info.TopInfor, [&info](const TournamentUserInfor& player) {
            return std::vector{
                Amount(TournamentHelperNew::CalculateRewardByRank(info, player.Rank)), Amount(player.Score)};
        });
    } else if (_extraState == TournamentExtraState::State_Prize) {
        PrizePool->text = Amount(info.Pool);
        for (std::size_t i = 0; i < PriceItemList.size(); ++i) {
            const int rank = static_cast<int>(i) + 1;
            PriceItemList[i]->Update(
                "", /*isSelf=*/true, {Amount(TournamentHelperNew::CalculateRewardByRank(info, rank))});
        }
    }
}

void TournamentViewNew::Fill(
    const Rows& rows, const std::vector<TournamentUserInfor>& players, const TextsOf& textsOf) {
    const std::string self = UserBasicData::Instance().UDID;
    for (std::size_t i = 0; i < rows.size(); ++i) {
        rows[i]->GetNode().SetActive(i < players.size());
        if (i < players.size())
            rows[i]->Update(players[i].Icon, players[i].UDID == self, textsOf(players[i]));
    }
}

void TournamentViewNew::UpdateTime() {
    const int seconds = _manager->LastPlayingTime();
    if (seconds < 0) // the results are on their way
        return;
    char text[6];
    std::snprintf(text, sizeof text, "%02d:%02d", seconds / 60 % 60, seconds % 60);
    LastTime->text = text;
    LastTime->color = seconds > kSoon ? kCalm : seconds > kLastSeconds ? kHurry : kLast;
    CountDownEffect->SetActive(1 <= seconds && seconds <= kLastSeconds);
}

void TournamentViewNew::CheerIfBetter() {
    const TournamentUserInfor* self = _manager->GetSelfInfomation();
    const int rank = self ? self->Rank : 0;
    if (rank < std::exchange(_lastRank, rank)) {
        for (const auto& cheer : _cheers) {
            if (cheer->IsLive()) // else it would wait for its face
                cheer->Play();
        }
    }
}
