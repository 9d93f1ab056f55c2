#pragma once

#include <algorithm>
#include <list>
#include <utility>

namespace MiscTools {
// Keeps its elements in ascending order, and equal ones in the order in which they were added.
template <class T>
class OrderedLinkedList {
public:
    void Add(T val) { list.insert(std::upper_bound(list.begin(), list.end(), val), std::move(val)); }
    void Clear() { list.clear(); }

    auto begin() const { return list.begin(); }
    auto end() const { return list.end(); }

    // Spare: nothing calls these.
    bool Contains(const T& val) const { return std::find(list.begin(), list.end(), val) != list.end(); }

private:
    std::list<T> list;
};
}
