#pragma once
#include "engine/view/Atlas.h"
#include "engine/view/Painter.h"

#include <string>
#include <vector>

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Window;

namespace engine {

class World;

// The window. With SDL_VIDEODRIVER=offscreen or dummy it is invisible and works all the same.
class Screen {
public:
    Screen(const std::string& title, int width, int height); // throws std::runtime_error
    ~Screen();
    Screen(const Screen&) = delete;
    Screen& operator=(const Screen&) = delete;

    // Puts what the player did into the world's input; false once the window was closed.
    bool ReadInput(World& world);
    void Draw(const World& world);
    Picture Capture(const World& world);

private:
    Matrix ToPixels(const World& world) const;
    void Render(const World& world);
    void UpdateTextures();

    SDL_Window* _window = nullptr;
    SDL_Renderer* _renderer = nullptr;
    Painter _painter;
    std::vector<SDL_Texture*> _textures; // one for each page of the atlas
    std::size_t _copiedSprites = 0;
    std::vector<int> _indices; // the triangles of a row of quads
};

} // namespace engine
