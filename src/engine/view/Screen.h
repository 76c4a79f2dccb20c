#pragma once
#include "engine/view/Painter.h"
#include "engine/view/Picture.h"

#include <memory>
#include <optional>
#include <string>

namespace engine {

class World;

// What the player sees of the world. Until a window is opened nothing is drawn, unless someone takes a
// picture, and that shows the same as a window would.
class Screen {
public:
    explicit Screen(World& world);
    ~Screen();
    Screen(const Screen&) = delete;
    Screen& operator=(const Screen&) = delete;

    void Open(const std::string& title); // throws std::runtime_error
    bool IsOpen() const;
    void SetTitle(const std::string& title);
    void Flash();     // the window's entry in the task bar, until the player comes back
    bool ReadInput(); // puts what the player did into the world's input; false once the window was closed
    void Draw();      // and waits until the display wants the next frame

    void Prepare(Graphic& graphic); // as if it were drawn now; see ViewLoad

    // The world as it is now, best taken at the end of a frame:
    //   co_await EndOfFrame();
    //   const Picture picture = World::Current().screen.Capture();
    Picture Capture();

    // In pixels: of the window, or of the pictures taken without one.
    Vec2 Size() const { return _size; }
    void SetSize(Vec2 pixels);

    // The part of the window that shows the world, in shares of it from the lower left; the rest stays
    // black. A screen that shakes moves it a little.
    void SetViewport(const Rect& shares);
    const Rect& Viewport() const { return _viewport; }

    // How the world fits other proportions than those of the reference screen: 0 keeps its width, 1 its
    // height. Without a weight all of the reference screen stays visible.
    void SetHeightWeight(std::optional<float> weight);

private:
    struct Window;
    void Render();
    Rect ViewInPixels() const;
    Matrix ToPixels() const;
    void Fit();

    World& _world;
    Vec2 _size{1920, 1080};
    Rect _viewport{{0, 0}, {1, 1}};
    std::optional<float> _heightWeight;
    Painter _painter;
    std::unique_ptr<Window> _window;
};

} // namespace engine
