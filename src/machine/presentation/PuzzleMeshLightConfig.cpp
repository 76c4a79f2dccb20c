/*
 * Writes the settings to a JSON file and reads them back, led by the list of registered fields
 * instead of code for each one. GetItems presents a single value and a list alike, as pointers to
 * items, and Write and Read turn one item into JSON and back, so these two must agree on the shape
 * of each kind. Reading fills a fresh config first and copies it over only once the whole file has
 * been understood.
 */
#include "machine/presentation/PuzzleMeshLightConfig.h"

#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "utility/NumberText.h"

#include <algorithm>
#include <cmath>
#include <optional>

using namespace engine;

// In the order of the file.
COMPONENT_TYPE(
    PuzzleMeshLightConfig,
    FIELD(outlineTransPos),
    FIELD(innerTransPos),
    FIELD(reelBackCenterPos),
    FIELD(reelBackLeftPos),
    FIELD(reelBackRightPos),
    FIELD(outlineMeshDefaultColors),
    FIELD(innerMeshDefaultColor),
    FIELD(reelBackDefaultColor),
    FIELD(reelBackSuperSymbolColor),
    FIELD(superSymbolColors),
    FIELD(reelBackHypeColor),
    FIELD(horceColors1),
    FIELD(horceColors2),
    FIELD(horceColors3),
    FIELD(horceColors4),
    FIELD(horceOtherDefaultColor),
    FIELD(horceTimes),
    FIELD(horceFreshFreq),
    FIELD(horceStartIndex),
    FIELD(hypeReelColors),
    FIELD(reelBackHighWinColor),
    FIELD(changeColors1),
    FIELD(changeColors2),
    FIELD(changeColors3),
    FIELD(changeColors4),
    FIELD(changeFreshFreq),
    FIELD(innerHighWinChangeColors),
    FIELD(innerChangeFreshFreq),
    FIELD(reelBackFreeSpinStartColor),
    FIELD(innerFreeSpinStartChangeColors),
    FIELD(freeSpinStartDelayTime),
    FIELD(reelBackFreeSpinColor),
    FIELD(freeSpinOutLineColors1),
    FIELD(freeSpinOutLineColors2),
    FIELD(freeSpinOutLineColors3),
    FIELD(freeSpinOutLineColors4),
    FIELD(freeSpinInlineColors))

namespace {

std::string GetPath() {
    return World::Current().application.contentFolder + "/MeshLightConfig.txt";
}

Json ToNumber(float value) {
    return Json::parse(NumberText::Write(value)); // without the further digits of double precision
}

// Parts of a colour are stored as shares of one: 255 becomes 1, and 51 becomes 0.2.
Json ToShare(std::uint8_t part) {
    return ToNumber(static_cast<float>(part) / 255);
}

// Rounds, because a share written with few digits can come out just below its byte and would lose
// one if cut off. A value beyond the range, such as 1.2 typed by hand, ends at 255 instead of
// overflowing the byte.
std::uint8_t FromShare(const Json& share) {
    return static_cast<std::uint8_t>(std::lround(std::clamp(share.get<float>(), 0.0f, 1.0f) * 255));
}

// The fields of the class above have these four kinds.
Json Write(FieldKind kind, const void* value) {
    if (kind == FieldKind::Int)
        return *static_cast<const int*>(value);
    if (kind == FieldKind::Float)
        return ToNumber(*static_cast<const float*>(value));
    if (kind == FieldKind::Vec3) {
        const Vec3& place = *static_cast<const Vec3*>(value);
        return {{"x", ToNumber(place.x)}, {"y", ToNumber(place.y)}, {"z", ToNumber(place.z)}};
    }
    // Whatever isn't one of the kinds above is taken for a colour. A field of a new kind needs a
    // branch here and in Read, or its memory would be treated as a Color.
    const Color& color = *static_cast<const Color*>(value);
    return {
        {"r", ToShare(color.r)}, {"g", ToShare(color.g)}, {"b", ToShare(color.b)}, {"a", ToShare(color.a)}};
}

// A missing part or a value of the wrong type throws a Json exception, which ReadFile catches.
void Read(FieldKind kind, void* value, const Json& json) {
    if (kind == FieldKind::Int)
        *static_cast<int*>(value) = json;
    else if (kind == FieldKind::Float)
        *static_cast<float*>(value) = json;
    else if (kind == FieldKind::Vec3)
        *static_cast<Vec3*>(value) = {json.at("x"), json.at("y"), json.at("z")};
    else
        *static_cast<Color*>(value) = {
            FromShare(json.at("r")),
            FromShare(json.at("g")),
            FromShare(json.at("b")),
            FromShare(json.at("a"))};
}

// The value of a field, or all of its list, which can get another length.
std::vector<void*>
GetItems(const Field& field, PuzzleMeshLightConfig& config, std::optional<std::size_t> length = {}) {
    void* value = field.address(config);
    // A field that can't be resized is a single value; a given length is ignored for it.
    if (!field.resize)
        return {value};
    std::vector<void*> items(length.value_or(field.length(value)));
    // Resizing can move the list, so the pointers are built from the address that it returns. They
    // hold until the list is resized again.
    void* first = field.resize(value, items.size());
    for (std::size_t i = 0; i < items.size(); ++i)
        items[i] = static_cast<char*>(first) + i * field.stride;
    return items;
}

} // namespace

void PuzzleMeshLightConfig::ExporterToFile() {
    Json file = Json::object();
    // The type is that of this class even if the object is of a derived one, whose own fields stay
    // out of the file.
    StaticType().VisitFields([&](const Field& field) {
        Json values = Json::array();
        for (const void* item : GetItems(field, *this))
            values.push_back(Write(field.kind, item));
        // A single value is taken out of its array again, so outlineTransPos is written as an
        // object and superSymbolColors as an array.
        file[std::string(field.name)] = field.resize ? values : values[0];
    });
    ReplaceFile(GetPath(), file.dump());
}

void PuzzleMeshLightConfig::ReadFile() {
    const std::optional<std::string> text = engine::ReadFile(GetPath());
    if (!text)
        return LogError(GetPath(), " is missing");
    PuzzleMeshLightConfig config; // as it is without the file
    try {
        const Json file = Json::parse(*text);
        StaticType().VisitFields([&](const Field& field) {
            // Such a field ends up with the default from the class, not with the value that this
            // component has now.
            if (!file.contains(field.name))
                return;
            const Json& json = file.at(std::string(field.name));
            // A single value is wrapped to match its one item. For a list, the file decides the
            // length, and an empty array clears it.
            const Json values = field.resize ? json : Json::array({json});
            const std::vector<void*> items = GetItems(field, config, values.size());
            for (std::size_t i = 0; i < items.size(); ++i)
                Read(field.kind, items[i], values.at(i));
        });
    } catch (const Json::exception& error) {
        return LogWarning(GetPath(), ": ", error.what());
    }
    StaticType().VisitFields([&](const Field& field) {
        const std::vector<void*> from = GetItems(field, config), to = GetItems(field, *this, from.size());
        for (std::size_t i = 0; i < from.size(); ++i)
            field.copy(to[i], from[i]);
    });
}
