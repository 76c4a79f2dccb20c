#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"
#include "framework/SimpleCounter.h"

#include <string>
#include <vector>

namespace engine {
class Image;
class Text;
} // namespace engine

// One line in the lists of a tournament: whose it is, and what the list tells about him.
class TournamentItemNew : public engine::Component {
    COMPONENT(TournamentItemNew, engine::Component)
public:
    void Update(const std::string& pictureAddress, bool isSelf, const std::vector<std::string>& texts);

    void OnFrame() override;

private:
    void ShowPicture(const std::string& address);

    engine::Ref<engine::Image> HeadIcon;         // optional
    std::string DefaultSprite;                   // until the picture is there
    std::vector<engine::Ref<engine::Node>> Tags; // these mark the player's own line
    std::vector<engine::Ref<engine::Text>> Texts, TextsWithTag;
    engine::Color NormalColor, TagColor; // of the latter

    std::string _currIconUrlMD5; // key of the picture that is wanted
    std::string _address;        // to ask for it; empty once that is done
    SimpleCounter _counter;
};
