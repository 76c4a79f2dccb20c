/*
 * Draws one reward of the list, with its picture, price, remaining count and button. Show binds a
 * cell to a campaign, and from then on the cell follows the item change events: its own reward is
 * redrawn, while another's only makes it check the button. MomentsPicture loads the image in steps
 * of its own and shows a gift in the meantime.
 */
#include "lobby/moments/MomentsItemCell.h"

#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/ActivityEvents.h"
#include "framework/TovrelEventManager.h"
#include "lobby/rules/MomentsManager.h"
#include "net/NetWorkManager.h"
#include "ui/widgets/RollText.h"
#include "utility/RegexUtility.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(MomentsPicture, FIELD(_gift))
COMPONENT_TYPE(
    MomentsItemCell,
    FIELD(Picture),
    FIELD(Name),
    FIELD(RemainingCountText),
    FIELD(PriceText),
    FIELD(ExchangeButton),
    OPERATION(OnExchangeClick))

namespace {

constexpr int kTimeLimit = 10;                         // seconds, for a picture
constexpr const char* kFrame = "Images/UI/well_large"; // around the gift

} // namespace

void MomentsPicture::Show(const std::string& url) {
    StopSteps(); // the picture of another reward may be under way
    GetNode().Get<Image>()->sprite = kFrame;
    _gift->SetActive(true);
    // The gift stays if the address is no URL, and also if the request below delivers an empty
    // sprite.
    if (!RegexUtility::MatchUrl(url))
        return;
    const Callback<const std::string&> onPicture = [this](const std::string& sprite) {
        if (sprite.empty())
            return;
        GetNode().Get<Image>()->sprite = sprite;
        _gift->SetActive(false);
    };
    // The download runs as a step of this component, which is why StopSteps above can end it
    // before it overwrites the next picture.
    Start(NetWorkManager::RequestWebSprite(url, onPicture, kTimeLimit));
}

void MomentsItemCell::OnCreate() {
    TovrelEventManager::instance().AddListener(this, &MomentsItemCell::OnItemChange);
}

void MomentsItemCell::Show(const std::string& campaignId, Callback<const std::string&> onExchange) {
    // A row may have shown other rewards before, so both values are replaced at each call. Refresh
    // reads the id and has to come after it.
    _campaignId = campaignId;
    _onExchange = std::move(onExchange);
    Refresh();
}

void MomentsItemCell::OnItemChange(const MomentsItemChangeEvent& event) {
    if (!IsLive())
        return;
    if (event.CampaignId == _campaignId)
        Refresh();
    else
        CheckButton(); // the exchange of another reward may be over
}

void MomentsItemCell::Refresh() {
    // The id must belong to an item that MomentsManager holds, since the result is dereferenced at
    // once.
    const MomentsItem& item = *MomentsManager::Instance().GetMomentsItem(_campaignId);
    Picture->Show(item.ImageUrl);
    Name->SetText(item.Name);
    RemainingCountText->text = std::to_string(item.RemainingCountInCurrentMonth);
    PriceText->text = StringUtility::FormatNumberStringWithComma(item.Price);
    CheckButton();
}

void MomentsItemCell::CheckButton() {
    // An empty answer means that there is no objection to the exchange.
    ExchangeButton->interactable = MomentsManager::Instance().CanExchangeReward(_campaignId).empty();
}
