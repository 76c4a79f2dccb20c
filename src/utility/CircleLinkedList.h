#pragma once
#include "engine/core/Log.h"

#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

template <class T>
struct CircleLinkedListNode {
    T Data;
    CircleLinkedListNode* NextNode = nullptr;
    CircleLinkedListNode* PreNode = nullptr;
};

// Things that stand in a ring, such as the lamps around a machine. From the head, NextNode leads to each node
// once and back to the head, PreNode the other way round; a single node is its own neighbour. A node stays
// where it is until it is removed, which destroys it.
template <class T>
class CircleLinkedList {
public:
    using Node = CircleLinkedListNode<T>;

    Node* AddElem(T data) { return Insert(Count(), std::move(data)); } // as the last, before the head
    Node* AddElem(int index, T data) { // behind the node at index, or as the last; null for a negative index
        return index < 0 ? nullptr : Insert(std::min(index, Count() - 1) + 1, std::move(data));
    }

    // False only if the list is empty: a node that isn't in it is as good as removed.
    bool RemoveNode(const Node* node) {
        if (_nodes.empty())
            return false;
        const auto found = std::ranges::find(_nodes, node, &std::unique_ptr<Node>::get);
        if (found != _nodes.end()) {
            node->PreNode->NextNode = node->NextNode;
            node->NextNode->PreNode = node->PreNode;
            _nodes.erase(found);
        }
        return true;
    }
    bool RemoveElem(int index) { return RemoveNode(GetNode(index)); }
    void Clear() { _nodes.clear(); }

    Node* Head() const { return _nodes.empty() ? nullptr : _nodes.front().get(); }
    int Count() const { return static_cast<int>(_nodes.size()); }

    Node* GetNode(int index) const { // the index Count() is the head once more; null for any other outside
        return _nodes.empty() || index < 0 || index > Count() ? nullptr : _nodes[index % Count()].get();
    }
    Node* GetNode(const T& data) const { // the first that has it, or null
        const auto found = std::ranges::find_if(_nodes, [&](const auto& node) { return node->Data == data; });
        return found == _nodes.end() ? nullptr : found->get();
    }
    T GetElem(int index) const { // T() if there is no node
        const Node* const node = GetNode(index);
        return node ? node->Data : T();
    }

private:
    Node* Insert(int index, T data) {
        Node* const node =
            _nodes.insert(_nodes.begin() + index, std::make_unique<Node>(std::move(data)))->get();
        node->NextNode = _nodes[(index + 1) % Count()].get();
        node->PreNode = _nodes[(index + Count() - 1) % Count()].get();
        node->NextNode->PreNode = node->PreNode->NextNode = node;
        return node;
    }

    std::vector<std::unique_ptr<Node>> _nodes; // from the head on
};

// The older ring: it logs what it doesn't find, and an index past the end goes on around the ring.
template <class T>
class CircleLink : public CircleLinkedList<T> {
public:
    using typename CircleLinkedList<T>::Node;

    Node* GetNode(int index) const {
        if (!this->Head())
            return nullptr;
        if (index < 0 || index > this->Count())
            engine::LogError("a ring of ", this->Count(), " has no node ", index);
        return CircleLinkedList<T>::GetNode(std::max(index, 0) % this->Count());
    }
    Node* GetNode(const T& data) const {
        Node* const node = CircleLinkedList<T>::GetNode(data);
        if (!node)
            engine::LogError("a ring does not hold what was looked for");
        return node;
    }
    T GetElem(int index) const {
        const Node* const node = GetNode(index);
        return node ? node->Data : T();
    }
};
