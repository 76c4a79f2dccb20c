#include "activities/props/PropsPropTag.h"

#include "activities/props/PropsActivityController.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "framework/SimpleCountDown.h"
#include "utility/TimeUtility.h"

#include <numeric>

COMPONENT_TYPE(
    PropsPropTag,
    FIELD(_boosterCountDown),
    FIELD(_boardPropCountDown),
    FIELD(_boosterMinutesText),
    FIELD(_boardPropMinutesText),
    FIELD(_superDiceCountText),
    FIELD(_pictures),
    OPERATION(OpenPropsStore))

void PropsPropTag::UpdateView(PropsActivityController& controller) {
    _controller = &controller;
    const PropsActivity& activity = *controller.Activity();
    GetNode().Get<engine::Image>()->sprite = controller.GetPicture("panel");
    const PropsUserData& record = activity.UserData();
    for (std::size_t type = 0; type < _pictures.size(); ++type)
        _pictures[type]->sprite = controller.GetPropPicture(static_cast<PropType>(type));
    _superDiceCountText->text = std::to_string(record.PropBValue);

    // Afterwards it tells the time that still waits.
    const auto showTime = [](SimpleCountDown& countDown, std::uint64_t end, const auto& unused) {
        countDown.Init(
            end, TimeUtility::FormatCountDownDHMS(std::accumulate(unused.begin(), unused.end(), 0)));
    };
    showTime(*_boosterCountDown, record.PropAValue, record.UnUsedPropAs);
    showTime(*_boardPropCountDown, record.PropCValue, record.UnUsedPropCs);
    const auto minutes = [&](PropType type) {
        return std::to_string(activity.GetPurchasePropRewardByType(type) / 60);
    };
    _boosterMinutesText->text = minutes(PropType::Booster);
    _boardPropMinutesText->text = minutes(PropType::BoardProp);
}

void PropsPropTag::OpenPropsStore() {
    _controller->TryPopPropStore(/*hasDice=*/true);
}
