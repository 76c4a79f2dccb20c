/*
 * Keeps its items in an array inside the object, of which only the first _size count.
 */
#pragma once
#include <algorithm>
#include <array>
#include <cassert>
#include <initializer_list>

// A short list that needs no memory of its own, for code that makes very many of them.
template <class T, int capacity>
class InlineVector {
public:
    InlineVector() = default;
    explicit InlineVector(int size, const T& value = {}) { assign(size, value); }
    // Braces choose this constructor: for int items, {3, 1} holds 3 and 1, while (3, 1) holds
    // three times 1.
    InlineVector(std::initializer_list<T> values) {
        for (const T& value : values)
            push_back(value);
    }

    void assign(int size, const T& value) {
        // Asserts vanish when NDEBUG is defined, so callers must keep to the capacity themselves.
        assert(size <= capacity);
        _size = size;
        std::fill_n(_values.begin(), size, value);
    }
    void push_back(const T& value) {
        assert(_size < capacity);
        _values[_size++] = value;
    }
    // Moves the later items down by one: 5, 7, 9 without index 0 is 7, 9. The index must be that
    // of an existing item.
    void erase(int index) {
        std::copy(begin() + index + 1, end(), begin() + index);
        --_size;
    }
    int size() const { return _size; }
    bool empty() const { return _size == 0; }

    T& operator[](int index) {
        assert(index >= 0 && index < _size);
        return _values[index];
    }
    const T& operator[](int index) const {
        assert(index >= 0 && index < _size);
        return _values[index];
    }
    T* begin() { return _values.data(); }
    T* end() { return _values.data() + _size; }
    const T* begin() const { return _values.data(); }
    const T* end() const { return _values.data() + _size; }

    // Leftovers beyond _size do not affect the comparison.
    friend bool operator==(const InlineVector& a, const InlineVector& b) {
        return std::equal(a.begin(), a.end(), b.begin(), b.end());
    }

private:
    std::array<T, capacity> _values{};
    int _size = 0;
};
