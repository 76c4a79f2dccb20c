#pragma once
#include "engine/core/Component.h"
#include "engine/core/Enum.h"
#include "framework/SimpleCounter.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {
class ParticleSystem;
class Text;
} // namespace engine

class TournamentItemNew;
class TournamentManagerNew;
enum class HandleType;
struct TournamentInformation;
struct TournamentUserInfor;

ENUM(TournamentMainState, State_None, State_ShowingRank, State_Rank, State_ShowingMain, State_Main)
ENUM(TournamentExtraState, State_None, State_Top5, State_Prize)

// The tournament beside the reels. A narrow face shows how far the player has climbed, a wide one the players
// around him, the best five and the prizes; once a round is over, its results. There is a tournament as long
// as there is a panel, and nothing to be seen until the server has answered.
class TournamentViewNew : public engine::Component {
    COMPONENT(TournamentViewNew, engine::Component)
public:
    void OnCloseClick();
    void OnRankProgressClick();
    void OnTopClick();
    void OnPrizeClick();

    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void OnTournamentInfoUpdate(const TournamentInformation& info);
    void OnTournamentNetworkErr(HandleType type, const std::string& error);

    bool CoversReels() const; // with its wide face
    void ChangeMainState(TournamentMainState state);
    engine::Step ShowMain();
    engine::Step ShowRank();
    void ChangeExtraState(TournamentExtraState state); // back to none if it is that one

    void UpdateView();
    void UpdateRank();
    void UpdateMain();
    void UpdateExtra();
    void UpdateTime();
    void CheerIfBetter();

    using Rows = std::vector<engine::Ref<TournamentItemNew>>;
    using TextsOf = std::function<std::vector<std::string>(const TournamentUserInfor&)>;
    static void
    Fill(const Rows& rows, const std::vector<TournamentUserInfor>& players, const TextsOf& textsOf);

    // Each face slides in a window of its own size.
    engine::Ref<engine::Node> RankObject, RankAnimaTransform;
    engine::Ref<engine::Node> TournamentMainObject, MainAnimaTransform;
    engine::Ref<engine::Node> CountDownObject, TimeupObject; // while a round is played, and after it
    engine::Ref<engine::Node> CountDownEffect;               // in its last seconds
    engine::Ref<engine::Node> Top5Object, PrizeObject;
    Rows NormalItemList, TimeupItemList, Top5ItemList, PriceItemList;
    engine::Ref<TournamentItemNew> RankSelfItem;
    engine::Ref<engine::Text> LastTime, PrizePool, MatchSection;
    std::vector<engine::Ref<engine::ParticleSystem>> _cheers; // when the player overtakes others
    float MoveDuration = 0.5f;                                // seconds

    engine::Ref<TournamentManagerNew> _manager;
    TournamentMainState _mainState = TournamentMainState::State_None;
    TournamentExtraState _extraState = TournamentExtraState::State_None;
    bool _shouldUpdate = false;     // a round is played
    bool _isOpenedByPlayer = false; // who may cover the reels with the wide face
    int _lastRank = 0;
    SimpleCounter _counter;
    engine::StepHandle _slide, _climb;
};
