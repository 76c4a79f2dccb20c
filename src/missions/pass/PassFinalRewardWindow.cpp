/*
 * Writes the credits of the final reward and shows or hides its lock.
 */
#include "missions/pass/PassFinalRewardWindow.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(PassFinalRewardWindow, FIELD(rewardNumText), FIELD(lockObj))

void PassFinalRewardWindow::ResetData(std::uint64_t credits, bool isLocked) {
    // Zero credits get words in place of a bare 0.
    rewardNumText->text = credits > 0 ? StringUtility::FormatNumberStringWithComma(credits) : "STILL EMPTY";
    lockObj->SetActive(isLocked);
}
