#pragma once

// What players are given. The numbers stand in tables.
enum class RewardType { None = 0, Credits = 1, Wheel = 3 };
