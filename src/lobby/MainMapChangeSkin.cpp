/*
 * Switches the lobby's pictures between plain and gold through the suffix of their sprite names.
 * It applies the current club stage at the start, then again whenever the club refreshes or its
 * stage changes.
 */
#include "lobby/MainMapChangeSkin.h"

#include "engine/view/Image.h"
#include "events/SocialEvents.h"
#include "framework/TovrelEventManager.h"
#include "social/rules/ClubManager.h"

#include <string_view>

COMPONENT_TYPE(MainMapChangeSkin, FIELD(_images))

void MainMapChangeSkin::OnStart() {
    TovrelEventManager::instance().AddListener(this, &MainMapChangeSkin::OnClubStageChange);
    ClubManager::Instance().OnRefershClub.Add(this, &MainMapChangeSkin::Refresh);
    Refresh();
}

void MainMapChangeSkin::Refresh() {
    SetMainMapSkin(ClubManager::Instance().GetCurrentStage() != ClubStage::OutClub);
}

void MainMapChangeSkin::OnClubStageChange(const ClubStageChangeEvent& event) {
    SetMainMapSkin(event.Stage != ClubStage::OutClub);
}

void MainMapChangeSkin::SetMainMapSkin(bool inClub) {
    constexpr std::string_view kGold = "_gold";
    for (const engine::Ref<engine::Image>& image : _images) {
        std::string& sprite = image->sprite;
        // Drops the suffix before adding it, so that repeated calls don't pile it up: bar_gold
        // becomes bar, then bar_gold again.
        if (sprite.ends_with(kGold))
            sprite.resize(sprite.size() - kGold.size());
        if (inClub)
            sprite += kGold;
    }
}
