/*
 * Answers questions about the device by asking the engine's World, SDL, the Linux system and ICU.
 * The screen's shape and the network's state are read again on each call, while the device's id is
 * drawn once and then kept in the preferences. The names of the model, system and graphics fall
 * back to a fixed or empty text where the source gives none.
 */
#include "utility/DeviceUtility.h"

#include "engine/core/Files.h"
#include "engine/core/World.h"

#include <SDL_cpuinfo.h>
#include <SDL_render.h>
#include <sys/utsname.h>
#include <unicode/locid.h>
#include <unicode/unistr.h>

#include <cstdio>
#include <random>

using engine::World;

namespace {

constexpr const char* kDeviceId = "DeviceId"; // among the preferences

} // namespace

float DeviceUtility::GetScreenWidthHeightRatio() {
    const engine::Vec2 size = World::Current().screen.Size();
    return size.x / size.y;
}

float DeviceUtility::GetDesignWidthHeightRatio() {
    return DesignRatio;
}

bool DeviceUtility::IsIPadResolution() {
    // 1.778 - 0.3 is 1.478, so 4:3 (1.333) passes and 3:2 (1.5) does not.
    return GetScreenWidthHeightRatio() <= DesignRatio - 0.3f;
}

bool DeviceUtility::IsIphoneXResolution() {
    return GetScreenWidthHeightRatio() >= IphoneXAspect;
}

bool DeviceUtility::IsConnectLocalNet() {
    return World::Current().application.isOnline;
}

std::string DeviceUtility::GetDeviceId() {
    std::string id = World::Current().preferences.Text(kDeviceId);
    if (id.empty()) {
        std::random_device random;
        // Room for eight digits and the closing zero. The format keeps leading zeros, 0x1f
        // becoming 0000001f, so four draws make 32 characters.
        char part[9];
        for (int i = 0; i < 4; ++i) {
            std::snprintf(part, sizeof part, "%08x", random());
            id += part;
        }
        SetDeviceId(id);
    }
    return id;
}

void DeviceUtility::SetDeviceId(const std::string& id) {
    World::Current().preferences.SetText(kDeviceId, id);
}

std::string DeviceUtility::GetDeviceModel() {
    const std::string name = engine::ReadFile("/sys/class/dmi/id/product_name").value_or("Linux PC");
    // Without a line break, find gives npos and substr keeps the whole name.
    return name.substr(0, name.find('\n'));
}

std::string DeviceUtility::GetOperatingSystem() {
    utsname system;
    return uname(&system) == 0 ? std::string(system.sysname) + ' ' + system.release : "Linux";
}

std::string DeviceUtility::GetGraphicsDeviceName() {
    constexpr unsigned kRenderer = 0x1F01; // GL_RENDERER
    using GetString = const char* (*)(unsigned name);
    // OpenGL answers only while a context is current on this thread.
    if (!SDL_GL_GetCurrentContext())
        return "";
    const auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
    const char* name = getString ? getString(kRenderer) : nullptr;
    return name ? name : "";
}

std::string DeviceUtility::GetGraphicsDeviceType() {
    SDL_RendererInfo info;
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    // info is read only after SDL has filled it.
    return window && SDL_GetRendererInfo(SDL_GetRenderer(window), &info) == 0 ? info.name : "software";
}

int DeviceUtility::GetSystemMemorySize() {
    return SDL_GetSystemRAM();
}

std::string DeviceUtility::GetNationName() {
    icu::UnicodeString country;
    icu::Locale::getDefault().getDisplayCountry(icu::Locale::getEnglish(), country);
    std::string name;
    return country.toUTF8String(name);
}
