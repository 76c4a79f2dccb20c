/*
 * Shows one card large, pages through its group and fetches a better picture on request. Show
 * loads the group and picks the first card; SwitchCard sets the current card and works out _state
 * from what is collected and stored. SyncState then chooses the picture for that state and passes
 * on to UpdateViews for everything around it. A download takes the state from Idle to Downloading,
 * and OnDownloaded ends it.
 */
#include "cards/season/ZvsCardExplorer.h"

#include "cards/rules/CardSeasonActivity.h"
#include "cards/season/CardSysSeasonActivityController.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "ui/pictures/SpriteStoreManager.h"

#include <algorithm>

COMPONENT_TYPE(
    ZvsCardExplorer,
    FIELD(_displayImage),
    FIELD(_frameImage),
    FIELD(_ribbonImage),
    FIELD(_starsImage),
    FIELD(_cardNameText),
    FIELD(_uncollectedSprite),
    FIELD(_uncollectedGoldenSprite),
    FIELD(frameSprite),
    FIELD(goldenFrameSprite),
    FIELD(_downloadHDBtnGob),
    FIELD(_prevBtnGob),
    FIELD(_nextBtnGob),
    FIELD(_goldenEffectGob),
    FIELD(_loadingGob),
    OPERATION(PageTurn),
    OPERATION(StartDownloadSprite))

// Testers open it without a card: then it begins with the first of the album's page.
void ZvsCardExplorer::Show() {
    Base::Show();
    const CardSysConfig& config = CardSysConfig::Instance();
    const ZvsCardData* card = config.GetCardDataById(About<int>());
    const int page = CardSysSeasonActivityController::Instance().CurrentDisplayGroupIndex();
    _cards = config.GetCardDatasByGroupId(
        card ? card->Group : config.GetGroupIdByIndex(page), ZvsCardRarity::Both);
    // Must come before the search below, because the position found there becomes the index.
    std::ranges::sort(_cards, {}, &ZvsCardData::Id);
    // Finds the card by its address, so the config has to hand out the same objects in both calls.
    // A null card isn't found, and index 0 is taken.
    const auto place = std::ranges::find(_cards, card);
    SwitchCard(place == _cards.end() ? 0 : static_cast<int>(place - _cards.begin()));
}

void ZvsCardExplorer::PageTurn(int direction) {
    SwitchCard(_currentIndex + (direction == -1 ? -1 : 1));
}

void ZvsCardExplorer::SwitchCard(int index) {
    // Paging past either end is ignored. In an empty group even index 0 is refused, and the
    // current card and state stay as they were.
    if (index < 0 || index >= static_cast<int>(_cards.size()))
        return;
    _currentIndex = index;
    _currentCard = _cards[index];
    // Not being collected comes first: a picture already in the store is not shown for a card that
    // the player lacks.
    if (!_context->IsCardCollected(_currentCard->Id))
        _state = CardImageState::NotCollected;
    else if (SpriteStoreManager::Instance().GetSprite(_currentCard->Md5).empty())
        _state = CardImageState::Idle;
    else
        _state = CardImageState::Downloaded;
    SyncState();
}

void ZvsCardExplorer::SyncState() {
    const bool isGolden = CardSysConfig::GetCardRarity(*_currentCard) == ZvsCardRarity::Golden;
    switch (_state) {
    case CardImageState::NotCollected:
        _displayImage->sprite = isGolden ? _uncollectedGoldenSprite : _uncollectedSprite;
        break;
    case CardImageState::Idle:
        _displayImage->sprite = CardSysConfig::Instance().GetCardSpriteByCardId(_currentCard->Id);
        break;
    // Entered only from Idle, so the ordinary picture is still there and stays during the wait.
    case CardImageState::Downloading:
        break;
    case CardImageState::Downloaded:
        _displayImage->sprite = SpriteStoreManager::Instance().GetSprite(_currentCard->Md5);
        break;
    }
    UpdateViews();
}

void ZvsCardExplorer::UpdateViews() {
    const bool isGolden = CardSysConfig::GetCardRarity(*_currentCard) == ZvsCardRarity::Golden;
    const bool isCollected = _state != CardImageState::NotCollected;
    _frameImage->sprite = isGolden ? goldenFrameSprite : frameSprite;
    _ribbonImage->GetNode().SetActive(isCollected);
    _ribbonImage->sprite = CardSysConfig::Instance().GetRibbonSpriteByCardId(_currentCard->Id);
    _starsImage->sprite = (isCollected ? "Images/CardSys/stars_" : "Images/CardSys/stars_off_") +
        std::to_string(_currentCard->Level);
    _cardNameText->text = _currentCard->Name;
    _goldenEffectGob->SetActive(isGolden && isCollected);
    // The Md5 is the key under which the picture is stored and asked for, so a card without one
    // offers no download.
    _downloadHDBtnGob->SetActive(_state == CardImageState::Idle && !_currentCard->Md5.empty());
    _loadingGob->SetActive(_state == CardImageState::Downloading);
    _prevBtnGob->SetActive(_currentIndex > 0);
    _nextBtnGob->SetActive(_currentIndex + 1 < static_cast<int>(_cards.size()));
}

void ZvsCardExplorer::StartDownloadSprite() {
    // Also stops a second click while the first download is running.
    if (_state != CardImageState::Idle)
        return;
    const std::string& key = _currentCard->Md5;
    // Set before the request, because OnDownloaded accepts an answer only in this state, and one
    // may come before DownloadSprite returns.
    _state = CardImageState::Downloading;
    SyncState();
    // The key is copied, as _currentCard may have changed when the answer comes. The view is
    // tested because the window may be gone by then.
    const auto tell = [view = engine::Ref(this), key](bool isThere) {
        if (view)
            view->OnDownloaded(key, isThere);
    };
    SpriteStoreManager::Instance().DownloadSprite(
        key,
        CardSysConfig::Instance().GetCardUrl(_currentCard->Id),
        [tell](const std::string&) { tell(true); },
        [tell] { tell(false); });
}

// The player may look at another card by now, or the season be over, and its cards gone.
void ZvsCardExplorer::OnDownloaded(const std::string& key, bool isThere) {
    // The order matters: _context is tested first, since _currentCard must not be read once the
    // season's cards are gone.
    if (!_context || _state != CardImageState::Downloading || key != _currentCard->Md5)
        return;
    // A failure goes back to Idle, which brings the download button back for another try.
    _state = isThere ? CardImageState::Downloaded : CardImageState::Idle;
    SyncState();
}
