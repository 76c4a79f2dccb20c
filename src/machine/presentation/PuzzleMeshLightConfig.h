#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <string>
#include <vector>

// How a machine's mesh lights look: places, colours and times. Designers try them out in the game, and keep
// them in a file from which others read them.
class PuzzleMeshLightConfig : public engine::Component {
    COMPONENT(PuzzleMeshLightConfig, engine::Component)
public:
    void ExporterToFile();
    void ReadFile(); // what shows changes with the next state. A file that doesn't read changes nothing

    engine::Vec3 outlineTransPos, innerTransPos;
    engine::Vec3 reelBackCenterPos, reelBackLeftPos, reelBackRightPos;

    // At rest. Lists of an outline have one entry for each of its sides.
    std::vector<engine::Color> outlineMeshDefaultColors = std::vector(4, kNone);
    engine::Color innerMeshDefaultColor = kNone;
    engine::Color reelBackDefaultColor = kNone;

    engine::Color reelBackSuperSymbolColor = kNone;
    std::vector<engine::Color> superSymbolColors; // from the lowest row upwards

    // Runs that chase along the sides, and what they leave behind them.
    engine::Color reelBackHypeColor = kNone;
    std::vector<engine::Color> horceColors1, horceColors2, horceColors3, horceColors4;
    engine::Color horceOtherDefaultColor = kNone;
    float horceTimes = 2.5f;      // circles
    float horceFreshFreq = 0.02f; // seconds from lamp to lamp
    int horceStartIndex = 0;
    std::vector<engine::Color> hypeReelColors;

    // Colours that each side flickers in.
    engine::Color reelBackHighWinColor = kNone;
    std::vector<engine::Color> changeColors1, changeColors2, changeColors3, changeColors4;
    float changeFreshFreq = 0.02f; // seconds for each
    std::vector<engine::Color> innerHighWinChangeColors;
    float innerChangeFreshFreq = 0.02f;

    engine::Color reelBackFreeSpinStartColor = kNone;
    std::vector<engine::Color> innerFreeSpinStartChangeColors;
    float freeSpinStartDelayTime = 4; // seconds
    engine::Color reelBackFreeSpinColor = kNone;
    std::vector<engine::Color> freeSpinOutLineColors1, freeSpinOutLineColors2, freeSpinOutLineColors3,
        freeSpinOutLineColors4;
    std::vector<engine::Color> freeSpinInlineColors;

protected:
    static constexpr engine::Color kNone{0, 0, 0, 0};
};
