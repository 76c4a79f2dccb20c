#pragma once
#include "server/Settings.h"

#include <vector>

// What comes from outside, or lies in a file, is read by an example of it, and what differs goes no further:
//
//   "text"            a text that isn't empty; "" is any text
//   "1", "[x]"        a text that has such JSON in it
//   true              true or false
//   1                 a whole number from 0 to 2,147,483,647, or of 64 bits if the example is larger
//   0.5               any number
//   null              anything
//   [x]               a list of what is like x
//   {"a": x, "b?": x, "*": x}   an object that has a, may have b, and may have others; without the last they
//                     are left out. A member that is null counts as missing.
namespace server {

// Without the parts that are different, whose places are added to the faults. Null if nothing is left.
Json ReadLike(const Json& example, const Json& json, std::vector<std::string>& faults);

// Throws std::exception also if there is more, or more within each other, than the server could handle.
Json Parse(const std::string& text);

} // namespace server
