/*
 * Runs the album window with its three pages: the groups, the cards of one group, and the rules.
 * ChangeViewType and ShowGroup set _viewType and _groupIndex, and UpdateView then draws the page
 * from these and from the current state of CollectCardManager. After a reward is collected or
 * cards are revealed, calling UpdateView again is therefore enough. Show builds the cells before
 * it chooses the first page, since UpdateView fills them.
 */
#include "cards/album/CollectCardPopView.h"

#include "cards/album/CollectCardDetialView.h"
#include "cards/album/CollectCardRevealView.h"
#include "cards/album/CollectCardView.h"
#include "cards/rules/CollectCardConfig.h"
#include "cards/rules/CollectCardManager.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"
#include "engine/view/PictureLoad.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "events/LobbyEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "store/StoreController.h"
#include "ui/audio/AudioManager.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    ColllectCardGroupCell,
    FIELD(icon),
    FIELD(progress),
    FIELD(progressText),
    FIELD(finishEffect),
    FIELD(collectedMark),
    OPERATION(OnGroupClick))
COMPONENT_TYPE(CollectGroupPrice, FIELD(icon), FIELD(rewardText))
COMPONENT_TYPE(
    CollectCardRuleView,
    FIELD(pages),
    FIELD(leftButton),
    FIELD(rightButton),
    FIELD(prices),
    FIELD(priceTemplate),
    OPERATION(OnLeftClick),
    OPERATION(OnRightClick))
COMPONENT_TYPE(
    CollectCardPopView,
    FIELD(groupPart),
    FIELD(cardPart),
    FIELD(infoButton),
    FIELD(ruleView),
    FIELD(groupCells),
    FIELD(groupTemplate),
    FIELD(cardTemplate),
    FIELD(revealButton),
    FIELD(revealBadge),
    FIELD(revealCount),
    FIELD(revealView),
    FIELD(detialView),
    FIELD(cardCells),
    FIELD(leftButton),
    FIELD(rightButton),
    FIELD(collectButton),
    FIELD(collectedMark),
    FIELD(groupIcon),
    FIELD(rewardText),
    OPERATION(OnCloseClick),
    OPERATION(OnLeftClick),
    OPERATION(OnRightClick),
    OPERATION(OnInfoClick),
    OPERATION(OnGroupCollectClick),
    OPERATION(OnRevealClick))

using enum CollectViewType;

namespace {

// A group with fewer cards leaves the remaining cells without a card; of a larger one only the
// first ten would be shown.
constexpr std::size_t kCollectCardCellCount = 10;

const std::vector<CollectCardGroupData>& Groups() {
    return CollectCardGroupConfig::Instance().Rows();
}

std::string IconOf(const CollectCardGroupData& group) {
    return "Images/" + group.ImageName + "/" + group.SpriteName;
}

std::string RewardOf(const CollectCardGroupData& group) {
    // The cast needs a Reward that isn't negative, as a negative one would become a huge number.
    return StringUtility::FormatNumberStringWithComma(static_cast<std::uint64_t>(group.Reward));
}

} // namespace

// --- a group

void ColllectCardGroupCell::UpdateView(const CollectCardGroupData& group, Callback<> clickAction) {
    // The number of the group is enough for UpdateGroupProgress to read its state again later,
    // without the row.
    _group = group.Group;
    _clickAction = std::move(clickAction);
    icon->sprite = IconOf(group);
    UpdateGroupProgress();
}

void ColllectCardGroupCell::UpdateGroupProgress() {
    const CollectCardManager& album = CollectCardManager::Instance();
    const int count = album.GetCollectNumByGroup(_group);
    const auto total = static_cast<int>(CollectCardConfig::Instance().GetCardsOfGroup(_group).size());
    progressText->text = std::to_string(count) + "/" + std::to_string(total);
    // Three of ten cards give the text 3/10 and a fill of 0.3. The group must have at least one
    // card, or this divides by zero.
    progress->fill = static_cast<float>(count) / static_cast<float>(total);
    finishEffect->SetActive(album.CanCollectGroupReward(_group));
    collectedMark->SetActive(album.CollectedGroupReward(_group));
}

void CollectGroupPrice::UpdateView(const CollectCardGroupData& group) {
    icon->sprite = IconOf(group);
    rewardText->text = RewardOf(group);
}

// --- the rules

void CollectCardRuleView::Show() {
    // The prices are created the first time only; they stay under their parent while the rules are
    // hidden.
    if (prices->Children().empty()) {
        for (const CollectCardGroupData& group : Groups())
            UIUtility::CreateObj(priceTemplate, prices)->Get<CollectGroupPrice>()->UpdateView(group);
    }
    GetNode().SetActive(true);
    TurnTo(0);
}

void CollectCardRuleView::Hide() {
    GetNode().SetActive(false);
}

void CollectCardRuleView::TurnTo(int page) {
    const int last = static_cast<int>(pages.size()) - 1;
    // With three pages last is 2, so turning on from there stays at 2. There must be at least one
    // page, or the upper limit would lie below the lower one.
    _page = std::clamp(page, 0, last);
    for (int i = 0; i <= last; ++i)
        pages[static_cast<std::size_t>(i)]->SetActive(i == _page);
    leftButton->SetActive(_page > 0);
    rightButton->SetActive(_page < last);
}

// --- the album

void CollectCardPopView::Show() {
    PopUpWithExitButton::Show();
    AudioManager::PlaySound(AudioType::CardSys_OpenBook);
    Start(LoadPictures());
    // This must be set before the first ChangeViewType, because UpdateView uses it up on the
    // groups page.
    _AutoOpenRevel = CollectCardManager::Instance().GetNeedRevealCardNumber() > 0;
    for (const CollectCardGroupData& group : Groups()) {
        // The number of cells so far is this group's place in Groups(), so the click can use it as
        // _groupIndex. It is captured by value, and each cell keeps its own.
        const auto index = static_cast<int>(_cardGroupCells.size());
        auto* cell = UIUtility::CreateObj(groupTemplate, groupCells)->Get<ColllectCardGroupCell>();
        cell->UpdateView(group, [this, index] {
            _groupIndex = index;
            AudioManager::PlaySound(AudioType::CardSys_OpenAlbum);
            ChangeViewType(Card);
        });
        _cardGroupCells.emplace_back(cell);
    }
    while (_collectCardCells.size() < kCollectCardCellCount)
        _collectCardCells.emplace_back(
            UIUtility::CreateObj(cardTemplate, cardCells)->GetBelow<CollectCardView>());

    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    // At the first visit the rules come before the groups. The automatic reveal then waits, since
    // UpdateView gets to it only on the groups page, which closing the rules leads to.
    if (device.CollectCardGuidShowed)
        return ChangeViewType(Group);
    ChangeViewType(Rule);
    device.CollectCardGuidShowed = true;
    device.Save();
}

// Of all cards, while the player looks at the first page.
engine::Step CollectCardPopView::LoadPictures() {
    std::vector<std::string> names;
    for (const CollectCardGroupData& group : Groups()) {
        for (const CollectCardData* card : CollectCardConfig::Instance().GetCardsOfGroup(group.Group))
            names.push_back(CollectCardView::PictureOf(*card));
    }
    engine::PictureLoad pictures(std::move(names));
    // The step stays alive until the load is done, and with it the local object that holds the
    // load.
    while (!pictures.IsDone())
        co_await engine::NextFrame();
}

void CollectCardPopView::ChangeViewType(CollectViewType type) {
    // This is where closing the rules returns to. From the cards to the rules it becomes Card; if
    // the rules are the very first page, there is none before them and it becomes Group.
    _preType = _viewType == None ? Group : _viewType;
    _viewType = type;
    UpdateView();
}

void CollectCardPopView::OnCloseClick() {
    // Closing goes back one page at a time: from the rules to the page before them, from the cards
    // to the groups, and only from the groups out of the window.
    if (_viewType == Group)
        Close();
    else
        ChangeViewType(_viewType == Rule ? _preType : Group);
}

void CollectCardPopView::ManagerClose(const Callback<bool>& end) {
    if (_viewType == Group)
        return PopUpWithExitButton::ManagerClose(end);
    // The large card lies over the page, so it goes first, and the page below stays as it is.
    if (detialView->GetNode().IsActive())
        detialView->Hide();
    else
        OnCloseClick();
    // The window itself is still open, so the caller is told false.
    end(false);
}

void CollectCardPopView::ShowGroup(int index) {
    AudioManager::PlaySound(AudioType::CardSys_OpenAlbum);
    // The index is kept within the groups, because UpdateCards uses it without a check.
    _groupIndex = std::clamp(index, 0, static_cast<int>(Groups().size()) - 1);
    UpdateView();
}

void CollectCardPopView::UpdateView() {
    groupPart->SetActive(_viewType == Group);
    cardPart->SetActive(_viewType == Card);
    infoButton->SetActive(_viewType != Rule);
    if (_viewType == Rule)
        ruleView->Show();
    else
        ruleView->Hide();
    if (_viewType == Card)
        UpdateCards();
    // What follows belongs to the groups page alone: the progress of each group and the cards that
    // wait to be revealed.
    if (_viewType != Group)
        return;
    for (const auto& cell : _cardGroupCells)
        cell->UpdateGroupProgress();
    const int waiting = CollectCardManager::Instance().GetNeedRevealCardNumber();
    revealButton->interactable = waiting > 0;
    revealBadge->SetActive(waiting > 0);
    revealCount->text = std::to_string(waiting);
    // The flag is cleared before the reveal opens. The reveal calls UpdateView later, which would
    // otherwise open it again.
    if (std::exchange(_AutoOpenRevel, false))
        OnRevealClick();
}

void CollectCardPopView::UpdateCards() {
    const CollectCardManager& album = CollectCardManager::Instance();
    const CollectCardGroupData& group = Groups()[static_cast<std::size_t>(_groupIndex)];
    const std::vector<const CollectCardData*> cards =
        CollectCardConfig::Instance().GetCardsOfGroup(group.Group);
    // Every cell is updated, so those beyond the end of a short group are given null and don't
    // keep a card of the group shown before.
    for (std::size_t i = 0; i < _collectCardCells.size(); ++i)
        _collectCardCells[i]->UpdateView(
            i < cards.size() ? cards[i] : nullptr, [this](const CollectCardData& card) {
                // The large card only reports what the player chose; closing the album and going
                // on is done here.
                detialView->Show(
                    card, [this] { OnGotoSpin(); }, [this] { OnGotoBuy(); });
            });
    leftButton->SetActive(_groupIndex > 0);
    // With five groups the last index is 4, and the right arrow is hidden there.
    rightButton->SetActive(_groupIndex + 1 < std::ssize(Groups()));
    groupIcon->sprite = IconOf(group);
    rewardText->text = RewardOf(group) + " Coins!";
    collectButton->SetActive(album.CanCollectGroupReward(group.Group));
    collectedMark->SetActive(album.CollectedGroupReward(group.Group));
}

void CollectCardPopView::OnGroupCollectClick() {
    // If no reward was given, the page stays as it is and no coins fly.
    if (!CollectCardManager::Instance().CollectGroupReward(
            Groups()[static_cast<std::size_t>(_groupIndex)].Group))
        return;
    // The page is drawn again because the button and the mark depend on whether the reward has
    // been collected.
    UpdateView();
    TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1}); // again: twice the coins
}

void CollectCardPopView::OnRevealClick() {
    // The callback redraws the page, as revealing changes the number of waiting cards and the
    // progress of the groups.
    revealView->InitInfo(CollectCardManager::Instance().GetNeedRevealCardNumber(), [this] { UpdateView(); });
}

void CollectCardPopView::OnGotoSpin() {
    Close();
    // Without a current machine there is nothing to scroll to, and the player just returns from
    // the album.
    if (const std::string& machine = UserMachineData::Instance().CurrentMachine; !machine.empty())
        TovrelEventManager::instance().Raise(ScrollAndClickEvent{machine});
}

void CollectCardPopView::OnGotoBuy() {
    Close();
    StoreController::Instance().TryShowBigStore();
}
