/*
 * Fills two hooks of the shared props controller: bingo's fixed traits and its own analytics call.
 */
#pragma once
#include "activities/props/PropsActivityController.h"
#include "framework/SimpleSingleton.h"

// Shows bingo.
class NewBingoActivityController
    : public SimpleSingleton<NewBingoActivityController, PropsActivityController> {
public:
    void ReportOpenView(const std::string& scene) override;

private:
    Traits GetTraits() const override;
};
