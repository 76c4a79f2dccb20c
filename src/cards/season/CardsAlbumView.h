#pragma once
#include "cards/season/CardSysPopWindow.h"

namespace engine {
class Animator;
class Image;
class Text;
} // namespace engine

class CardSysCardView;
class ZvsGroupProgressBar;
struct ZvsCardData;
struct ZvsCardGroupData;

// A card in the album. A touch shows it large.
class AlbumCardCellView : public engine::Component {
    COMPONENT(AlbumCardCellView, engine::Component)
public:
    void SetView(const ZvsCardData& card, bool isCollected, bool isNew);
    void ShowSprite();

private:
    engine::Ref<CardSysCardView> face;
    const ZvsCardData* _card = nullptr;
};

// The album, a group on each page: its cards, and what the player gets for all of them.
// About the group (int) to begin with; otherwise it is the last one shown.
class CardsAlbumView : public CardSysPopWindow {
    COMPONENT(CardsAlbumView, CardSysPopWindow)
public:
    void Show() override;
    void Hide() override;
    void PageTurn(int direction); // -1 is back

private:
    void SkipToIndex(int index);
    void UpdateCellViews(const std::vector<const ZvsCardData*>& cards);
    void UpdateViews(const ZvsCardGroupData& group);
    void RefreshButton();

    engine::Ref<engine::Animator> _animator;
    engine::Ref<engine::Image> _groupIcon;
    engine::Ref<engine::Text> _groupNameText, _groupRewardText;
    engine::Ref<ZvsGroupProgressBar> _progressBar;
    std::vector<engine::Ref<AlbumCardCellView>> _cellViews;
    engine::Ref<engine::Node> _collectingGob, _collectedGob;
    engine::Ref<engine::Node> _prevBtn, _nextBtn;
    bool _loop = false; // from the last page to the first
};
