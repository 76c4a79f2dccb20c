#include "store/StampBookView.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "framework/SimpleCountDown.h"
#include "store/StoreStampController.h"
#include "store/rules/StoreStampManager.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    StampBookView,
    FIELD(_stampStars),
    FIELD(WithStars),
    FIELD(NoStars),
    FIELD(_onlyOneStampTips),
    FIELD(_rewardText),
    FIELD(_countDown))

void StampBookView::OnEnable() {
    StoreStampController& stamps = StoreStampController::Instance();
    stamps.Watch(*this);
    const auto [count, reward] = stamps.GetBook();
    for (int star = 0; star < std::ssize(_stampStars); ++star)
        _stampStars[static_cast<std::size_t>(star)]->SetActive(star < count);
    WithStars->SetActive(count > 0);
    NoStars->SetActive(count == 0);
    _onlyOneStampTips->SetActive(count == StoreStampManager::STAMP_COUNT - 1);
    _rewardText->text = StringUtility::FormatNumberStringWithComma(reward);
    _countDown->Init(StoreStampManager::Instance().GetExpiredDateTimeStamp(), "No Stars");
}
