/*
 * Looks up the mission's texture name in the sheet under "Images/" and assigns the picture only if
 * one was found.
 */
#include "missions/window/MissionPictures.h"

#include "engine/view/Image.h"
#include "tables/MissionColumns.h"
#include "ui/pictures/SpriteStoreManager.h"

void ShowMissionPicture(engine::Image& image, const MissionColumns& mission) {
    const std::string picture = SpriteStoreManager::Instance().GetMultiSpriteInResources(
        "Images/" + mission.ImageName, mission.TextureName);
    if (!picture.empty())
        image.sprite = picture;
}
