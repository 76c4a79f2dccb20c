#pragma once
#include "engine/core/Component.h"

#include <cstdint>
#include <string>
#include <vector>

class NumberTickHandler;

namespace engine {
class Image;
}

// A number in pictures, one for each digit, comma or M.
class ImageFontGrid : public engine::Component {
    COMPONENT(ImageFontGrid, engine::Component)
public:
    void OnCreate() override;

    void UpdateWinText(std::uint64_t prevAmount, std::uint64_t winAmount, float time); // counts, in seconds
    void ChangeImgFontShow(const std::string& text);
    void ClearImgFontShow() { ChangeImgFontShow("0"); }

    void Check(std::vector<std::string>& problems) override;

private:
    void UpdateHandler(NumberTickHandler& ticker);

    std::vector<std::string> fontSpriteArray;                // 0 to 9, M and the comma
    std::vector<engine::Ref<engine::Image>> _gridImageArray; // those below the node, from the first character
    engine::Ref<NumberTickHandler> _winTickHandler;
};
