#include "ui/widgets/Extension.h"

#include "framework/LogUtility.h"

#include <cstdint>

int Extension::ToNumeral(const std::vector<bool>& bits) {
    if (bits.size() > 32) {
        LogUtility::LogError("must be at most 32 bits long.");
        return 0;
    }
    std::uint32_t number = 0;
    for (std::size_t i = 0; i < bits.size(); ++i)
        number |= std::uint32_t{bits[i]} << i;
    return static_cast<int>(number);
}

int Extension::GetNumeral(const std::vector<bool>& bits, int startIndex, int bitLength) {
    std::vector<bool> part(bitLength);
    for (int i = 0; i < bitLength && startIndex + i < static_cast<int>(bits.size()); ++i)
        part[i] = bits[startIndex + i];
    return ToNumeral(part);
}
