#pragma once
#include "engine/core/Component.h"

#include <string>

// Gives its node's image a picture that comes as two files: colours without transparency, and a grey mask
// that is white where the picture is solid. Together they are smaller than one file with both.
//
// Loaders of the same files share one picture. It goes with the last of them.
class TextureLoader : public engine::Component {
    COMPONENT(TextureLoader, engine::Component)
public:
    void OnCreate() override;
    void OnDestroy() override;
    void Check(std::vector<std::string>& problems) override;

    // The name of the picture in the atlas, to be freed as often as it is loaded. Empty if a file is missing
    // or damaged, or if the two differ in size. The mask may be none.
    static std::string LoadTexture(const std::string& rgbFile, const std::string& alphaFile);
    static void FreeTexture(const std::string& texture);

private:
    std::string m_RGBBytesFile, m_AlphaBytesFile; // content files with their endings
    std::string _loadedTexture;
};
