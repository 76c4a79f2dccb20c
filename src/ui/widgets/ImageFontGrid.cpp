/*
 * Draws a number as a row of sprites. NumberTickHandler does the counting in its own text; after
 * each step its event leads to UpdateHandler, which copies that text into the images found in
 * OnCreate.
 */
#include "ui/widgets/ImageFontGrid.h"

#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "ui/widgets/NumberTickHandler.h"

using namespace engine;

COMPONENT_TYPE(ImageFontGrid, FIELD(fontSpriteArray), FIELD(_winTickHandler))

namespace {

constexpr std::string_view kCharacters = "0123456789M,"; // in the order of their pictures

} // namespace

void ImageFontGrid::OnCreate() {
    std::vector<Image*> images;
    GetNode().GetAllBelow(images);
    for (Image* image : images) {
        // Images that are inactive at this moment never become places for characters.
        if (image->GetNode().IsActive())
            _gridImageArray.emplace_back(image);
    }
    _winTickHandler->updateHandler.Add(this, &ImageFontGrid::UpdateHandler);
}

void ImageFontGrid::UpdateWinText(std::uint64_t prevAmount, std::uint64_t winAmount, float time) {
    if (winAmount > 0)
        return _winTickHandler->StartTick(prevAmount, winAmount, time);
    // The count ends first, so that nothing it still draws can replace the 0.
    _winTickHandler->StopTick();
    ClearImgFontShow();
}

void ImageFontGrid::UpdateHandler(NumberTickHandler& ticker) {
    ChangeImgFontShow(ticker.text->text);
}

void ImageFontGrid::ChangeImgFontShow(const std::string& text) {
    for (std::size_t i = 0; i < _gridImageArray.size(); ++i) {
        Image& image = *_gridImageArray[i];
        // The index in kCharacters is also the index of the sprite: "1,250" takes 1, 11, 2, 5 and
        // 0.
        const std::size_t sprite = i < text.size() ? kCharacters.find(text[i]) : text.npos;
        // npos is larger than any size, so this one comparison hides both the images past the end
        // of the text and those whose character has no picture.
        image.GetNode().SetActive(sprite < fontSpriteArray.size());
        if (sprite >= fontSpriteArray.size())
            continue;
        image.sprite = fontSpriteArray[sprite];
        image.SetNativeSize();
    }
}

void ImageFontGrid::Check(std::vector<std::string>& problems) {
    if (fontSpriteArray.size() != kCharacters.size())
        problems.emplace_back("needs a picture for each of " + std::string(kCharacters));
}
