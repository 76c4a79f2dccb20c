#pragma once
#include <string>

enum class ClubStage;

// Friends, club and tournament.
struct FaceBookCollectListEvent {}; // the gifts that wait are known, or those of another account
struct FaceBookCollectGiftEvent {}; // a friend's gift was collected
struct ClubStageChangeEvent {
    ClubStage Stage;
};
struct TournamentGetRewardEvent {
    int Rank;
};

// Mail.
struct MailCDEvent {}; // the list of mails has changed
struct GiftMailEvent { // raised by nobody
    std::string _mailStr;
};
struct UpdateMailBarStateEvent { // asks for a fresh mail bar
    std::string MailType;
};
struct RegisterMailUIEvent {}; // asks for a fresh view of the registered address

// What players think of the game.
struct MachineGotFiveStarEvent {};
struct RatedUsEvent {};
struct RateUsEvent {};           // the player has taken up the invitation of the mail
struct SendRateUsMailEvent {};   // asks for the mail that invites to rate
struct LikeUsInFacebookEvent {}; // for the first time
