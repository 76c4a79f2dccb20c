#pragma once
#include <functional>

// What is called when something is done. Whoever hands one over that uses an object captures a Ref to it, or
// makes sure that the object lives longer.
template <class... Parameters>
using Callback = std::function<void(Parameters...)>;
