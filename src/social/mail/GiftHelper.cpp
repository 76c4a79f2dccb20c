/*
 * Turns an opened gift link into a redeemed code and shows how it ended. SentURL filters the links
 * and starts a coroutine, which waits until the game can redeem, asks the server, fetches the new
 * mail on success, and waits for a pause in play before it opens the mailbox or a notice.
 */
#include "social/mail/GiftHelper.h"

#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "framework/PlatformManager.h"
#include "machine/MachineController.h"
#include "net/FeatureRequests.h"
#include "sdk/analytics/AnalysisDeepLink.h"
#include "social/mail/NewMailUIView.h"
#include "social/mail/NoGiftBehaviour.h"
#include "social/rules/MailHelper.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/NoCollectionErrorObject.h"
#include "ui/windows/UIManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserSocial.h"
#include "utility/BuildUtility.h"
#include "utility/StringUtility.h"

using engine::Json;

namespace {

constexpr double kCoolDownTime = 3, kTimeLimit = 10; // seconds
constexpr int kFirstRefusal = static_cast<int>(ServerErrorCode::giftNotExist);

// After the login, of which a link may have been the beginning.
bool CanRedeem() {
    // VerifyCode polls this until all of it holds at once. The UDID must be there because the
    // request carries it.
    const ScenesController& scenes = ScenesController::Instance();
    return (scenes.IsInMainMapScene() || scenes.IsInGameScene()) && !scenes.IsAsyncLoading() &&
        !UserLoginStateHelper::IsLoginWorkflowStatePending() && !UserBasicData::Instance().UDID->empty();
}

bool IsBetweenRounds() { // or in the lobby
    const MachineController& machine = MachineController::Instance();
    return !machine.IsPlaying() || machine.State == MachineState::Idle;
}

} // namespace

void GiftHelper::Init() {
    AnalysisDeepLink& links = AnalysisDeepLink::Instance();
    links.onOpen.Add(this, &GiftHelper::SentURL);
    SentURL(links.Url());
}

void GiftHelper::SentURL(const std::string& url) {
    const double now = engine::World::Current().clock.Time();
    // A gift link at 10.0 s sets _nextTime to 13.0, so the same link delivered again at 12.0 is
    // dropped. Other links do not start the cool-down.
    if (StringUtility::AnalyzeURL(url, "type") != "gift" || now < _nextTime)
        return;
    _nextTime = now + kCoolDownTime;
    _steps.Start(VerifyCode(StringUtility::AnalyzeURL(url, "code")));
}

// The code is taken by value: the coroutine outlives the call that started it, and a reference to
// the caller's temporary would dangle after the first wait.
engine::Step GiftHelper::VerifyCode(std::string code) {
    co_await engine::Until(CanRedeem);
    if (!NetWorkHelper::NetworkCanReach()) {
        NoCollectionErrorObject::Instance()->Show();
        co_return;
    }
    const UserBasicData& player = UserBasicData::Instance();
    Json request;
    request["ProjectName"] = BuildUtility::GetProjectName();
    request["UDID"] = player.UDID.Get();
    request["Token"] = player.ServerToken();
    request["Channel"] = PlatformManager::GetServerChannelString();
    request["Code"] = std::move(code);
    std::optional<int> error; // none without an answer
    // Both callbacks write to a local of this coroutine, which lives in its frame while the call
    // is awaited; they must not run after it has ended.
    const Callback<const Json&> onResult = [&error](const Json&) { error = 0; };
    const Callback<const Json*> onError = [&error](const Json* reply) {
        if (reply)
            error = (*reply)["error"].get<int>();
    };
    co_await NetWorkHelper::UniversalNetCall(kTimeLimit, "gift/get", request, onResult, onError);
    // A failure without a reply leaves this empty, and the player sees neither notice nor mailbox.
    if (!error)
        co_return;
    // Fetched before the mailbox opens, since BeginAtNewGift looks for the new mail in the list.
    if (*error == 0)
        co_await MailHelper::Instance().GetMailNow(MailServerFunction::GetReward);
    // Both outcomes wait here, so that neither window opens over a running round.
    co_await engine::Until(IsBetweenRounds);
    if (*error != 0) {
        // The refusals follow each other as NoGiftType does: kFirstRefusal itself gives 0,
        // NotExist, and the code three above it gives 3, Channel. Codes below or beyond that range
        // are shown as NotExist.
        const int kind = *error - kFirstRefusal;
        const bool isKnown = kind >= 0 && kind <= static_cast<int>(NoGiftType::Channel);
        if (auto* notice = UIManager::Instance().ShowPopup<NoGiftBehaviour>("Map/Mail/NoGiftUI"))
            notice->SetType(isKnown ? static_cast<NoGiftType>(kind) : NoGiftType::NotExist);
        co_return;
    }
    if (auto* mailbox = UIManager::Instance().ShowPopup<NewMailUIView>("Map/Mail/MailUI"))
        mailbox->BeginAtNewGift();
}
