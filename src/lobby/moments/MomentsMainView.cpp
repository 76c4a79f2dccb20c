/*
 * Lists the rewards in rows of several cells under the player's coin balance. OnEnable fetches the
 * campaign ids, requests fresh coins and reward details, and draws what is known so far; a change
 * of the coins draws the list again, and the cells follow changes of their items themselves. A tap
 * on a cell's button leads through OnExchangeItem to the rules or straight to the exchange.
 */
#include "lobby/moments/MomentsMainView.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "lobby/moments/MomentsExchangeView.h"
#include "lobby/moments/MomentsItemCell.h"
#include "lobby/moments/MomentsRuleView.h"
#include "lobby/rules/MomentsManager.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    MomentsMainView,
    FIELD(CoinText),
    FIELD(_table),
    FIELD(_hint),
    FIELD(_rowTemplate),
    FIELD(_rowHeight),
    OPERATION(OnDetailClick))

namespace {

// Has to equal the number of cells in the row template. With three cells every fourth reward would
// be left out, and with five some would appear twice.
constexpr int kCellCountPerGroup = 4;

// The rules come first, until the player has accepted them.
void OnExchangeItem(const std::string& campaignId) {
    // The lambda copies the id, because it runs only when the player confirms, long after the
    // reference may have ended.
    if (UserDeviceLocalData::Instance().ConfirmExchangeMomentsRule)
        MomentsExchangeView::Open(campaignId);
    else
        MomentsRuleView::Open([campaignId] { MomentsExchangeView::Open(campaignId); });
}

} // namespace

void MomentsMainView::OnCreate() {
    TovrelEventManager::instance().AddListener(this, &MomentsMainView::OnCurrencyChange);
}

void MomentsMainView::OnEnable() {
    MomentsManager& moments = MomentsManager::Instance();
    _campaignIds = MomentsManager::GetItemIdList();
    moments.RequestMomentsCoin();
    moments.RequestRewardInfo(_campaignIds);
    _hint->SetActive(_campaignIds.empty());
    // The table needs its source before ShowRewards reloads it.
    _table->SetSource(this);
    ShowRewards();
}

void MomentsMainView::OnDetailClick() {
    // Without a follow-up, confirming just closes the rules.
    MomentsRuleView::Open({});
}

void MomentsMainView::OnCurrencyChange(const CurrencyChangeEvent& event) {
    if (IsLive() && event.Type == CurrencyType::Moments)
        ShowRewards();
}

void MomentsMainView::ShowRewards() {
    CoinText->text = StringUtility::FormatNumberStringWithComma(MomentsManager::Instance().GetMomentsCoin());
    _table->Reload();
    // Each reload, even one after a change of the coins, returns to the first row.
    _table->ShowIndex(0);
}

int MomentsMainView::CellCount() {
    // Rounds up, so that a partly filled row counts: 9 rewards give 12 / 4 = 3 rows, 8 give 11 / 4
    // = 2, and none give 0.
    return (static_cast<int>(_campaignIds.size()) + kCellCountPerGroup - 1) / kCellCountPerGroup;
}

Node* MomentsMainView::ShowCell(ListView& list, int index) {
    Node* row = list.TakeCell(_rowTemplate);
    std::vector<MomentsItemCell*> cells;
    row->GetAllBelow(cells);
    for (std::size_t i = 0; i < cells.size(); ++i) {
        // With 9 rewards, row 2 covers the positions 8 to 11. Only 8 exists, so the other three
        // cells are hidden and not filled.
        const std::size_t campaign = index * kCellCountPerGroup + i;
        cells[i]->GetNode().SetActive(campaign < _campaignIds.size());
        if (campaign < _campaignIds.size())
            cells[i]->Show(_campaignIds[campaign], OnExchangeItem);
    }
    return row;
}
