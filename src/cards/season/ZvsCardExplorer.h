#pragma once
#include "cards/season/CardSysPopWindow.h"
#include "engine/core/Enum.h"

namespace engine {
class Image;
class Text;
} // namespace engine

struct ZvsCardData;

// A card and its picture as large as the screen allows, which the player may have sent, and its neighbours in
// the group. About the card's id (int).
class ZvsCardExplorer : public CardSysPopWindow {
    COMPONENT(ZvsCardExplorer, CardSysPopWindow)
public:
    void Show() override;
    void PageTurn(int direction); // -1 is back
    void StartDownloadSprite();

private:
    enum class CardImageState { NotCollected, Idle, Downloading, Downloaded };

    void SwitchCard(int index);
    void SyncState();
    void UpdateViews();
    void OnDownloaded(const std::string& key, bool isThere);

    engine::Ref<engine::Image> _displayImage, _frameImage, _ribbonImage, _starsImage;
    engine::Ref<engine::Text> _cardNameText;
    std::string _uncollectedSprite, _uncollectedGoldenSprite;
    std::string frameSprite, goldenFrameSprite;
    engine::Ref<engine::Node> _downloadHDBtnGob, _prevBtnGob, _nextBtnGob;
    engine::Ref<engine::Node> _goldenEffectGob, _loadingGob;

    std::vector<const ZvsCardData*> _cards; // of the group, by id
    int _currentIndex = 0;
    const ZvsCardData* _currentCard = nullptr;
    CardImageState _state = CardImageState::NotCollected;
};
