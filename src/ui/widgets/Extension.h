#pragma once
#include <vector>

// Numbers out of rows of bits, the lowest first. Bits past the end are 0.
namespace Extension {

int ToNumeral(const std::vector<bool>& bits); // 0 for more than 32 of them
int GetNumeral(const std::vector<bool>& bits, int startIndex, int bitLength);

} // namespace Extension
