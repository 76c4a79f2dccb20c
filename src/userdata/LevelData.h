#pragma once

// A level and the points collected towards the next. Experience has always been counted in single precision.
struct LevelData {
    float Level = 1, LevelPoint = 0;
    friend auto operator<=>(const LevelData&, const LevelData&) = default; // by level, then by points
};
