/*
 * Keeps one discount for each config row in the player's saved list and tracks whether it is
 * effective, used or overdue. UpdateAllDiscount is the hub: settings, server time, mails, sales,
 * events and a timer for the next end all lead there. It adds and drops entries, ends and begins
 * them, then brings the mails in line. The booked discount is noted in purchases as they begin,
 * and OnPaySuccess reads those tokens to mark the right run as used. A run is told by id and
 * EffectiveTime together, since the same id can begin again.
 */
#include "store/rules/DiscountManager.h"

#include "activities/rules/ActivityManager.h"
#include "assets/ActivityAssetManager.h"
#include "events/ActivityEvents.h"
#include "events/SceneEvents.h"
#include "events/StoreEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TickPool.h"
#include "framework/TovrelEventManager.h"
#include "lobby/rules/DailyBonusManager.h"
#include "social/rules/MailFactory.h"
#include "social/rules/MailInfoManager.h"
#include "store/rules/PurchaseGrants.h"
#include "store/rules/StoreManager.h"
#include "userdata/IAPData.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "utility/TimeUtility.h"

namespace {

// Tokens of a purchase. A weekly discount has the same id each time; its beginning tells the weeks apart.
constexpr const char *kDiscountId = "DiscountId", *kEffectiveTime = "DiscountEffectiveTime";

std::uint64_t Now() {
    return NetworkTimeHelper::Instance().GetNowTimeStamp();
}

std::map<int, Discount>& Discounts() {
    return *UserBasicData::Instance().DiscountList;
}

void Begin(Discount& discount, std::uint64_t end) {
    discount.DiscountStatus = DiscountStatus::Effective;
    discount.EffectiveTime = Now();
    discount.EndTime = end;
}

Discount GenerateDiscountFromConfig(const DiscountData& row) {
    Discount discount{
        .Id = row.Id,
        .DiscountType = row.DiscountType,
        .GiftInfo = row.GiftInfo,
        .Factor = row.Factor,
        .BundleName = row.BundleName,
        .AssetsName = row.Assets,
        .DiscountIcon = row.DiscountIcon};
    // Other types wait for TryActiveDiscount. A new-player row first met by somebody who is no
    // longer new doesn't begin at all.
    if (row.DiscountType == DiscountType::NewPlayer && UserBasicData::Instance().IsNewPlayer)
        Begin(discount, Now() + static_cast<std::uint64_t>(row.Param));
    return discount;
}

// Whether the rule of its type lets it begin now. The parameter is a duration, or the row of an event.
bool TryActiveDiscount(Discount& discount, std::int64_t param) {
    const std::uint64_t now = Now(), duration = static_cast<std::uint64_t>(param);
    switch (discount.DiscountType) {
    case DiscountType::Backflow:
        // Idle is required, so an entry of this type that was used or ran out doesn't begin again.
        if (discount.DiscountStatus != DiscountStatus::Idle ||
            !DailyBonusManager::Instance().IsBackFlowBonus())
            return false;
        Begin(discount, now + duration);
        return true;
    case DiscountType::Weekly:
        // EffectiveTime still tells the last start after the discount was used or ran out, which
        // limits it to one start a week.
        if (TimeUtility::IsSameWeek(discount.EffectiveTime, now))
            return false;
        // A 3-day discount that begins 2 days before the week ends lasts 2 days, so it can't reach
        // into the next one.
        Begin(discount, std::min(now + duration, TimeUtility::GetStartOfNextWeek(now)));
        return true;
    case DiscountType::Active: {
        // If the discount last began at 500 and the event starts at 800, it begins. From then on
        // EffectiveTime is at least 800 and bars a second start in the same run, even once it is
        // used.
        const ActivityBase* event =
            ActivityManager::Instance().GetOpenedActivity(ActivityType::SystemDiscount);
        // The same row comes again, as a new run.
        if (!event || event->ActivityData.ID != param ||
            discount.EffectiveTime >= static_cast<std::uint64_t>(event->ActivityData.StartDate))
            return false;
        Begin(discount, static_cast<std::uint64_t>(event->ActivityData.EndDate));
        return true;
    }
    case DiscountType::NewPlayer: // began when it was made, or never
    case DiscountType::None:
    case DiscountType::End0:
        return false;
    }
    return false;
}

void Note(const Discount& discount, IAPData& purchase) {
    purchase.tokens[kDiscountId] = std::to_string(discount.Id);
    purchase.tokens[kEffectiveTime] = std::to_string(discount.EffectiveTime);
}

// The mail shows a picture of the discount's bundle.
bool HasMail(const Discount& discount) {
    return DiscountManager::IsOnOffer(discount) && !discount.BundleName.empty() &&
        ActivityAssetManager::Instance().LoadActivityAssetBundle(discount.BundleName);
}

} // namespace

void DiscountManager::Init() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &DiscountManager::OnPaySuccess);
    events.AddListener(this, &DiscountManager::OnLoadSceneFinished);
    events.AddListener(this, &DiscountManager::OnActivityStateChange);
    NetworkTimeHelper::Instance().ServerTimeHasGottenEvent.Add(this, &DiscountManager::UpdateAllDiscount);
    MailInfoManager::Instance().LoadMailSuccess.Add(this, &DiscountManager::UpdateAllDiscount);
    StoreManager::Instance().NotePurchaseEvent.Add(this, [this](IAPData& purchase) {
        if (const Discount* discount = GetBookToUseDiscount())
            Note(*discount, purchase);
    });
    StoreManager::Instance().SaleChangeEvent.Add(this, &DiscountManager::UpdateAllDiscount);
    _assets.onChange.Add(this, &DiscountManager::OnSettingChange);
    _assets.Init();
}

// --- what the player has

const Discount* DiscountManager::GetDiscountById(int id) const {
    const auto found = Discounts().find(id);
    return found == Discounts().end() ? nullptr : &found->second;
}

const Discount* DiscountManager::GetBookToUseDiscount() const {
    const Discount* discount = GetDiscountById(_bookToUse);
    return discount && discount->DiscountStatus == DiscountStatus::Effective ? discount : nullptr;
}

int DiscountManager::GetBookToUseDiscountId() const {
    return HasBookToUseDiscount() ? _bookToUse : 0;
}

int DiscountManager::GetEventDiscountId() const {
    const ActivityBase* event = ActivityManager::Instance().GetOpenedActivity(ActivityType::SystemDiscount);
    const auto isIts = [event](const DiscountData& row) {
        return event && row.DiscountType == DiscountType::Active && row.Param == event->ActivityData.ID;
    };
    const auto row = std::ranges::find_if(Rows(), isIts);
    return row == Rows().end() ? 0 : row->Id;
}

float DiscountManager::GetDiscountFactor() const {
    const Discount* discount = GetBookToUseDiscount();
    // The two factors multiply: 1.5 from events and 2 from the discount give 3. Without a booked
    // discount the first stands alone.
    return ActivityManager::Instance().GetCreditsFactor() * (discount ? discount->Factor : 1);
}

// --- purchases

int DiscountManager::GetDiscountIdOf(const IAPData& purchase) {
    return static_cast<int>(FindNumber(purchase, kDiscountId).value_or(0));
}

bool DiscountManager::HaveSameDiscount(const IAPData& one, const IAPData& other) {
    // Id 0 means no discount, so two plain purchases don't count as alike.
    return GetDiscountIdOf(one) != 0 && GetDiscountIdOf(one) == GetDiscountIdOf(other) &&
        FindNumber(one, kEffectiveTime) == FindNumber(other, kEffectiveTime);
}

bool DiscountManager::IsOnOffer(const Discount& discount) {
    // A throwaway purchase carries the tokens because IsInOpenPurchase takes a purchase. An
    // effective discount is thus held back while an open payment has it.
    IAPData purchase;
    Note(discount, purchase);
    return discount.DiscountStatus == DiscountStatus::Effective && !StoreManager::IsInOpenPurchase(purchase);
}

// It may have ended or gone by now, or another payment may have used it.
void DiscountManager::OnPaySuccess(const PaySuccessEvent& event) {
    const auto found = Discounts().find(event.DiscountId);
    // A missing time token doesn't equal EffectiveTime, so such a payment changes nothing, like
    // one from last week's run. Overdue passes: a late payment for the same run still turns it to
    // Used.
    if (found == Discounts().end() || found->second.DiscountStatus == DiscountStatus::Used ||
        found->second.EffectiveTime != FindNumber(*event.Purchase, kEffectiveTime))
        return;
    found->second.DiscountStatus = DiscountStatus::Used;
    if (_bookToUse == event.DiscountId)
        ExitBigStore();
    SyncMailInfo();
    UserBasicData::Instance().Save();
    UseDiscountSuccess.Raise(Discount(found->second));
}

// --- when they begin and end

void DiscountManager::OnSettingChange() {
    // The rows come first, as both the list of bundles and the update read them.
    Reload();
    std::set<std::string> bundles;
    for (const DiscountData& row : Rows())
        bundles.insert(row.BundleName);
    _assets.Need(bundles);
    UpdateAllDiscount();
}

void DiscountManager::OnLoadSceneFinished(const LoadSceneFinishedEvent&) {
    _hasStarted = true;
    UpdateAllDiscount();
}

void DiscountManager::OnActivityStateChange(const ActivityStateChangeEvent& event) {
    if (event.ActivityType == ActivityType::SystemDiscount)
        UpdateAllDiscount();
}

void DiscountManager::UpdateAllDiscount() {
    // The callers come in no fixed order. A call before all three are ready does nothing, and a
    // later one makes up for it.
    if (!_hasStarted || !_assets.IsSettingReady() || !NetworkTimeHelper::Instance().IsServerTimeGetted())
        return;
    const SaveOnce once;
    // Has to come before the loop: it drops entries without a row, so Find has a row to give for
    // Param below.
    GenerateDiscounts();
    for (auto& [id, discount] : Discounts()) {
        // Ending comes first, so a weekly discount that ran out can turn overdue and begin anew in
        // one pass.
        if (discount.DiscountStatus == DiscountStatus::Effective && Now() >= discount.EndTime)
            discount.DiscountStatus = DiscountStatus::Overdue;
        TryActiveDiscount(discount, Find(&DiscountData::Id, id)->Param);
    }
    WaitForNextEnd();
    SyncMailInfo();
    UserBasicData::Instance().Save();
    const Discount* booked = GetDiscountById(_bookToUse);
    // The booked discount may have ended, lost its row or gone into an open payment; 0 means that
    // none is booked.
    if (_bookToUse != 0 && !(booked && IsOnOffer(*booked))) {
        ExitBigStore();
        BookToUsedDiscountOverdue.Raise();
    }
    TovrelEventManager::instance().Raise(DealDataChangeEvent());
}

// One for each row, made when the player first meets it.
void DiscountManager::GenerateDiscounts() {
    for (const DiscountData& row : Rows()) {
        // An existing entry keeps the factor and pictures it was made with, even if the row has
        // changed; Param is read from the row again at each update.
        if (!Discounts().contains(row.Id))
            Discounts()[row.Id] = GenerateDiscountFromConfig(row);
    }
    // Status and start time go with the entry, so a row that returns later is treated as new.
    std::erase_if(
        Discounts(), [this](const auto& discount) { return !Find(&DiscountData::Id, discount.first); });
}

void DiscountManager::WaitForNextEnd() {
    // Ends of 500 and 300 give 300. With no effective discount the maximum stays, a time that
    // doesn't come in practice.
    std::uint64_t next = std::numeric_limits<std::uint64_t>::max();
    for (const auto& [id, discount] : Discounts()) {
        if (discount.DiscountStatus == DiscountStatus::Effective)
            next = std::min(next, discount.EndTime);
    }
    TickPool& ticks = TickPool::Instance();
    ticks.UnRegisterTicker(_tickerIndex);
    _tickerIndex = ticks.RegisterTicker(next, [this] {
        // This ticker has fired, and UpdateAllDiscount can reach WaitForNextEnd, which would
        // otherwise unregister it by its old index.
        _tickerIndex = TickPool::kNoTicker;
        UpdateAllDiscount();
    });
}

void DiscountManager::SyncMailInfo() {
    MailInfoManager::Instance().RemoveMails([this](const MailInfor& mail) {
        // In a discount mail Bonus holds the discount's id. For other mails the lookup has no
        // effect, since the type is checked as well.
        const Discount* discount = GetDiscountById(static_cast<int>(mail.Bonus));
        return mail.Type == MailFactory::kDiscountType && !(discount && HasMail(*discount));
    });
    for (const auto& [id, discount] : Discounts()) {
        if (HasMail(discount))
            MailInfoManager::Instance().AddMailInfoAndSave(MailFactory::CreateDiscountMail(discount));
    }
}
