/*
 * Reveals cards in states: ChangeType shows the nodes of one state and starts the work that
 * belongs to it. Each InitInfo stores its input and the first state, which Show then enters. A
 * click in Ready fetches the cards, while a package goes on when its animation calls back; both
 * then pass through Reveal to Settlement. Reveal and ShowSettlement read the same _revealCard, so
 * it has to be filled before Revealing begins.
 */
#include "cards/album/CollectCardRevealView.h"

#include "cards/album/CollectCardView.h"
#include "cards/rules/CollectCardConfig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "engine/widgets/GridLayout.h"
#include "events/CreditsEvents.h"
#include "framework/AnimatorBehaviour.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "ui/audio/AudioManager.h"
#include "utility/RandomUtility.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    CollectCardRevealView,
    FIELD(background),
    FIELD(package),
    FIELD(ready),
    FIELD(revealing),
    FIELD(settlement),
    FIELD(titleText),
    FIELD(backs),
    FIELD(moreCards),
    FIELD(cards),
    FIELD(newCards),
    FIELD(credits),
    FIELD(creditsText),
    FIELD(cellTemplate),
    FIELD(cardTemplate),
    OPERATION(OnRevealAllClick),
    OPERATION(OnSkipClick))

namespace {

constexpr int kOpenCardpackageCallbackTag = 1;
constexpr float kRevealCardDistance = 320, kRevealCardYPos = 204;
constexpr int kSingleRowLimitValue = 3;
constexpr float kSettlementCardScale = 0.6f;
constexpr int kSettlementCardAngleOffsetRange = 10; // degrees
constexpr std::size_t kRevealedAtOnce = 10;
constexpr int kPreCardShowDegreeOffset = 20;
// Sixteen places at full size; ShowSettlement shrinks the grid when more new cards need room.
constexpr int kColumns = 8, kRows = 2;      // of new cards at the end
constexpr float kGrow = 0.3f, kMove = 0.4f; // seconds

} // namespace

void CollectCardRevealView::InitInfo(int revealcardCount, Callback<> closeAction) {
    _revealcardCount = revealcardCount;
    // Only the number of cards is known here. OnRevealAllClick fetches the cards themselves, so
    // those of an earlier reveal are dropped.
    _revealCard.clear();
    _closeAction = std::move(closeAction);
    _firstType = RevealViewType::Ready;
    OpenAbove();
}

void CollectCardRevealView::InitInfo(std::vector<RevealedCard> revealCard) {
    _revealCard = std::move(revealCard);
    _firstType = RevealViewType::OpenCardpackage;
    // Hide passes this to Leave, so a window opened for a package leaves for good, while one for
    // which it stays false does not.
    _destroy = true;
    package->RegisteCallBack(kOpenCardpackageCallbackTag, {this, &CollectCardRevealView::OnPackageOpened});
    OpenAbove();
}

void CollectCardRevealView::Open() {
    InitInfo(SampleCards());
}

void CollectCardRevealView::OpenAbove() {
    // While cards are being turned over, going back skips to the settlement instead of closing, so
    // the player still sees the result.
    SetBackAction([this] { _revealType == RevealViewType::Revealing ? OnSkipClick() : Close(); });
    ApplyAbove();
}

void CollectCardRevealView::Show() {
    PopUpControler::Show();
    _haveCreditsReward = false;
    // ChangeType ignores a change to the present state. Without this reset, a view that was closed
    // in Ready and shown again would not set Ready up anew.
    _revealType = RevealViewType::None;
    ChangeType(_firstType);
}

void CollectCardRevealView::Close() {
    PopUpControler::Close();
    // Only ShowSettlement sets the flag, so closing before the settlement raises no coin effect.
    if (_haveCreditsReward)
        TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
    if (_closeAction)
        _closeAction();
}

void CollectCardRevealView::OnRevealAllClick() {
    _revealCard = CollectCardManager::Instance().RevelCard();
    ChangeType(RevealViewType::Revealing);
}

void CollectCardRevealView::ChangeType(RevealViewType type) {
    if (_revealType == type)
        return;
    _revealType = type;
    // Ends a Reveal that is still running when the player skips; otherwise it would go on creating
    // and moving cards behind the settlement.
    StopSteps();
    background->SetActive(type == RevealViewType::Ready || type == RevealViewType::Settlement);
    package->GetNode().SetActive(type == RevealViewType::OpenCardpackage);
    ready->SetActive(type == RevealViewType::Ready);
    revealing->SetActive(type == RevealViewType::Revealing);
    settlement->SetActive(type == RevealViewType::Settlement);
    // OpenCardpackage has no branch, because OnPackageOpened moves on from it when the package
    // calls back.
    if (type == RevealViewType::Ready)
        ShowReady();
    else if (type == RevealViewType::Revealing)
        Start(Reveal());
    else if (type == RevealViewType::Settlement)
        ShowSettlement();
}

void CollectCardRevealView::ShowReady() {
    titleText->text = "You have <color=#e25d27>" + std::to_string(_revealcardCount) +
        (_revealcardCount == 1 ? "</color> card" : "</color> cards") + " waiting for revelation.";
    // At least one back is shown, even for a count of 0. There must be a back in the list, as
    // clamp needs an upper bound not below 1.
    const int shown = std::clamp(_revealcardCount, 1, static_cast<int>(backs.size()));
    for (int i = 0; i < static_cast<int>(backs.size()); ++i) {
        Node& back = *backs[static_cast<std::size_t>(i)];
        back.SetActive(i < shown);
        // Spreads the backs evenly around upright: three stand at 20, 0 and -20 degrees, two at 10
        // and -10.
        const int degrees = (shown - 1) * kPreCardShowDegreeOffset / 2 - i * kPreCardShowDegreeOffset;
        back.SetRotation({0, 0, static_cast<float>(degrees)});
    }
    moreCards->SetActive(_revealcardCount > shown);
}

std::vector<Vec2> CollectCardRevealView::GetEndPositions(int count) {
    std::vector<Vec2> positions;
    // Centres a row on x = 0: two cards lie at -160 and 160, three at -320, 0 and 320.
    const auto addRow = [&positions](int length, float y) {
        for (int i = 0; i < length; ++i)
            positions.push_back(
                {kRevealCardDistance * (static_cast<float>(i) - static_cast<float>(length - 1) / 2), y});
    };
    if (count <= kSingleRowLimitValue) {
        addRow(count, 0);
    } else {
        // The lower row takes the odd card: five are split into two above and three below.
        addRow(count / 2, kRevealCardYPos);
        addRow(count - count / 2, -kRevealCardYPos);
    }
    // Turns -320, 0, 320 into -320, 320, 0, so that the third card lands between the first two.
    if (count == 3)
        std::swap(positions[1], positions[2]);
    return positions;
}

Step CollectCardRevealView::Reveal() {
    // Goes through the cards in batches: 23 of them come as 10, 10 and 3. With no cards the loop
    // is skipped and the settlement follows at once, so ShowBatch never gets an empty list.
    for (std::size_t first = 0; first < _revealCard.size(); first += kRevealedAtOnce) {
        UIUtility::DestroyAllChildren(*cards);
        std::vector<Ref<CollectCardPopCell>> cells;
        for (std::size_t i = first; i < std::min(first + kRevealedAtOnce, _revealCard.size()); ++i) {
            cells.emplace_back(UIUtility::CreateObj(cellTemplate, cards)->Get<CollectCardPopCell>());
            cells.back()->UpdateView(_revealCard[i]);
            // Keeps the card invisible until ShowBatch lets it grow, one after another.
            cells.back()->GetNode().SetScale({0, 0, 1});
        }
        co_await ShowBatch(cells);
    }
    // This stops the running steps, this one included, so it has to stay the last statement.
    ChangeType(RevealViewType::Settlement);
}

// Takes the cells by value, so that the coroutine holds its own refs across the waits.
Step CollectCardRevealView::ShowBatch(std::vector<Ref<CollectCardPopCell>> cells) {
    const std::vector<Vec2> ends = GetEndPositions(static_cast<int>(cells.size()));
    for (std::size_t i = 0; i < cells.size(); ++i) {
        Node* node = &cells[i]->GetNode();
        AudioManager::PlaySound(AudioType::SlideSymbol);
        co_await ScaleTo(node, {1, 1, 1}, kGrow, Ease::OutBack);
        co_await MoveTo(node, {ends[i].x, ends[i].y, 0}, kMove);
    }
    for (const auto& cell : cells)
        cell->PlayCollectAnima();
    // All cells start together, and only the last one is waited for. Its clip event OnCollectEnd
    // makes HasEnded true.
    co_await Until([last = cells.back()] { return last->HasEnded(); });
}

void CollectCardRevealView::ShowSettlement() {
    AudioManager::PlaySound(AudioType::CardSys_RewardTips);
    UIUtility::DestroyAllChildren(newCards->GetNode());
    const auto count = static_cast<int>(std::ranges::count(_revealCard, false, &RevealedCard::hasCollected));
    int columns = kColumns; // more when smaller cards are needed to find room
    // Adds columns until the rows, scaled by 8 / columns, fit the height of two full rows. For 17
    // cards, 8 columns need 3 rows (24 > 16), but 9 need 2 (16 <= 18), so the scale becomes 8/9.
    while ((count + columns - 1) / columns * kColumns > kRows * columns)
        ++columns;
    newCards->count = columns;
    const float size = static_cast<float>(kColumns) / static_cast<float>(columns);
    newCards->GetNode().SetScale({size, size, 1});
    std::uint64_t sum = 0;
    for (const RevealedCard& revealed : _revealCard) {
        // A card that came again gets no picture here, only its share of the sum. The sum is for
        // display; no credits are added in this method.
        if (revealed.hasCollected) {
            sum += static_cast<std::uint64_t>(revealed.card->Reward);
            _haveCreditsReward = true;
            continue;
        }
        Node* card = UIUtility::CreateObj(cardTemplate, &newCards->GetNode());
        card->Get<CollectCardView>()->SetCard(*revealed.card, /*isCollected=*/true);
        card->SetScale({kSettlementCardScale, kSettlementCardScale, 1});
        // The upper bound is exclusive, hence the + 1: the tilt runs from -10 to 10 degrees.
        const int degrees = RandomUtility::RandomRangeWithoutRandomGenerator(
            -kSettlementCardAngleOffsetRange, kSettlementCardAngleOffsetRange + 1);
        card->SetRotation({0, 0, static_cast<float>(degrees)});
    }
    credits->SetActive(_haveCreditsReward);
    creditsText->text = StringUtility::FormatNumberStringWithComma(sum);
}
