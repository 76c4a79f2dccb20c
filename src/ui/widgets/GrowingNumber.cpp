#include "ui/widgets/GrowingNumber.h"

#include "engine/core/World.h"
#include "engine/view/Text.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(GrowingNumber, FIELD(MaxTime), FIELD(NumberAddInSecond), OPTIONAL(NumberText))

void GrowingNumber::AddTo(int n) {
    if (n == mTarget)
        return;
    mTarget = n;
    mCurrentSpeed = 0;
}

void GrowingNumber::Set(int n) {
    mTarget = mLast = n;
    Show(n);
}

void GrowingNumber::OnFrame() {
    mLast = mCurrent;
    if (mTarget <= mCurrent) {
        if (mTarget < mCurrent)
            Show(mTarget);
        return;
    }
    const float gap = static_cast<float>(mTarget) - static_cast<float>(mCurrent);
    if (mCurrentSpeed == 0)
        mCurrentSpeed = MaxTime * NumberAddInSecond > gap ? NumberAddInSecond : gap / MaxTime;
    const float way = mPart + mCurrentSpeed * static_cast<float>(World::Current().clock.Delta());
    const bool isThere = !(way < gap);
    mPart = isThere ? 0 : way - std::floor(way);
    Show(isThere ? mTarget : mCurrent + static_cast<int>(way));
}

void GrowingNumber::Show(int n) {
    mCurrent = n;
    if (NumberText)
        NumberText->text = std::to_string(n);
}
