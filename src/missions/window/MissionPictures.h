#pragma once

namespace engine {
class Image;
}

struct MissionColumns;

// What it is about. Without that picture the image keeps its own.
void ShowMissionPicture(engine::Image& image, const MissionColumns& mission);
