#pragma once
#include "engine/core/Node.h"

#include <functional>
#include <string>
#include <vector>

// Fills views with texts and pictures, wherever below them these are. What is not there stays as it is.
// framework/UIUtility.h makes the views.
namespace UIUtility {

void SetText(const engine::Node& node, const std::string& text);
void SetText(const engine::Node& node, int num, bool additive = false); // additive lets a GrowingNumber grow
void SetTextInChild(const engine::Node& node, const std::string& childName, const std::string& text);
void SetTextInChild(const engine::Node& node, int childIndex, const std::string& text);

void SetImage(const engine::Node& node, const std::string& sprite, bool fitSize = false);
// One for each child, by its place among all children; those that get none are hidden. Children without an
// image of their own are left alone.
void SetChildrenImage(const engine::Node& node, const std::vector<std::string>& sprites);

// "3/5". The first number is red if it is the smaller one; with isFirstGreater, if it is the greater one.
std::string GetFractionText(int num1, int num2, bool canFirstRed = false, bool isFirstGreater = false);
std::string GetPercentText(float percent); // 12.50%
std::string GetTimeText(int seconds);      // 25:01:01

// Puts the children in order.
void QuickSortHierarchy(
    const engine::Node& parent,
    const std::function<bool(const engine::Node*, const engine::Node*)>& isBefore);

} // namespace UIUtility
