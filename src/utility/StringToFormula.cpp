/*
 * Evaluates a formula in two steps: the text is cut into tokens, which are then worked off with
 * one stack of numbers and one of waiting operators. What stands between a pair of parentheses
 * goes as a sub-span to a nested evaluation, and its result is pushed like a plain number. The
 * spans only view the token vector, which lives until the outermost call has returned.
 */
#include "utility/StringToFormula.h"

#include "utility/NumberText.h"

#include <cmath>
#include <span>
#include <stdexcept>
#include <string>
#include <vector>

namespace {

using Tokens = std::span<const std::string>;

struct Operator {
    std::string_view token;
    double (*apply)(double left, double right);
};
constexpr Operator kOperators[] = {
    // the later, the stronger
    {"-", [](double left, double right) { return left - right; }},
    {"+", [](double left, double right) { return left + right; }},
    {"/", [](double left, double right) { return left / right; }},
    {"*", [](double left, double right) { return left * right; }},
    {"^", [](double left, double right) { return std::pow(left, right); }},
};

const Operator* FindOperator(std::string_view token) {
    const auto found = std::ranges::find(kOperators, token, &Operator::token);
    return found == std::end(kOperators) ? nullptr : found;
}

// Marked noreturn because getSubExpression ends with this call and has no value to return there.
[[noreturn]] void FailAtParentheses() {
    throw std::runtime_error("Mis-matched parentheses in expression");
}

std::vector<std::string> getTokens(std::string_view expression) {
    std::vector<std::string> tokens;
    bool isInNumber = false;
    for (const char c : expression) {
        if (c == ' ')
            continue;
        const bool isMark = std::string_view("()^*/+-").find(c) != std::string_view::npos;
        // A mark is a token of its own, and the first other character after one opens a new token:
        // 12*(3 becomes 12, *, ( and 3. Spaces are skipped without ending a number, so "1 2" reads
        // as 12.
        if (isMark || !isInNumber)
            tokens.emplace_back();
        tokens.back() += c;
        isInNumber = !isMark;
    }
    return tokens;
}

// What stands between the parenthesis at index and the one that closes it; moves index behind that one.
Tokens getSubExpression(Tokens tokens, std::size_t& index) {
    const std::size_t start = ++index;
    for (int depth = 1; index < tokens.size();) {
        const std::string& token = tokens[index++];
        depth += token == "(" ? 1 : token == ")" ? -1 : 0;
        if (depth == 0)
            return tokens.subspan(start, index - 1 - start);
    }
    FailAtParentheses();
}

double Pop(std::vector<double>& values) {
    if (values.empty())
        throw std::runtime_error("an operator of the expression has no number beside it");
    const double value = values.back();
    values.pop_back();
    return value;
}

double Eval(Tokens tokens) {
    std::vector<double> values;
    std::vector<const Operator*> operators;
    const auto reduce = [&] {
        // The right operand was pushed last, so it comes off first; 8-2 would otherwise be 2-8.
        const double right = Pop(values), left = Pop(values);
        values.push_back(operators.back()->apply(left, right));
        operators.pop_back();
    };
    for (std::size_t index = 0; index < tokens.size();) {
        const std::string& token = tokens[index];
        if (token == "(") {
            values.push_back(Eval(getSubExpression(tokens, index)));
            continue;
        }
        // An opening parenthesis is consumed together with its partner above, so a closing one met
        // here has none.
        if (token == ")")
            FailAtParentheses();
        if (const Operator* next = FindOperator(token)) {
            // Both pointers lead into kOperators, so comparing them compares strength. A stronger
            // waiting operator is applied first; an equal one keeps waiting, which groups from the
            // right: 10-4-3 reduces 4-3 first and gives 9.
            while (!operators.empty() && next < operators.back())
                reduce();
            operators.push_back(next);
        } else if (const auto number = NumberText::Read<double>(token)) {
            values.push_back(*number);
        } else {
            throw std::runtime_error("\"" + token + "\" in the expression is no number");
        }
        ++index;
    }
    while (!operators.empty())
        reduce();
    // An empty expression or an empty pair of parentheses has left no number, so Pop throws.
    return Pop(values);
}

} // namespace

double StringToFormula::Eval(std::string_view expression) {
    return ::Eval(getTokens(expression));
}
