#pragma once
#include <string_view>

// Computes formulas of settings, which are written for these rules:
//
// - The operators bind in the order - + / * ^, the last one strongest: 8-2+1 is 8-(2+1), 8/2*2 is 8/(2*2).
// - Equal ones group from the right: 10-4-3 is 10-(4-3).
// - There are no signs: -5 is written (0-5).
namespace StringToFormula {

double Eval(std::string_view expression); // throws std::runtime_error if it is no formula

} // namespace StringToFormula
