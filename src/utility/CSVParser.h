#pragma once
#include <cstddef>
#include <string>
#include <utility>
#include <vector>

// Reads the cells of one row, each call the next one. An empty cell, one that doesn't read and one past the
// end give 0, false, or an empty text or list. Lists are written 1|2|3.
class CSVParser {
public:
    explicit CSVParser(std::vector<std::string> items) : _items(std::move(items)) {}

    int GetInt();
    std::string GetString();
    float GetFloat();
    bool GetBool(); // true is written 1
    std::vector<int> GetIntList();
    std::vector<std::string> GetStringList();
    std::vector<float> GetFloatList();
    std::vector<bool> GetBoolList();

private:
    template <class T>
    T Get();

    std::vector<std::string> _items;
    std::size_t _count = 0; // cells read so far
};

// Base of records that fill themselves from the cells of a row.
class CSVData {
public:
    virtual ~CSVData() = default;
    virtual bool Parse(const std::vector<std::string>& /*items*/) { return false; }
};
