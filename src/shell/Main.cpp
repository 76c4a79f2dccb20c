// zelvora                       plays in a window
// zelvora SECONDS PICTURE.png   presses the spin button and saves what is to be seen after that many
//                               seconds
#include "engine/core/Bundle.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>

using namespace engine;

namespace {

void Play(World& world) {
    using WallClock = std::chrono::system_clock;
    using Timer = std::chrono::steady_clock;
    // After a hitch (a dragged window, a sleeping computer) the game goes on from where it was.
    constexpr double longestFrame = 0.25;

    auto last = Timer::now();
    while (world.screen.ReadInput()) {
        const auto now = Timer::now();
        const double passed = std::chrono::duration<double>(now - last).count();
        last = now;
        world.Frame(std::min(passed, longestFrame), passed);
        world.clock.SetUtc(
            std::chrono::duration_cast<std::chrono::milliseconds>(WallClock::now().time_since_epoch())
                .count());
        world.screen.Draw();
    }
}

void Photograph(World& world, double seconds, const char* file) {
    world.Frame(1.0 / 60);
    const Vec2 spinButton{740, -450};
    world.input.Press(spinButton);
    world.input.Release(spinButton);
    while (world.clock.Time() < seconds)
        world.Frame(1.0 / 60);
    SavePicture(file, world.screen.Capture());
}

} // namespace

int main(int argumentCount, char** arguments) {
    if (argumentCount != 1 && argumentCount != 3) {
        std::fprintf(stderr, "usage: %s [SECONDS PICTURE.png]\n", arguments[0]);
        return 1;
    }
    World world;
    const std::string content = std::string(SDL_GetBasePath()) + "content/"; // beside this program
    world.content.SetReader(Content::From(Bundle::Open(content + "resources.bundle")));
    if (argumentCount == 1)
        world.audio.OpenDevice();
    Instantiate("Demo/Machine.json");

    if (argumentCount == 3) {
        Photograph(world, std::atof(arguments[1]), arguments[2]);
    } else {
        world.screen.Open("Zelvora Slots");
        Play(world);
    }
}
