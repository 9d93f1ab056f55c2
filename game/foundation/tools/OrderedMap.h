/*
 * Keeps the pairs in a vector, in the order in which they were added, and a hash table that gives
 * each key's index in that vector. Lookups go through the hash table, while iteration walks the
 * vector. No method removes a single entry, so an index stays right until clear() empties both
 * containers.
 */
#pragma once

#include <stdexcept>
#include <unordered_map>
#include <utility>
#include <vector>

// A map that is iterated in the order in which its keys were added. Catalogues are shown and searched in their document's order.
template <class Key, class T>
class OrderedMap {
public:
    using value_type = std::pair<Key, T>;

    // Gives a new key a default value. With two entries, a new key gets index 2, which is where
    // emplace_back then puts it. Adding a key can reallocate the vector, so don't keep references
    // or iterators across it.
    T& operator[](const Key& key) {
        const auto [place, isNew] = places.try_emplace(key, entries.size());
        if (isNew) entries.emplace_back(key, T{});
        return entries[place->second].second;
    }
    T& at(const Key& key) {
        const auto found = find(key);
        if (found == end()) throw std::out_of_range("the table has no such key");
        return found->second;
    }

    auto find(const Key& key) {
        const auto place = places.find(key);
        return place == places.end() ? entries.end() : entries.begin() + place->second;
    }
    auto find(const Key& key) const {
        const auto place = places.find(key);
        return place == places.end() ? entries.end() : entries.begin() + place->second;
    }
    bool contains(const Key& key) const { return places.contains(key); }

    // Don't change a pair's key through these iterators: the hash table would still hold the old
    // one.
    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }
    size_t size() const { return entries.size(); }
    bool empty() const { return entries.empty(); }
    void clear() {
        entries.clear();
        places.clear();
    }

private:
    std::vector<value_type> entries;
    std::unordered_map<Key, size_t> places;  // in `entries`
};
