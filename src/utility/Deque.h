#pragma once
#include <deque>
#include <utility>

// A list that is short to use at both ends. An empty one gives T(): null or 0.
template <class T>
class Deque : public std::deque<T> {
public:
    using std::deque<T>::deque;

    void AddFirst(T element) { this->push_front(std::move(element)); }
    void AddLast(T element) { this->push_back(std::move(element)); }

    T GetFirst() const { return this->empty() ? T() : this->front(); }
    T GetLast() const { return this->empty() ? T() : this->back(); }

    T PopFirst() {
        if (this->empty())
            return T();
        T element = std::move(this->front());
        this->pop_front();
        return element;
    }
    T PopLast() {
        if (this->empty())
            return T();
        T element = std::move(this->back());
        this->pop_back();
        return element;
    }
};
