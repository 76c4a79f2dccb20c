#include "ui/widgets/SmallWindows.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"

using namespace engine;

COMPONENT_TYPE(SmallWindows, FIELD(SmallWindow))

namespace {

constexpr const char* kPicture = "SmallWindows"; // in the atlas, the newest only

Step CreatScreenShotTexture(Callback<const Picture&> callback) {
    co_await EndOfFrame();
    const Picture screen = World::Current().screen.Capture();
    co_await NextFrame();
    co_await EndOfFrame();
    callback(screen);
}

} // namespace

void ScreenShotMakeTexture::TakeScreenshot(Component& host, Callback<const Picture&> callback) {
    host.Start(CreatScreenShotTexture(std::move(callback)));
}

void SmallWindows::Refresh() {
    ScreenShotMakeTexture::TakeScreenshot(*this, [this](const Picture& screen) {
        Show(screen);
        Refresh();
    });
}

// As high as its node. Nothing of the screen shines through, so its colours are as good as multiplied.
void SmallWindows::Show(const Picture& screen) {
    const int height = static_cast<int>(SmallWindow->GetNode().Size().y);
    const int width = height * screen.width / screen.height;
    SmallWindow->GetNode().SetSize({static_cast<float>(width), static_cast<float>(height)});
    World::Current().atlas.Add(kPicture, ResizedPremultiplied(screen, width, height));
    SmallWindow->sprite = kPicture;
}

void SmallWindows::OnDestroy() {
    World::Current().atlas.Remove(kPicture);
}
