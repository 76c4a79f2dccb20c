#include "engine/view/Screen.h"

#include "engine/core/World.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace engine {

Screen::Screen(const std::string& title, int width, int height) {
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    if (SDL_Init(SDL_INIT_VIDEO) != 0)
        throw std::runtime_error(SDL_GetError());
    _window = SDL_CreateWindow(
        title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, SDL_WINDOW_RESIZABLE);
    if (_window)
        _renderer = SDL_CreateRenderer(_window, -1, SDL_RENDERER_PRESENTVSYNC);
    if (!_renderer)
        throw std::runtime_error(SDL_GetError());
}

Screen::~Screen() {
    for (SDL_Texture* texture : _textures)
        SDL_DestroyTexture(texture);
    SDL_DestroyRenderer(_renderer);
    SDL_DestroyWindow(_window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

// The whole reference screen is always visible, in the middle of the window.
Matrix Screen::ToPixels(const World& world) const {
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(_renderer, &width, &height);
    const float scale = std::min(width / world.size.x, height / world.size.y);
    return {{scale, 0}, {0, -scale}, {width / 2.0f, height / 2.0f}};
}

bool Screen::ReadInput(World& world) {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        const auto point = [&](int x, int y) { return ToPixels(world).ApplyInverse({float(x), float(y)}); };
        const bool isLeft = event.button.button == SDL_BUTTON_LEFT;
        if (event.type == SDL_QUIT)
            return false;
        if (event.type == SDL_MOUSEBUTTONDOWN && isLeft)
            world.input.Press(point(event.button.x, event.button.y));
        if (event.type == SDL_MOUSEMOTION)
            world.input.Move(point(event.motion.x, event.motion.y));
        if (event.type == SDL_MOUSEBUTTONUP && isLeft)
            world.input.Release(point(event.button.x, event.button.y));
        if (event.type == SDL_KEYUP && event.key.keysym.sym == SDLK_ESCAPE)
            world.input.Back();
    }
    return true;
}

void Screen::UpdateTextures() {
    const Atlas& atlas = Atlas::Shared();
    while (_textures.size() < atlas.Pages().size()) {
        const Picture& page = atlas.Pages()[_textures.size()];
        SDL_Texture* texture = SDL_CreateTexture(
            _renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, page.width, page.height);
        if (!texture)
            throw std::runtime_error(SDL_GetError());
        SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
        SDL_UpdateTexture(texture, nullptr, page.pixels.data(), page.width * 4);
        _textures.push_back(texture);
    }
    for (; _copiedSprites < atlas.Sprites().size(); ++_copiedSprites) {
        const Sprite& sprite = atlas.Sprites()[_copiedSprites];
        const Picture& page = atlas.Pages()[sprite.page];
        const SDL_Rect area{
            sprite.x - 1, sprite.y - 1, int(sprite.size.x) + 2, int(sprite.size.y) + 2}; // with its edge
        SDL_UpdateTexture(_textures[sprite.page], &area, &page.At(area.x, area.y), page.width * 4);
    }
}

void Screen::Render(const World& world) {
    _painter.Paint(world, ToPixels(world));
    UpdateTextures(); // after painting, which may have added glyphs
    SDL_RenderSetClipRect(_renderer, nullptr);
    SDL_SetRenderDrawColor(_renderer, 0, 0, 0, 255);
    SDL_RenderClear(_renderer);

    for (const Painter::Batch& batch : _painter.Batches()) {
        const Vec2 size = batch.clip.Size();
        const SDL_Rect clip{
            int(std::lround(batch.clip.min.x)),
            int(std::lround(batch.clip.min.y)),
            int(std::lround(size.x)),
            int(std::lround(size.y))};
        SDL_RenderSetClipRect(_renderer, &clip);

        const int indexCount = batch.vertexCount / 4 * 6;
        for (int first = static_cast<int>(_indices.size()) / 6 * 4; first < batch.vertexCount; first += 4) {
            _indices.insert(_indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        }
        static_assert(sizeof(Color) == sizeof(SDL_Color));
        const Vertex& vertex = _painter.Vertices()[batch.firstVertex];
        SDL_RenderGeometryRaw(
            _renderer,
            _textures[batch.page],
            &vertex.position.x,
            sizeof(Vertex),
            reinterpret_cast<const SDL_Color*>(&vertex.color),
            sizeof(Vertex),
            &vertex.uv.x,
            sizeof(Vertex),
            batch.vertexCount,
            _indices.data(),
            indexCount,
            sizeof(int));
    }
}

void Screen::Draw(const World& world) {
    Render(world);
    SDL_RenderPresent(_renderer);
}

Picture Screen::Capture(const World& world) {
    Render(world);
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(_renderer, &width, &height);
    Picture picture(width, height);
    SDL_RenderSetClipRect(_renderer, nullptr);
    SDL_RenderReadPixels(_renderer, nullptr, SDL_PIXELFORMAT_RGBA32, picture.pixels.data(), width * 4);
    return picture;
}

} // namespace engine
