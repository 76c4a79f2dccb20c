/*
 * Shows one card large, and lets the player turn it over or page through its group. ShowCard puts
 * the whole view back to the card's front; Show, the arrows and the second touch on a collected
 * card all go through it. _data is the card on view, and _tip tells whether its description or the
 * hint is showing, which a finished picture download checks before it draws.
 */
#include "cards/album/CollectCardDetialView.h"

#include "activities/rules/ActivityManager.h"
#include "cards/album/CollectCardView.h"
#include "cards/rules/CollectCardConfig.h"
#include "cards/rules/CollectCardManager.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "net/ServerConfig.h"
#include "ui/pictures/SpriteStoreManager.h"

using namespace engine;

COMPONENT_TYPE(
    CollectCardDetialView,
    FIELD(cardPanel),
    FIELD(getPanel),
    FIELD(card),
    FIELD(descText),
    FIELD(collected),
    FIELD(notCollected),
    FIELD(leftButton),
    FIELD(rightButton),
    FIELD(buyButton),
    OPERATION(Hide),
    OPERATION(OnCollectedTipClick),
    OPERATION(OnUncollectTipClick),
    OPERATION(OnGotoSpinClick),
    OPERATION(OnGotoBuyClick),
    OPERATION(OnLeftButtonClick),
    OPERATION(OnRightButtonClick))

namespace {

constexpr Vec3 kUncollectInfoPos{-370, 0, 0}, kGetCardInfoInitPos{-500, 0, 0};
constexpr float kUncollectInfoMoveTime = 0.5f; // seconds

std::vector<const CollectCardData*> Neighbours(const CollectCardData& card) {
    return CollectCardConfig::Instance().GetCardsOfGroup(card.Group);
}

} // namespace

void CollectCardDetialView::Show(const CollectCardData& card, Callback<> spin, Callback<> buy) {
    _spin = std::move(spin);
    _buy = std::move(buy);
    GetNode().SetActive(true);
    buyButton->interactable = ActivityManager::Instance().IsActivityOpen(ActivityType::CollectCard);
    ShowCard(card);
}

void CollectCardDetialView::Hide() {
    GetNode().SetActive(false);
}

void CollectCardDetialView::ShowCard(const CollectCardData& data) {
    // A slide still under way would go on moving the panels after they have been put back.
    StopSteps();
    // Only the address is kept, so the row must live as long as it is on view.
    _data = &data;
    _tip = false;
    const bool isCollected = CollectCardManager::Instance().IsCardCollect(data);
    cardPanel->SetPosition({});
    getPanel->SetActive(false);
    descText->text = data.Desc;
    descText->GetNode().SetActive(false);
    collected->SetActive(isCollected);
    notCollected->SetActive(!isCollected);
    leftButton->SetActive(data.Index > 0);
    // Index is the place within the group, counted from 0. Of ten cards the one with Index 9 has
    // no right arrow.
    rightButton->SetActive(data.Index + 1 < std::ssize(Neighbours(data)));
    card->SetCard(data, isCollected);
    if (isCollected && !data.RemoteImage.empty())
        DownloadPicture();
}

// Until it is there the small one does.
void CollectCardDetialView::DownloadPicture() {
    SpriteStoreManager::Instance().DownloadSprite(
        "CC_" + _data->SpriteName,
        ServerConfig::CollectCardURL() + _data->RemoteImage,
        [view = Ref(this), data = _data](const std::string& key) {
            // By now the view may be gone, another card may be shown, or the description may have
            // taken the picture's place. In the last case turning back calls ShowCard, which asks
            // for the picture again.
            if (view && data == view->_data && !view->_tip)
                view->card->SetPicture(SpriteStoreManager::Instance().GetSprite(key));
        });
}

void CollectCardDetialView::ShowNeighbour(int offset) {
    const std::vector<const CollectCardData*> cards = Neighbours(*_data);
    ShowCard(*cards[static_cast<std::size_t>(
        std::clamp(_data->Index + offset, 0, static_cast<int>(cards.size()) - 1))]);
}

void CollectCardDetialView::OnCollectedTipClick() {
    // Turning back goes through ShowCard, which clears _tip, hides the text and restores the
    // picture.
    if (_tip)
        return ShowCard(*_data);
    _tip = true;
    card->SetPicture("Images/Album/ground_" + std::to_string(_data->BgTheme));
    descText->GetNode().SetActive(true);
}

void CollectCardDetialView::OnUncollectTipClick() {
    // A touch during the slide ends both moves, and the new ones go the other way.
    StopSteps();
    _tip = !_tip;
    notCollected->SetActive(!_tip);
    if (_tip) {
        // The panel comes in from x -500 to 0 while the card moves aside to -370.
        getPanel->SetPosition(kGetCardInfoInitPos);
        getPanel->SetActive(true);
    }
    Start(MoveTo(cardPanel, _tip ? kUncollectInfoPos : Vec3(), kUncollectInfoMoveTime));
    Start(MoveGetPanel(_tip));
}

Step CollectCardDetialView::MoveGetPanel(bool comes) {
    co_await MoveTo(getPanel, comes ? Vec3() : kGetCardInfoInitPos, kUncollectInfoMoveTime);
    // The panel is switched off only after the slide, so it can be seen while it leaves. If
    // ShowCard stops the slide before that, it hides the panel itself.
    getPanel->SetActive(comes);
}
