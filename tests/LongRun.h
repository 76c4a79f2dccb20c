#pragma once
#include <cstdlib>
#include <string>

// How often a test does what it does. Whoever wants a long run sets the variable.
inline int TimesOr(const char* variable, int otherwise) {
    const char* wanted = std::getenv(variable);
    return wanted ? std::stoi(wanted) : otherwise;
}
