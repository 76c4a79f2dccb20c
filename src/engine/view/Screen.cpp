#include "engine/view/Screen.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/view/AtlasPages.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <string_view>
#include <utility>

namespace engine {
namespace {

constexpr Vec2 kReference{1920, 1080};
constexpr Vec2 kLargestWorld{2600, 1560}; // as far as backdrops reach; wider and higher windows get bars
constexpr float kFar = 1e6f;
constexpr Vec2 kSmallestWindow{320, 180}; // a mere strip would show a world of endless height

// The whole pixels around it.
SDL_Rect Outside(const Rect& rect) {
    const int left = static_cast<int>(std::floor(rect.min.x)), top = static_cast<int>(std::floor(rect.min.y));
    return {
        left,
        top,
        static_cast<int>(std::ceil(rect.max.x)) - left,
        static_cast<int>(std::ceil(rect.max.y)) - top};
}

// Room for the window's own frame is left too. An unseen window has a display without limits.
Vec2 FitToDisplay(Vec2 size) {
    constexpr float kFrame = 40;
    SDL_Rect room;
    if (std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen" ||
        SDL_GetDisplayUsableBounds(0, &room) != 0)
        return size;
    const float width = static_cast<float>(room.w), height = static_cast<float>(room.h) - kFrame;
    return size * std::min({1.0f, width / size.x, height / size.y});
}

int FingerNumber(const SDL_TouchFingerEvent& event) {
    return static_cast<int>(event.fingerId) + Input::kMouse + 1;
}

constexpr std::pair<SDL_Keycode, EditKey> kEditKeys[] = {
    {SDLK_LEFT, EditKey::Left},
    {SDLK_RIGHT, EditKey::Right},
    {SDLK_HOME, EditKey::Home},
    {SDLK_END, EditKey::End},
    {SDLK_BACKSPACE, EditKey::Backspace},
    {SDLK_DELETE, EditKey::Delete},
    {SDLK_RETURN, EditKey::Enter},
    {SDLK_KP_ENTER, EditKey::Enter},
};

void ReadKey(const SDL_Keysym& key, Input& input) {
    for (const auto& [code, editKey] : kEditKeys) {
        if (key.sym == code)
            input.Press(editKey);
    }
    if (key.sym == SDLK_v && key.mod & KMOD_CTRL) {
        char* pasted = SDL_GetClipboardText();
        input.Type(pasted);
        SDL_free(pasted);
    }
}

} // namespace

struct Screen::Window : Object {
    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
    std::vector<SDL_Texture*> textures; // one for each page of the atlas
    std::vector<int> indices;           // the triangles of a row of quads
    SDL_Texture* fading = nullptr;      // what fades is drawn here first, then at once to the window
    SDL_BlendMode blendMode = SDL_BLENDMODE_BLEND;
    bool isVisible = false;
    bool isMinimized = false, hasFocus = true;
    bool hasOpenedPage = false; // and the player hasn't come back from there
    bool isAway = false;        // the player, as the game knows

    Window(const std::string& title, Vec2 size, bool isVisible) : isVisible(isVisible) {
        SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");      // fingers speak for themselves
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"); // the game says when the screen must stay on
        // Signals end the program unless there is a window that they can close.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, isVisible ? "0" : "1");
        if (!isVisible)
            SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
        const int failed = SDL_InitSubSystem(SDL_INIT_VIDEO);
        SDL_ResetHint(SDL_HINT_VIDEODRIVER);
        if (failed)
            throw std::runtime_error(SDL_GetError());
        if (isVisible)
            size = FitToDisplay(size);
        const Uint32 flags = SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
        window = SDL_CreateWindow(
            title.c_str(),
            SDL_WINDOWPOS_CENTERED,
            SDL_WINDOWPOS_CENTERED,
            static_cast<int>(size.x),
            static_cast<int>(size.y),
            flags);
        if (window)
            renderer = SDL_CreateRenderer(window, -1, isVisible ? SDL_RENDERER_PRESENTVSYNC : 0);
        if (!renderer)
            throw std::runtime_error(SDL_GetError());
        if (isVisible)
            SDL_SetWindowMinimumSize(window, int(kSmallestWindow.x), int(kSmallestWindow.y));
        // The pages' colours are multiplied by their alpha.
        blendMode = SDL_ComposeCustomBlendMode(
            SDL_BLENDFACTOR_ONE,
            SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
            SDL_BLENDOPERATION_ADD,
            SDL_BLENDFACTOR_ONE,
            SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
            SDL_BLENDOPERATION_ADD);
    }
    ~Window() {
        for (SDL_Texture* texture : textures)
            SDL_DestroyTexture(texture);
        SDL_DestroyTexture(fading);
        SDL_DestroyRenderer(renderer);
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    Vec2 Size() const {
        int width = 0, height = 0;
        SDL_GetRendererOutputSize(renderer, &width, &height);
        return {static_cast<float>(width), static_cast<float>(height)};
    }

    void ToggleFullScreen() {
        const bool isFull = SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN_DESKTOP;
        SDL_SetWindowFullscreen(window, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
    }

    // Whoever minimises the window has left. So has a player whom a page of the game takes to the browser,
    // until the focus comes back; otherwise the game goes on beside other programs.
    void NotePresence(Uint8 event, Input& input) {
        if (event == SDL_WINDOWEVENT_MINIMIZED || event == SDL_WINDOWEVENT_RESTORED)
            isMinimized = event == SDL_WINDOWEVENT_MINIMIZED;
        else if (event == SDL_WINDOWEVENT_FOCUS_LOST || event == SDL_WINDOWEVENT_FOCUS_GAINED)
            hasFocus = event == SDL_WINDOWEVENT_FOCUS_GAINED;
        else
            return;
        const bool wasAway = std::exchange(isAway, isMinimized || (hasOpenedPage && !hasFocus));
        if (event == SDL_WINDOWEVENT_FOCUS_GAINED)
            hasOpenedPage = false;
        if (isAway != wasAway)
            isAway ? input.Pause() : input.Resume();
    }

    void UpdateTextures(AtlasPages& pages) {
        textures.resize(std::max(textures.size(), pages.All().size()));
        for (std::size_t i = 0; i < pages.All().size(); ++i)
            UpdateTexture(textures[i], pages.All()[i]);
    }

    void UpdateTexture(SDL_Texture*& texture, AtlasPages::Page& page) {
        int width = 0, height = 0;
        if (texture)
            SDL_QueryTexture(texture, nullptr, nullptr, &width, &height);
        if (width != page.width || height != page.height) {
            SDL_DestroyTexture(texture);
            texture = nullptr;
            if (!page.pixels)
                return;
            texture = SDL_CreateTexture(
                renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, page.width, page.height);
            if (!texture)
                throw std::runtime_error(SDL_GetError());
            if (SDL_SetTextureBlendMode(texture, blendMode) != 0) {
                LogWarning("Without OpenGL edges are dark and lights are missing");
                blendMode = SDL_BLENDMODE_BLEND;
                SDL_SetTextureBlendMode(texture, blendMode);
            }
            page.changed = {page.Used()};
        }
        for (const AtlasPages::Area& area : page.changed) {
            const SDL_Rect rect{area.x, area.y, area.width, area.height};
            SDL_UpdateTexture(texture, &rect, &page.At(area.x, area.y), page.width * 4);
        }
        page.changed.clear();
    }

    void Draw(std::span<const Painter::Batch> batches) {
        for (std::size_t first = 0, next = 0; first < batches.size(); first = next) {
            const Fade fade = batches[first].fade;
            Rect bounds = batches[first].bounds;
            for (; next < batches.size() && batches[next].fade.number == fade.number; ++next)
                bounds = Union(bounds, batches[next].bounds);
            if (fade.number != 0)
                BeginFade(bounds);
            for (std::size_t i = first; i < next; ++i)
                Draw(batches[i]);
            if (fade.number != 0)
                EndFade(bounds, fade.alpha);
        }
    }

    void BeginFade(const Rect& bounds) {
        const Vec2 size = Size();
        int width = 0, height = 0;
        if (fading)
            SDL_QueryTexture(fading, nullptr, nullptr, &width, &height);
        if (width != int(size.x) || height != int(size.y)) {
            SDL_DestroyTexture(fading);
            fading = SDL_CreateTexture(
                renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, int(size.x), int(size.y));
            SDL_SetTextureBlendMode(fading, blendMode);
        }
        SDL_SetRenderTarget(renderer, fading);
        SDL_RenderSetClipRect(renderer, nullptr);
        SDL_SetRenderDrawBlendMode(renderer, SDL_BLENDMODE_NONE);
        SDL_SetRenderDrawColor(renderer, 0, 0, 0, 0);
        const SDL_Rect area = Outside(bounds);
        SDL_RenderFillRect(renderer, &area);
    }

    void EndFade(const Rect& bounds, float alpha) {
        SDL_SetRenderTarget(renderer, nullptr);
        SDL_RenderSetClipRect(renderer, nullptr);
        const auto share = static_cast<Uint8>(std::lround(alpha * 255));
        SDL_SetTextureColorMod(fading, share, share, share);
        SDL_SetTextureAlphaMod(fading, share);
        const SDL_Rect area = Outside(bounds);
        SDL_RenderCopy(renderer, fading, &area, &area);
    }

    void Draw(const Painter::Batch& batch) {
        const SDL_Rect clip = Outside(batch.clip);
        SDL_RenderSetClipRect(renderer, &clip);

        const int vertexCount = static_cast<int>(batch.vertices.size());
        for (int first = static_cast<int>(indices.size()) / 6 * 4; first < vertexCount; first += 4)
            indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        static_assert(sizeof(Color) == sizeof(SDL_Color));
        const Vertex& vertex = batch.vertices.front();
        SDL_RenderGeometryRaw(
            renderer,
            textures[batch.page],
            &vertex.position.x,
            sizeof(Vertex),
            reinterpret_cast<const SDL_Color*>(&vertex.color),
            sizeof(Vertex),
            &vertex.uv.x,
            sizeof(Vertex),
            vertexCount,
            indices.data(),
            vertexCount / 4 * 6,
            sizeof(int));
    }
};

Screen::Screen(World& world) : _world(world) {}
Screen::~Screen() = default;

void Screen::Open(const std::string& title) {
    _window = nullptr; // one for pictures, of whatever size
    _window = std::make_unique<Window>(title, _size, true);
    _world.application.onOpenPage.Add(
        _window.get(), [this](const std::string&) { _window->hasOpenedPage = true; });
    Fit();
}

bool Screen::IsOpen() const {
    return _window && _window->isVisible;
}

void Screen::SetTitle(const std::string& title) {
    if (IsOpen())
        SDL_SetWindowTitle(_window->window, title.c_str());
}

void Screen::Flash() {
    if (IsOpen())
        SDL_FlashWindow(_window->window, SDL_FLASH_UNTIL_FOCUSED);
}

bool Screen::ReadInput() {
    if (!IsOpen())
        return true;
    Input& input = _world.input;
    if (input.WantsText() != (SDL_IsTextInputActive() == SDL_TRUE))
        input.WantsText() ? SDL_StartTextInput() : SDL_StopTextInput();

    int width = 0, height = 0; // the mouse counts in units that may be larger than pixels
    SDL_GetWindowSize(_window->window, &width, &height);
    const auto fromShares = [&](float x, float y) { return ToPixels().ApplyInverse(_size * Vec2{x, y}); };
    const auto fromMouse = [&](int x, int y) {
        return fromShares(static_cast<float>(x) / width, static_cast<float>(y) / height);
    };
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        switch (event.type) {
        case SDL_QUIT:
            return false;
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT)
                input.Press(fromMouse(event.button.x, event.button.y));
            break;
        case SDL_MOUSEMOTION:
            input.Move(fromMouse(event.motion.x, event.motion.y));
            break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT)
                input.Release(fromMouse(event.button.x, event.button.y));
            break;
        case SDL_MOUSEWHEEL:
            input.Wheel(
                fromMouse(event.wheel.mouseX, event.wheel.mouseY),
                {event.wheel.preciseX, event.wheel.preciseY});
            break;
        case SDL_FINGERDOWN:
            input.Press(fromShares(event.tfinger.x, event.tfinger.y), FingerNumber(event.tfinger));
            break;
        case SDL_FINGERMOTION:
            input.Move(fromShares(event.tfinger.x, event.tfinger.y), FingerNumber(event.tfinger));
            break;
        case SDL_FINGERUP:
            input.Release(fromShares(event.tfinger.x, event.tfinger.y), FingerNumber(event.tfinger));
            break;
        case SDL_TEXTINPUT:
            input.Type(event.text.text);
            break;
        case SDL_KEYDOWN:
            if (event.key.keysym.sym == SDLK_F11 && !event.key.repeat)
                _window->ToggleFullScreen();
            ReadKey(event.key.keysym, input);
            break;
        case SDL_KEYUP:
            if (event.key.keysym.sym == SDLK_ESCAPE || event.key.keysym.sym == SDLK_AC_BACK)
                input.Back();
            break;
        case SDL_WINDOWEVENT:
            _window->NotePresence(event.window.event, input);
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED)
                Fit();
            else if (event.window.event == SDL_WINDOWEVENT_LEAVE && !SDL_GetMouseState(nullptr, nullptr))
                input.Move({-kFar, -kFar}); // hovers over nothing
            break;
        }
    }
    return true;
}

void Screen::Draw() {
    if (!IsOpen())
        return;
    Render();
    SDL_RenderPresent(_window->renderer);
}

void Screen::Prepare(Graphic& graphic) {
    _painter.Prepare(graphic, ToPixels(), ViewInPixels());
}

Picture Screen::Capture() {
    if (!_window)
        _window = std::make_unique<Window>("", _size, false);
    Render();
    Picture picture(static_cast<int>(_size.x), static_cast<int>(_size.y));
    SDL_RenderSetClipRect(_window->renderer, nullptr);
    SDL_RenderReadPixels(
        _window->renderer, nullptr, SDL_PIXELFORMAT_RGBA32, picture.pixels.data(), picture.width * 4);
    return picture;
}

void Screen::Render() {
    _painter.Paint(_world, ToPixels(), ViewInPixels());
    _window->UpdateTextures(_world.atlas.Pages()); // after painting, which may have added glyphs
    SDL_Renderer* renderer = _window->renderer;
    SDL_RenderSetClipRect(renderer, nullptr);
    SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
    SDL_RenderClear(renderer);
    _window->Draw(_painter.Batches());
}

void Screen::SetSize(Vec2 pixels) {
    _size = pixels;
    if (IsOpen())
        SDL_SetWindowSize(_window->window, static_cast<int>(pixels.x), static_cast<int>(pixels.y));
    else
        _window = nullptr;
    Fit();
}

void Screen::SetViewport(const Rect& shares) {
    _viewport = shares;
    Fit();
}

void Screen::SetHeightWeight(std::optional<float> weight) {
    _heightWeight = weight;
    Fit();
}

// In pixels, from the upper left corner. It has the same size wherever a shake moves it.
Rect Screen::ViewInPixels() const {
    const Vec2 room{
        std::min(_size.x, _size.y * kLargestWorld.x / kReference.y),
        std::min(_size.y, _size.x * kLargestWorld.y / kReference.x)};
    const auto round = [](Vec2 pixels) { return Vec2{std::round(pixels.x), std::round(pixels.y)}; };
    const Vec2 corner =
        round((_size - room) * 0.5f) + round(room * Vec2{_viewport.min.x, 1 - _viewport.max.y});
    return {corner, corner + round(room * _viewport.Size())};
}

Matrix Screen::ToPixels() const {
    const Rect view = ViewInPixels();
    const Vec2 scale{view.Size().x / _world.Size().x, view.Size().y / _world.Size().y};
    return {{scale.x, 0}, {0, -scale.y}, (view.min + view.max) * 0.5f};
}

// The area of the roots becomes as large as the view shows at the scale that suits it.
void Screen::Fit() {
    if (_window)
        _size = _window->Size();
    const Vec2 view = ViewInPixels().Size();
    if (view.x < 1 || view.y < 1)
        return; // minimised
    const float byWidth = view.x / kReference.x, byHeight = view.y / kReference.y;
    const float scale = _heightWeight
        ? std::pow(byWidth, 1 - *_heightWeight) * std::pow(byHeight, *_heightWeight)
        : std::min(byWidth, byHeight);
    _world.SetSize(view * (1 / scale));
}

} // namespace engine
