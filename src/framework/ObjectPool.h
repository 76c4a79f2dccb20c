#pragma once
#include <deque>
#include <memory>
#include <utility>

// Plain objects that are used again and again, first in, first out. They come back as they were given.
template <class T>
class ObjectPool {
public:
    std::unique_ptr<T> GetReusableCell() {
        if (_recycleList.empty())
            return std::make_unique<T>();
        std::unique_ptr<T> object = std::move(_recycleList.front());
        _recycleList.pop_front();
        return object;
    }
    void StoreCellForReuse(std::unique_ptr<T> object) {
        if (object)
            _recycleList.push_back(std::move(object));
    }
    void ClearReuseCell() { _recycleList.clear(); }

private:
    std::deque<std::unique_ptr<T>> _recycleList;
};
