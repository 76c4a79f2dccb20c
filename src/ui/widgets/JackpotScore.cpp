#include "ui/widgets/JackpotScore.h"

#include "core/features/JackpotManagerNew.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/StringUtility.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(JackpotScore, FIELD(_pool))

namespace {

constexpr double kPace = 1.5; // the share of the way to the new amount that a second covers, at first

} // namespace

void JackpotScore::Show(const std::string& machine) {
    _machine = machine;
    _shown = 0; // nobody sees how it counts from there
    OnFrame();
}

void JackpotScore::OnFrame() {
    const std::uint64_t amount = JackpotManagerNew::Instance().GetShownReward(
        _machine, _pool, UserDeviceLocalData::Instance().BetNumber);
    if (_shown == 0 || amount <= _shown) {
        _shown = amount; // somebody has won it
    } else {
        const double share = std::min(1.0, kPace * World::Current().clock.Delta());
        _shown += static_cast<std::uint64_t>(std::ceil(static_cast<double>(amount - _shown) * share));
    }
    GetNode().Get<Text>()->text = StringUtility::ConvertDigitalULongToString(_shown);
}
