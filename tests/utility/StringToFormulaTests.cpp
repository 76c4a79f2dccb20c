/*
 * Evaluates formulas whose grouping differs from school arithmetic, so the expected values must
 * not be "corrected", and checks which texts are refused.
 */
#include "utility/StringToFormula.h"

#include <gtest/gtest.h>

#include <cmath>
#include <stdexcept>

namespace {

TEST(StringToFormula, GroupsAsStoredFormulasExpect) {
    // Equal operators group from the right: 10-(4-3) = 9. Plus goes before minus, 8-(2+1) = 5, and
    // times before division, 8/(2*2) = 2.
    const std::pair<const char*, double> cases[] = {
        {"0.25", 0.25},
        {"2 + 3", 5},
        {"10-4-3", 9},
        {"100/10/5", 50},
        {"2^3^2", 512},
        {"8-2+1", 5},
        {"8+2-1", 9},
        {"8/2*2", 2},
        {"8*2/4", 4},
        {"2+3*4", 14},
        {"2*3^2", 18},
        {"1-2*3+4", -9},
        {"(8-2)+1", 7},
        {"((1+2))*3", 9},
        {"2(3)", 3},
        {"1e3*1,000", 1e6},
        {"1/0", INFINITY},
    };
    for (const auto& [expression, value] : cases)
        EXPECT_EQ(StringToFormula::Eval(expression), value) << expression;
}

TEST(StringToFormula, RefusesWhatIsNoFormula) {
    // Minus works only between two operands, so a sign in front is refused.
    for (const char* expression : {"", "()", "-5", "2*-3", "1+", "(1", "1)", "((1)", "1e-3", "{0}*2"})
        EXPECT_THROW(StringToFormula::Eval(expression), std::runtime_error) << expression;
}

} // namespace
