/*
 * Draws the mailbox, its rows and the badge on the button that opens it, straight from the list in
 * MailInfoManager. The window is the source of its ListView and fills reused rows by index, so an
 * index holds only until that list changes. Window and badge both redraw on MailCDEvent. Taps and
 * deletes on a row go to MailActions with a copy of the mail.
 */
#include "social/mail/NewMailUIView.h"

#include "config/MailTextConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/SocialEvents.h"
#include "framework/SimpleCountDown.h"
#include "framework/TovrelEventManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "social/mail/MailActions.h"
#include "social/rules/MailFactory.h"
#include "social/rules/MailInfoManager.h"
#include "social/rules/MailUtility.h"
#include "store/rules/DiscountManager.h"
#include "ui/windows/UIManager.h"
#include "userdata/Discount.h"
#include "utility/NumberText.h"
#include "utility/RandomUtility.h"

using engine::Node;

COMPONENT_TYPE(
    NewMailUIView,
    FIELD(_list),
    FIELD(NoMailShowText),
    FIELD(MailIconSprites),
    FIELD(NormalItemPrefab),
    FIELD(CouponItemPrefab))
COMPONENT_TYPE(
    NewMailItem,
    FIELD(MailIcon),
    FIELD(ContentText),
    FIELD(NewsTip),
    OPTIONAL(BgObjs),
    OPTIONAL(CollectText),
    OPERATION(OnClickBannerButton),
    OPERATION(OnClickDeleteButton))
COMPONENT_TYPE(CouponMailItem, FIELD(_background), FIELD(skins), FIELD(CountDownObject), FIELD(CountDownText))
COMPONENT_TYPE(MailUIState, FIELD(_badge), FIELD(DiscountObject), FIELD(NumText), OPERATION(OpenMailUI))

namespace {

bool IsAsked(const MailInfor& mail) { // the player is to do something first
    return MailTextConfig::Instance().TryGetNeedXMarkWithKey(mail.MailTextKey);
}

bool IsGift(const MailInfor& mail) {
    // Rate-us mails are ruled out by type, since they ask for something even where a reward shows.
    return MailUtility::ShouldShowReward(mail) && !IsAsked(mail) && mail.Type != MailFactory::kRateUsType;
}

} // namespace

void NewMailUIView::OnCreate() {
    _list->SetSource(this);
    // Added once at creation and not in Show, so that opening the window again does not add it
    // again.
    TovrelEventManager::instance().AddListener(this, &NewMailUIView::OnMailChange);
}

void NewMailUIView::Show() {
    // Read mails must go before the list is drawn and before Begin, which works out an index into
    // what remains.
    MailInfoManager::Instance().RemoveReadedBounsMail();
    PopUpWithExitButton::Show();
    RefreshUI();
    Begin();
}

void NewMailUIView::Hide() {
    // Otherwise the next ordinary opening would also begin at the last reward and not at the first
    // gift that waits.
    _beginsAtNewGift = false;
    PopUpWithExitButton::Hide();
}

void NewMailUIView::BeginAtNewGift() {
    _beginsAtNewGift = true; // the window may still wait for its turn
    // Serves a window that is already open. If it opens later, Show calls Begin again and finds
    // the flag still set.
    Begin();
}

void NewMailUIView::Begin() {
    const std::vector<MailInfor>& mails = MailInfoManager::Instance().MailInfoList();
    auto first = std::ranges::find_if(mails, IsGift);
    if (_beginsAtNewGift) { // the last of its kind
        const auto last =
            std::ranges::find(mails.rbegin(), mails.rend(), MailFactory::kReward, &MailInfor::Type);
        // The base of a reverse iterator lies one past its element, hence the minus one. With five
        // mails and rewards at 1 and 3, the base is at 4 and the list begins at 3. Without a
        // reward the first waiting gift stands.
        if (last != mails.rend())
            first = last.base() - 1;
    }
    // Without a gift the iterator is at the end, one past the last row, so row 0 is taken instead;
    // an empty list gives 0 too.
    _list->ShowIndex(first == mails.end() ? 0 : static_cast<int>(first - mails.begin()));
}

void NewMailUIView::RefreshUI() {
    _list->Reload();
    NoMailShowText->SetActive(CellCount() == 0);
}

int NewMailUIView::CellCount() {
    return static_cast<int>(MailInfoManager::Instance().MailInfoList().size());
}

Node* NewMailUIView::ShowCell(engine::ListView& list, int index) {
    const MailInfor& mail = MailInfoManager::Instance().MailInfoList()[static_cast<std::size_t>(index)];
    Node* row = list.TakeCell(mail.Type == MailFactory::kDiscountType ? CouponItemPrefab : NormalItemPrefab);
    // The type is also the place of the icon: "3" takes sprite 3, and text that is no number takes
    // sprite 0. With 10 sprites "12" takes the last, 9. There must be at least one sprite, because
    // the size is unsigned and 0 - 1 would wrap around.
    const auto type = NumberText::Read<std::size_t>(mail.Type).value_or(0);
    // A coupon row is found by its base type, and the virtual call runs its own version.
    row->Get<NewMailItem>()->UpdateMailItem(
        mail, MailIconSprites[std::min(type, MailIconSprites.size() - 1)], *this);
    return row;
}

void NewMailItem::UpdateMailItem(const MailInfor& mail, const std::string& icon, NewMailUIView& window) {
    // A copy, because the list may change while the row is on screen.
    _currMailInfor = mail;
    _window = &window;
    MailIcon->sprite = icon;
    NewsTip->SetActive(mail.State == MailState::DoneConfirm);
    ContentText->text = MailUtility::MailInfor2Message(mail);
    const bool isAsked = IsAsked(mail);
    // Each background is set every time, since a reused row still looks like its last mail. A
    // template without backgrounds skips the loop.
    for (std::size_t i = 0; i < BgObjs.size(); ++i)
        BgObjs[i]->SetActive(i == (isAsked ? 0 : 1));
    // The label is optional and may be null. A request goes before a bonus: a mail with both reads
    // OPEN.
    if (CollectText)
        CollectText->text = isAsked ? "OPEN" : MailUtility::HasBonus(mail) ? "COLLECT" : "OK";
}

// The row may show another mail before this is over.
void NewMailItem::OnClickBannerButton() {
    // The callback holds its own reference to the window, not the row, and tests it in case the
    // window has gone by then.
    MailActions::HandleClickMail(MailInfor(_currMailInfor), [window = _window] {
        if (window)
            window->Close();
    });
}

void NewMailItem::OnClickDeleteButton() {
    MailActions::HandleDeleteMail(MailInfor(_currMailInfor));
}

void CouponMailItem::UpdateMailItem(const MailInfor& mail, const std::string& icon, NewMailUIView& window) {
    // Null if no such discount is known; the row then keeps the icon of its type and hides the
    // countdown.
    const Discount* discount = DiscountManager::Instance().GetDiscountById(static_cast<int>(mail.Bonus));
    const bool hasIcon = discount && !discount->DiscountIcon.empty(); // its mail has waited for the picture
    NewMailItem::UpdateMailItem(
        mail, hasIcon ? "Images/UI/Store/Discount/" + discount->DiscountIcon : icon, window);
    // Rolled at each fill, so the same offer may change its background when the list reloads.
    _background->sprite = RandomUtility::RollSingleElement(RandomUtility::SharedGenerator(), skins);
    CountDownObject->SetActive(discount && discount->DiscountStatus == DiscountStatus::Effective);
    if (discount)
        CountDownText->Init(discount->EndTime);
}

void MailUIState::OnStart() {
    TovrelEventManager::instance().AddListener(this, &MailUIState::UpdateState);
    // The event tells only of later changes, so the first state is set by hand; the argument is
    // not read.
    UpdateState({});
}

void MailUIState::UpdateState(const MailCDEvent&) {
    constexpr int kMostShown = 9;
    const MailInfoManager& mails = MailInfoManager::Instance();
    const int count = mails.GetNotReadedMailNum();
    _badge->SetActive(count > 0);
    // 9 shows as "9" and 10 as "9+"; at 0 the badge is off.
    NumText->text = count > kMostShown ? "9+" : std::to_string(count);
    DiscountObject->SetActive(mails.HasMailOfType(MailFactory::kDiscountType));
}

void MailUIState::OpenMailUI() {
    AnalysisManager::Instance().OnMainMapItemClick(MainMapItemType::Type_Mail);
    UIManager::Instance().ShowPopup<NewMailUIView>("Map/Mail/MailUI");
}
