#pragma once
#include "engine/core/Event.h"
#include "framework/SimpleSingleton.h"

#include <optional>

class ClubSystemView;
enum class ClubStage;
struct ClubStageChangeEvent;
struct EndFinishedSceneEvent;

// Opens the club's window for whoever wants it, and those that tell of a new stage, of credits that wait and
// of cards.
class ClubViewController : public SimpleSingleton<ClubViewController> {
public:
    void Init();

    // True forces the open window shut, otherwise the club waits for its turn. Nothing while it is closed.
    void OpenClubSystem(bool forceToOpen);
    bool CloseClubView(); // false if it isn't open
    // Null if it isn't open. As long as it is, the club's other windows open inside it, by PopWindowInClub.
    ClubSystemView* OpenedClub() const;
    void SetOpenedClub(ClubSystemView* view); // it tells this itself

    // What members do each day. False if there is nothing to do.
    bool TryCheckIn();
    bool TryCollectDailyBonus(); // all that the player has reached by checking in
    bool TryCollectDailyBonusById(int index);
    engine::Event<> OnClubDailyBonusStateChange; // one of these, or a new day

private:
    void OnEndFinishedScene(const EndFinishedSceneEvent& event);
    void OnStageChange(const ClubStageChangeEvent& event);
    void ShowHeldBack();
    bool Tell(bool hasChanged);

    engine::Ref<ClubSystemView> _openedClub;
    std::optional<ClubStage> _heldBack; // the player hears of it between two rounds, in a scene that is there
};
