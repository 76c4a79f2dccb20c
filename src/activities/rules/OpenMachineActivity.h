#pragma once
#include "activities/rules/ActivityBase.h"

// Everybody may play some machines that open later otherwise.
class OpenMachineActivity : public ActivityBase {
public:
    using ActivityBase::ActivityBase;

    bool OpenActivity() override;
    void CloseActivity() override;

private:
    std::vector<std::string> Machines() const;
};
