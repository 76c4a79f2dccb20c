#pragma once
#include "config/ConfigTable.h"
#include "tables/SpecialSoundData.h"

#include <optional>

// Sounds whose volume is always the same, whoever plays them.
class SpecialSoundConfig : public ConfigTable<SpecialSoundConfig, SpecialSoundData> {
public:
    static constexpr const char* Name = "SpecialSound";

    bool IsSpecialSound(AudioType type) const { return GetSoundVolumn(type).has_value(); }
    std::optional<float> GetSoundVolumn(AudioType type) const { // none for ordinary sounds
        const SpecialSoundData* row = Find(&SpecialSoundData::Sound, type);
        return row ? std::optional(row->Volumn) : std::nullopt;
    }
};
